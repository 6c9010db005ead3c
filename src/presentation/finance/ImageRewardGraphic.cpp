/*
 * Puts the picture of a reward on its node's image. A request goes from the graphic to the facade,
 * which hands it to the first provider that supports the reward, and a coroutine waits for the
 * sprite. Each request cancels and replaces the shared cancellation source, so requests may
 * overlap.
 */
#include "presentation/finance/ImageRewardGraphic.h"

#include "base/Log.h"
#include "engine/ui/Image.h"

namespace Common {

Task<Engine::Sprite> ImageRewardSpriteProviderFacade::LoadSpriteByReward(const IReward& reward,
                                                                         CancellationToken token) {
  for (auto& provider : _providers) {
    if (provider->IsRewardSupported(reward)) return provider->LoadSpriteByReward(reward, std::move(token));
  }
  // Not a coroutine, so this is thrown at the call itself and leaves SetGraphicByReward directly.
  throw InvalidOperation("Couldn't find provider for " + ToText(reward.Kind));
}

void ImageRewardGraphic::Describe(Fields<ImageRewardGraphic>& f) {
  f("_setNativeSize", &ImageRewardGraphic::_setNativeSize);
}

void ImageRewardGraphic::SetGraphicByReward(const IReward& reward) {
  if (!_spriteProvider) {
    GetLogger<ImageRewardGraphic>()->Error("Trying to LoadSprite while SpriteProvider is null");
    return;
  }
  std::exchange(_loading, CancellationSource()).Cancel();
  auto token = _loading.Token();
  Show(_spriteProvider->LoadSpriteByReward(reward, token), token).Forget();
}

Task<> ImageRewardGraphic::Show(Task<Engine::Sprite> load, CancellationToken token) {
  auto sprite = co_await std::move(load);
  // A load may still finish after its token was cancelled; without this check an older sprite
  // could replace a newer one.
  if (token.IsCancelled() || !sprite) co_return;
  auto& image = Owner().GetOrAdd<Engine::Image>();
  image.SetPicture(sprite);
  if (_setNativeSize) image.SetNativeSize();
}

}  // namespace Common
