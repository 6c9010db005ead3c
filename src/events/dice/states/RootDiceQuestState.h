#pragma once
#include "events/dice/api/RootDiceQuestStateBase.h"
#include "events/dice/states/CoreDiceQuestState.h"
#include "events/dice/states/DiceQuestInitController.h"
#include "map/scene/api/SideScreenState.h"
#include "store/offers/api/InAppStates.h"

namespace Features::DiceQuest {

class DiceQuestStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

/// One visit to the board.
class RootDiceQuestState : public Common::SideScreenState<RootDiceQuestStateBase, DiceQuestStateMachine> {
 public:
  struct Needs {
    Ref<DiceQuestTutorialService> Tutorials;
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestInAppService> InApps;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Offers::IInAppsConditionalTriggerProvider> Triggers;
    Factory<Offers::InAppsRefreshController> Messages;
    Factory<DiceQuestInitController> Screen;
    Factory<CoreDiceQuestState> Core;
  };
  RootDiceQuestState(ScreenNeeds screen, Needs needs) : SideScreenState(std::move(screen)), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override { return Open(Start(GetCancellationToken(token))); }
  bool HandleEvent(const ControllerEvent& event) override;
  Task<std::vector<StackEntry>> Start(CancellationToken token);
  /// Those that the player has left on the board at an earlier visit.
  Task<> CollectMissedTileRewards(CancellationToken token);
  /// One that couldn't be fetched waits until the next visit, which may come after a kill.
  void OfferTaskRewards();
  void RequestMessages();

  Needs _use;
  bool _isLeaving = false;
};

}  // namespace Features::DiceQuest
