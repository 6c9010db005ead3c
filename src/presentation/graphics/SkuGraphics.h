#pragma once
#include "common/rewards/Transactions.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/graphics/SDFGraphics.h"

namespace Common {

/// Shows what a reward looks like.
class RewardGraphicBase : public Engine::Component {
 public:
  virtual void SetGraphicByReward(const IReward& reward) = 0;
};

/// Shows the icon of a product or reward, loaded when it is asked for. Of several asked one after another only the last
/// appears.
class SkuGraphicBase : public RewardGraphicBase {
 public:
  static void Describe(Fields<SkuGraphicBase>& f);
  void Construct(Ref<ISKURewardSpriteProviderFacade> provider);

  void SetGraphicBySkuId(SkuGraphicId sku);
  void SetGraphicBySkuId(RewardSkuId sku);
  void SetGraphicBySkuId(SkuId sku);
  void SetGraphicByReward(const IReward& reward) override { SetGraphicBySkuId(reward.Kind); }
  SkuGraphicId RewardSKU() const { return _rewardSKU; }

  /// The colour of the icon; tweens use it too.
  Engine::vec4 Color() const { return Picture().Color(); }
  void SetColor(Engine::vec4 color) { Picture().SetColor(color); }

 protected:
  virtual Engine::Graphic& Picture() const = 0;
  virtual void SetItemSprite(const SpriteRequestResult& sprites) = 0;
  virtual void UpdateGraphic() { LoadGraphic().Forget(); }
  void OnDestroyed() override { _loading.Cancel(); }
  Task<> LoadGraphic();

  AtlasSize _atlasSize = AtlasSize::Small;

 private:
  SkuGraphicId _rewardSKU = SkuGraphicId::Undefined;
  Ref<ISKURewardSpriteProviderFacade> _spriteProvider;
  CancellationSource _loading;
};

/// Shows the icon through a graphic of this class on its node.
template <class TPicture>
class SkuGraphicOf : public SkuGraphicBase {
 protected:
  TPicture& Picture() const override { return Owner().template GetOrAdd<TPicture>(); }
  void SetItemSprite(const SpriteRequestResult& sprites) override {
    Picture().SetItemSprite(sprites.ItemSprite, sprites.SDFSprite);
  }
};

/// Stands in the user interface.
class SkuGraphic : public SkuGraphicOf<SDFGraphic> {
 public:
  static void Describe(Fields<SkuGraphic>& f);

 protected:
  void SetItemSprite(const SpriteRequestResult& sprites) override;
  void UpdateGraphic() override;
  void OnSizeChanged() override;

 private:
  bool _autoSize = true;       // the atlas is chosen by the height of its node
  bool _setNativeSize = true;  // its node takes the size of the icon
};

/// Stands in a canvas, sorted by layer and order.
class SkuCanvasSpriteRenderer : public SkuGraphicOf<SDFCanvasSpriteRenderer> {
 public:
  static void Describe(Fields<SkuCanvasSpriteRenderer>& f) { f.Base<SkuGraphicBase>(); }
};

/// Stands in the world, not on a canvas.
class SkuMeshRenderer : public SkuGraphicOf<SDFMeshRenderer> {
 public:
  static void Describe(Fields<SkuMeshRenderer>& f) { f.Base<SkuGraphicBase>(); }
};

}  // namespace Common
