/*
 * Feeds messages to the popup flow one at a time: the first state queues those of its triggers,
 * the second takes one for preloading, or ends the flow when none is left.
 */
#include "store/offers/messages/states/InAppQueueStates.h"

#include "store/offers/messages/states/PreloadingInAppResourcesState.h"

namespace Features::Offers {

Task<StackInstruction> InitialSequenceInAppState::RunningForResult(CancellationToken) {
  _inApps->QueueInApps(Payload());
  co_return GoTo(_validation).IgnoreInHistory().WithoutPayload();
}

Task<StackInstruction> ValidationInAppState::RunningForResult(CancellationToken) {
  auto next = _inApps->GetNextInAppInQueue();
  if (!next) co_return Exit();
  _inApps->TriggerInApp(next);
  co_return GoTo(_preloading).IgnoreInHistory().WithPayload(next);
}

}  // namespace Features::Offers
