#include "store/coupons/AnimatorExtensions.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorLayers.h"
#include "common/animation/AnimatorTasks.h"

namespace Features::StoreCoupons::AnimatorExtensions {

Task<> PlayAsync(Engine::Link<Engine::Animator> animator, std::string state, CancellationToken token, int layerIndex) {
  token.ThrowIfCancelled();
  auto layer = Common::LayerOf(animator, layerIndex);
  layer->Play(state);
  while (layer && layer->IsActiveAndEnabled() && layer->Current().Name == state && layer->Current().Time < 1) {
    co_await NextFrame(token);
  }
}

Task<> TriggerAsync(Engine::Link<Engine::Animator> animator, std::string trigger, CancellationToken token) {
  animator->SetTrigger(trigger);
  return Common::WaitCurrentStateIsEndedAsync(animator, std::move(token));
}

}  // namespace Features::StoreCoupons::AnimatorExtensions
