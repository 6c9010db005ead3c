#pragma once
#include "events/dice/api/RootDiceQuestStateBase.h"
#include "events/dice/states/CoreDiceQuestState.h"
#include "events/dice/states/DiceQuestInitController.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/popups/FailurePopupController.h"
#include "store/offers/api/InAppStates.h"

namespace Features::DiceQuest {

class DiceQuestStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

/// One visit to the board. Whatever goes wrong, it ends on the map.
class RootDiceQuestState : public RootDiceQuestStateBase {
 public:
  struct Needs {
    Ref<DiceQuestTutorialService> Tutorials;
    Ref<DiceQuestDataProvider> Data;
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestInAppService> InApps;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Offers::IInAppsConditionalTriggerProvider> Triggers;
    Factory<Offers::InAppsRefreshController> Messages;
    Factory<DiceQuestInitController> Screen;
    Factory<DiceQuestStateMachine> Machine;
    Factory<CoreDiceQuestState> Core;
    Factory<Common::FailurePopupController> FailurePopup;
    Factory<Common::RootMapState> Map;
  };
  explicit RootDiceQuestState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;
  Task<> OnStop(bool isForced) override;
  Task<> Start(CancellationToken token);
  /// Those that the player has left on the board at an earlier visit.
  Task<> CollectMissedTileRewards(CancellationToken token);
  /// One that couldn't be fetched waits until the next visit, which may come after a kill.
  void OfferTaskRewards();
  Task<> RunMachine(CancellationToken token);
  void RequestMessages();

  Needs _use;
  bool _isLeaving = false;
  Ref<DiceQuestStateMachine> _machine;  // none when the board could not be opened
};

}  // namespace Features::DiceQuest
