/*
 * Ties ticks to explicit calls, with the set-ups off at the start, and empties the playfield both
 * on switching off and after a failed tick.
 */
#include "framework/systems/ManualRunEcsSystemsController.h"

namespace Common::Ecs {

Task<> ManualRunEcsSystemsController::OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) {
  SetupsHolder->RegisterEcsFeatureSetups(setups);
  SetupsHolder->DisableAll();
  return RunEcsSystemsControllerBase::OnInitialize(std::move(setups), std::move(token));
}

void ManualRunEcsSystemsController::SetDisableAll() {
  SetupsHolder->DisableAll();
  // Switching off alone tears nothing down; this tick does, before the playfield is emptied.
  Tick();
  Contexts().PlayField->Reset();
}

void ManualRunEcsSystemsController::Tick() {
  try {
    RunEcsSystemsControllerBase::Tick();
  } catch (...) {
    for (auto& container : Containers) {
      container.Runtime->Dispose();
      container.Runtime->DeactivateReactiveSystems();
    }
    Contexts().PlayField->Reset();
    Logger().Error("Error on ecs tick", std::current_exception());
    throw;
  }
}

}  // namespace Common::Ecs
