#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "common/rewards/Sku.h"
#include "engine/graphics/Sprite.h"

namespace Common {

/// The sizes in which icons are drawn, each an atlas of that name.
enum class AtlasSize { Small, Medium, Large, ExtraLarge };
/// The atlas for an icon that is shown so high.
AtlasSize GetAtlasSize(float height);

struct SpriteRequestResult {
  Engine::Sprite ItemSprite, SDFSprite;  ///< either may be missing
};

/// Knows the icons of some kinds of rewards.
struct ISkuRewardSpriteProvider {
  virtual ~ISkuRewardSpriteProvider() = default;
  virtual bool IsSKUSupported(SkuGraphicId skuGraphicId) const = 0;
  virtual Task<SpriteRequestResult> LoadSpritesBySKUNameAsync(SkuGraphicId rewardSku, AtlasSize atlasSize,
                                                              CancellationToken token) = 0;
};

/// Asks the first provider that knows the icon.
struct ISKURewardSpriteProviderFacade {
  virtual ~ISKURewardSpriteProviderFacade() = default;
  virtual Task<SpriteRequestResult> LoadSpritesBySKUNameAsync(SkuGraphicId skuId, AtlasSize atlasSize,
                                                              CancellationToken token) = 0;
};

/// The icons of the game's own atlases.
class DefaultSkuRewardSpriteProvider : public Object, public ISkuRewardSpriteProvider {
 public:
  explicit DefaultSkuRewardSpriteProvider(Ref<IAssetProvider> assetProvider)
      : _assetProvider(std::move(assetProvider)) {}
  bool IsSKUSupported(SkuGraphicId) const override { return true; }
  Task<SpriteRequestResult> LoadSpritesBySKUNameAsync(SkuGraphicId rewardSku, AtlasSize atlasSize,
                                                      CancellationToken token) override;

 private:
  Ref<IAssetProvider> _assetProvider;  // keeps the atlases
};

class SkuRewardSpriteProviderFacade : public Object, public ISKURewardSpriteProviderFacade {
 public:
  explicit SkuRewardSpriteProviderFacade(Many<ISkuRewardSpriteProvider> providers) : _providers(std::move(providers)) {}
  Task<SpriteRequestResult> LoadSpritesBySKUNameAsync(SkuGraphicId skuId, AtlasSize atlasSize,
                                                      CancellationToken token) override;

 private:
  Many<ISkuRewardSpriteProvider> _providers;
};

void InstallRewardSprites(Container& container);

}  // namespace Common
