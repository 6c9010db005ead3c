#pragma once
#include "base/Container.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Common {

/// Has pictures of some rewards.
class IImageRewardSpriteProvider {
 public:
  virtual ~IImageRewardSpriteProvider() = default;
  virtual bool IsRewardSupported(const IReward& reward) const = 0;
  /// Looks at the reward before it waits for anything. The sprite may be none.
  virtual Task<Engine::Sprite> LoadSpriteByReward(const IReward& reward, CancellationToken token) = 0;
};

/// Asks the first provider that knows the reward.
class ImageRewardSpriteProviderFacade : public Object {
 public:
  explicit ImageRewardSpriteProviderFacade(Many<IImageRewardSpriteProvider> providers)
      : _providers(std::move(providers)) {}
  Task<Engine::Sprite> LoadSpriteByReward(const IReward& reward, CancellationToken token);

 private:
  Many<IImageRewardSpriteProvider> _providers;
};

/// Shows a picture of a reward in the image on its node. Of several asked one after another only the last appears.
class ImageRewardGraphic : public RewardGraphicBase {
 public:
  static void Describe(Fields<ImageRewardGraphic>& f);
  void Construct(Ref<ImageRewardSpriteProviderFacade> provider) { _spriteProvider = std::move(provider); }
  void SetGraphicByReward(const IReward& reward) override;

 protected:
  void OnDestroyed() override { _loading.Cancel(); }

 private:
  Task<> Show(Task<Engine::Sprite> load, CancellationToken token);
  bool _setNativeSize = true;
  Ref<ImageRewardSpriteProviderFacade> _spriteProvider;
  CancellationSource _loading;
};

}  // namespace Common
