#pragma once
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "store/offers/messages/InAppsService.h"

namespace Features::Offers {

class PreloadingInAppResourcesState;

/// Takes the next message out of the queue, whichever trigger has put it there. Without one the machine ends.
class ValidationInAppState : public State<> {
 public:
  ValidationInAppState(Ref<InAppsService> inApps, Factory<PreloadingInAppResourcesState> preloading)
      : _inApps(std::move(inApps)), _preloading(std::move(preloading)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<InAppsService> _inApps;
  Factory<PreloadingInAppResourcesState> _preloading;
};

/// Queues the messages of its triggers. It alone stays in the history: after a message that is skipped it runs again.
class InitialSequenceInAppState : public KeepsPayload<State<std::vector<InAppsConditionalTrigger>>> {
 public:
  InitialSequenceInAppState(Ref<InAppsService> inApps, Factory<ValidationInAppState> validation)
      : _inApps(std::move(inApps)), _validation(std::move(validation)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<InAppsService> _inApps;
  Factory<ValidationInAppState> _validation;
};

}  // namespace Features::Offers
