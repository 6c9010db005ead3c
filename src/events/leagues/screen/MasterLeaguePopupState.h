#pragma once
#include "events/leagues/boards/LeagueBoardStates.h"
#include "events/leagues/prizes/LeagueRewardModels.h"
#include "events/leagues/screen/LeagueOverlayStates.h"
#include "events/leagues/screen/LeagueScreenControllers.h"
#include "map/level-start/api/IModesFacade.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Features::MasterLeagues {

/// What runs over the popup when it opens; the last one first.
class MasterLeagueStateMachineStackBuilder : public Object {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Factory<MasterLeagueCoreOverlayState> Idle;
    Factory<UpdateMasterLeagueWheelState> Wheel;
    Factory<Missions::MissionsProgressState> Missions;
  };
  explicit MasterLeagueStateMachineStackBuilder(Needs needs) : _use(std::move(needs)) {}
  std::vector<StackEntry> GetChainOfStates() const;

 private:
  Needs _use;
};

/// The costs of a league level: those of the latest level that the player has completed.
Map::Data::LevelCost::LevelCostByMode GetLeagueLevelCost(const Modes::IModesFacade& modes,
                                                         const PlayerProgressNeeds& progress);

/// The leagues' popup. It runs two machines: the boards in its middle, and what comes over it. Its end is the second
/// one's.
class MasterLeaguePopupState : public State<>, public Common::OpensViews {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<MasterLeagueCanvas> Canvas;
    Ref<MasterLeaguesService> Leagues;
    Ref<MasterLeagueLevelProvider> Levels;
    Ref<MasterLeagueViewModel> Popup;
    Ref<Modes::IModesFacade> Modes;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<LeagueBoardChoice> Boards;
    Ref<MasterLeagueStateMachineStackBuilder> Chain;
    Factory<MasterLeagueStateMachine> BoardMachine;
    Factory<MasterLeagueOverlayStateMachine> OverlayMachine;
    Factory<MasterLeaguesTimerController> Timer;
    Factory<MasterLeagueSafeController> Safe;
    Factory<MasterLeagueChestController> Chest;
    Factory<MasterLeaguesMissionsBadgeHandler> Missions;
    Factory<MasterLeagueExitToMapState> ExitToMap;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
  };
  explicit MasterLeaguePopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  using Tab = MasterLeaguesTabType;

  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> StartMachines(CancellationToken token);
  Task<> RunMachine(Ref<StateMachine> machine, CancellationToken token);

  // ---- what is shown; the statistics tab keeps that of the tab before it
  ContestTag ShownLeague() const { return GetTabLeagueTag(_currentTab == Tab::Statistic ? _previousTab : _currentTab); }
  LeagueDataRef ShownData() const { return _use.Leagues->GetLeagueData(ShownLeague()); }
  bool IsPlayLevelAllowed() const;
  void OnLeagueDataUpdated(ContestTag league);
  void UpdateTabsCommonViews(bool isShownDataUpdated);
  void UpdateLeagueStatusArea();
  void ShowReward(const MasterLeaguesBonus& bonus);
  void UpdateLevelCost();
  void UpdateRewardsParticles() const;
  void UpdateTabLock() const;

  // ---- what is pressed
  void OnTabClicked(Tab tab);
  void OnPlayButtonClicked();
  void OnCollectButtonClicked();
  Task<> CollectOnTheSpot();
  Task<> FlyCoins(int won);
  void CollectBonus(ContestTag league);

  Needs _use;
  Engine::Link<MasterLeagueStateView> _view;
  Ref<StateMachine> _boardMachine, _overlayMachine;
  Tab _previousTab = Tab::MastersLeague, _currentTab = Tab::MastersLeague;
  bool _isTabLockedByError = false;  // as the news of the shown league say; opening a tab changes nothing
};

}  // namespace Features::MasterLeagues
