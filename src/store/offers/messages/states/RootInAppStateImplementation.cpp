/*
 * Runs the in-app messages for one root payload: its kind selects the first state, a child machine
 * starts there, and the answer is given when that machine has ended. The answer is a step back,
 * but a RequestStateChange heard along the way completes it earlier with the entry asked for.
 * Sequential and purchase payloads are reduced to triggers and pass through the generic overload.
 */
#include "store/offers/messages/states/RootInAppStateImplementation.h"

#include "store/offers/messages/states/InAppQueueStates.h"
#include "store/offers/messages/states/PreloadingInAppResourcesState.h"

namespace Features::Offers {

Task<> RootInAppStateImplementation::OnInitialize(InAppsRootStatePayload payload, CancellationToken token) {
  Listen(_use.Notifier->RequestStateChange, [this](StackEntry exit) { Complete(exit); });
  auto first = std::visit([this](auto& kind) { return FirstStateOf(kind); }, payload);
  // Without a first state no machine is made, and RunningForResult goes straight to its step back.
  if (!first) return {};
  _machine = Children().Create(_use.Machine);
  return _machine->Initialize({first}, std::move(token));
}

Task<StackInstruction> RootInAppStateImplementation::RunningForResult(CancellationToken token) {
  if (_machine) co_await _machine->Execute(token);
  Complete(GoBack());
  co_return co_await Answer;
}

StackEntry RootInAppStateImplementation::FirstStateOf(const GenericTriggerInAppsRootPayload& payload) {
  if (!_use.InApps->IsFeatureAvailable()) return nullptr;
  return GoTo(_use.InitialSequence, "").WithPayload(payload.Triggers);
}

StackEntry RootInAppStateImplementation::FirstStateOf(const SequentialInAppsRootPayload& payload) {
  using enum Common::GoToMapFlowType;
  // SignIn, for example, gives the conditional login trigger and then AfterPurchase; a flow type
  // other than Default and SignIn gives the back-to-map trigger and then All.
  bool isStart = payload.FlowType == Default || payload.FlowType == SignIn;
  auto first =
      isStart ? InAppsTriggerData::ConditionalLoginTrigger() : InAppsTriggerData::ConditionalBackToMapTrigger();
  InAppsConditionalTrigger second{isStart ? InAppsTrigger::AfterPurchase : InAppsTrigger::All};
  return FirstStateOf(GenericTriggerInAppsRootPayload{{_use.Triggers->GetConditionalTrigger(first), second}});
}

// The message is already chosen here, so no triggers are passed and IsFeatureAvailable isn't
// asked.
StackEntry RootInAppStateImplementation::FirstStateOf(const ShowInAppRootPayload& payload) {
  return GoTo(_use.Preloading, "").IgnoreInHistory().WithPayload(payload.ActiveInAppInfo);
}

StackEntry RootInAppStateImplementation::FirstStateOf(const CommonPurchaseTriggerInAppsRootPayload&) {
  return FirstStateOf(GenericTriggerInAppsRootPayload{{{InAppsTrigger::AfterPurchase}}});
}

StackEntry RootInAppStateImplementation::FirstStateOf(const StorePurchaseTriggerInAppsRootPayload& payload) {
  if (payload.StorePopupResult->IsSuccessfulPayment) return FirstStateOf(CommonPurchaseTriggerInAppsRootPayload());
  // Without a successful payment the AfterPurchase messages are dropped and no machine runs.
  _use.InApps->RemoveInApps({InAppsTrigger::AfterPurchase});
  return nullptr;
}

}  // namespace Features::Offers
