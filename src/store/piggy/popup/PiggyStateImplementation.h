#pragma once
#include "store/offers/api/InAppStates.h"
#include "store/piggy/popup/PiggyStockPopups.h"
#include "store/piggy/popup/RootPiggyPopupState.h"

namespace Features::Piggy {

class PiggyStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Runs the popup, and after a tap on the figure also the messages that follow a purchase. Offline it only says so.
class PiggyStateImplementation : public PiggyState {
 public:
  struct Needs {
    Factory<PiggyStateMachine> Machine;
    Factory<RootPiggyPopupState> Popup;
    Factory<Offers::RootInAppState> InApps;
    Factory<PiggyNoInternetGenericPopupState> NoInternet;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IBackgroundCanvasViewModel> Canvas;
  };
  explicit PiggyStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(RequestPiggyState request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  /// The last state runs first.
  std::vector<StackEntry> GetChainOfStates(PiggyPopupRequestSource source) const;

  Needs _use;
  Ref<PiggyStateMachine> _machine;
};

}  // namespace Features::Piggy
