#pragma once
#include "presentation/flows/CoreStateMachine.h"
#include "store/offers/api/InAppStates.h"
#include "store/offers/messages/InAppsService.h"

namespace Features::Offers {

class InitialSequenceInAppState;
class PreloadingInAppResourcesState;

/// A button that leads to another root state says so here. Every running RootInAppState hears it, also one around the
/// shop in which the message came, and leaves when its messages have ended.
struct InAppChangeStateNotifier : Object {
  Event<StackEntry> RequestStateChange;
};

class InAppsStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Runs the machine in which messages are queued, loaded, shown and acted on.
class RootInAppStateImplementation : public RootInAppState {
 public:
  struct Needs {
    Factory<InAppsStateMachine> Machine;
    Factory<InitialSequenceInAppState> InitialSequence;
    Factory<PreloadingInAppResourcesState> Preloading;
    Ref<InAppsService> InApps;
    Ref<IInAppsConditionalTriggerProvider> Triggers;
    Ref<InAppChangeStateNotifier> Notifier;
  };
  explicit RootInAppStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(InAppsRootStatePayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  // The machine's first state; none when there is nothing to do.
  StackEntry FirstStateOf(const GenericTriggerInAppsRootPayload& payload);
  StackEntry FirstStateOf(const SequentialInAppsRootPayload& payload);
  StackEntry FirstStateOf(const ShowInAppRootPayload& payload);
  StackEntry FirstStateOf(const CommonPurchaseTriggerInAppsRootPayload& payload);
  StackEntry FirstStateOf(const StorePurchaseTriggerInAppsRootPayload& payload);

  Needs _use;
  Ref<InAppsStateMachine> _machine;
};

}  // namespace Features::Offers
