#pragma once
#include "events/tournaments/api/TournamentLessons.h"
#include "events/tournaments/info/TournamentInfoPopupController.h"
#include "events/tournaments/popup/TournamentLeaderboardInnerState.h"
#include "presentation/flows/Background.h"
#include "presentation/flows/CoreStateMachine.h"

namespace Features::Tournaments {

class TournamentStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// The tournament's popup over the map. A machine of its own shows the screen that fits the tournament's present state;
/// a prize or a loss keeps the popup open until the player has taken note of it.
class TournamentStateImplementation : public Common::WindowBehind<TournamentState, TournamentView> {
 public:
  struct Needs {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<ITournamentService> Service;
    Ref<ITournamentAnalytics> Analytics;
    Factory<TournamentStateMachine> Machine;
    Factory<TournamentLoadingInnerState> Loading;
    Factory<TournamentThresholdInnerState> Threshold;
    Factory<TournamentLeaderboardInnerState> Leaderboard;
    Factory<TournamentRewardInnerState> Reward;
    Factory<TournamentLoseInnerState> Lose;
    Factory<TournamentOfflineInnerState> Offline;
    Factory<TournamentErrorInnerState> Error;
    Factory<TournamentInfoPopupController> Info;
    Factory<TournamentTimerEndController> Timer;
    Factory<Common::BackgroundController> Background;
    Optional<Factory<TournamentTutorialsController>> Lessons;
  };
  explicit TournamentStateImplementation(Needs needs) : _use(std::move(needs)) {}
  /// The screens take the key and ask to close; while the information is open it closes that.
  void OnBackKeyPressed() override;

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  TournamentDataState DataState() const;
  StackEntry GetCurrentTournamentState();
  template <class F>
  StackEntry ToScreen(const F& screen);
  Task<> RunScreens(CancellationToken token);
  void OnTournamentDataUpdated();
  void UpdateTournamentViewState();
  Task<> ShowLuckyCard(CancellationToken token);
  Task<> OnInfoClicked();
  void OpenFinalScreen();
  void EndTournament(bool hasReward);

  Needs _use;
  Ref<TournamentStateMachine> _machine;
  TournamentDataState _currentTournamentState = TournamentDataState::Absent;
  Subscription _updates;
  bool _isShown = false, _isTimerRunning = false, _isInfoPopupRunning = false;
};

}  // namespace Features::Tournaments
