/*
 * Finds the picture of a reward, and its distance field if there is one, in atlases loaded by
 * name. GetAtlasSize turns a height into the size that names the atlas, the facade hands the
 * request to a provider that supports the id, and the default provider loads and looks up.
 */
#include "presentation/graphics/RewardSprites.h"

#include "base/Log.h"

namespace Common {

AtlasSize GetAtlasSize(float height) {
  // A bound belongs to the smaller size: 170 is Large, 120 Medium and 70 Small. The tiny excess
  // over 120 keeps a height that rounding has lifted slightly in Medium.
  if (height > 170) return AtlasSize::ExtraLarge;
  if (height > 120.00001f) return AtlasSize::Large;
  return height > 70 ? AtlasSize::Medium : AtlasSize::Small;
}

static constexpr auto kFieldAtlas = "SDF";

Task<SpriteRequestResult> DefaultSkuRewardSpriteProvider::LoadSpritesBySKUNameAsync(SkuGraphicId rewardSku,
                                                                                    AtlasSize atlasSize,
                                                                                    CancellationToken token) {
  std::string name = ToText(rewardSku), atlasName = ToText(atlasSize);
  auto atlas = co_await _assetProvider->LoadAsync<Engine::ImageData>(atlasName, token);
  auto* item = atlas->Find(name);
  if (!item) {
    GetLogger<DefaultSkuRewardSpriteProvider>()->Error("Sprite " + name + " not found in atlas " + atlasName);
    // The result is empty rather than an exception, and the second atlas is not loaded at all.
    co_return {};
  }
  auto fields = co_await _assetProvider->LoadAsync<Engine::ImageData>(kFieldAtlas, token);
  auto* field = fields->Find(name + "_sdf");
  // A missing field is no error; its sprite just stays empty.
  co_return {Engine::Sprite(atlas, item), field ? Engine::Sprite(fields, field) : Engine::Sprite()};
}

Task<SpriteRequestResult> SkuRewardSpriteProviderFacade::LoadSpritesBySKUNameAsync(SkuGraphicId skuId,
                                                                                   AtlasSize atlasSize,
                                                                                   CancellationToken token) {
  for (auto& provider : _providers) {
    // The first match in the list wins, so order matters. The provider's task is passed on without
    // awaiting, so the exception below is thrown by the call itself.
    if (provider->IsSKUSupported(skuId)) return provider->LoadSpritesBySKUNameAsync(skuId, atlasSize, std::move(token));
  }
  throw InvalidOperation("Couldn't find provider for " + ToText(skuId) + " sku Id");
}

void InstallRewardSprites(Container& container) {
  container.Bind<DefaultSkuRewardSpriteProvider>().As<ISkuRewardSpriteProvider>().Single();
  container.Bind<SkuRewardSpriteProviderFacade>().As<ISKURewardSpriteProviderFacade>().Single();
}

}  // namespace Common
