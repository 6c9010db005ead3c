#include "framework/systems/RunEcsSystemsController.h"

#include "base/FrameLoop.h"

namespace Common::Ecs {

Task<> RunEcsSystemsController::OnInitialize(std::vector<Ref<EcsFeatureSetup>> setups, CancellationToken token) {
  co_await RunEcsSystemsControllerBase::OnInitialize(std::move(setups), token);
  if (token.IsCancelled()) co_return;  // what systems load may be missing; they never run
  for (auto& container : Containers) {
    if (container.Setup->IsEnabled()) container.Runtime->ActivateReactiveSystems();
  }
  for (auto& container : Containers) {
    if (container.Setup->IsEnabled()) container.Runtime->Initialize();
  }
}

Task<> RunEcsSystemsController::Running(CancellationToken token) {
  co_await RunEcsSystemsControllerBase::Running(token);
  Subscriptions().Attach([this] { CleanupEcs(); });  // so the world ends before its systems do
  while (!token.IsCancelled()) {
    Tick();
    co_await NextFrame({}, FramePoint::LastUpdate);
  }
}

}  // namespace Common::Ecs
