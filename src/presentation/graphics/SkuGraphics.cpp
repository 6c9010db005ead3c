/*
 * Turns a product or reward id into an icon, loading its sprites asynchronously. Each setter
 * stores the id and ends in UpdateGraphic, which starts LoadGraphic; the sprites then reach the
 * picture through SetItemSprite. A load needs the provider from Construct, so an id set from a
 * template waits until that call.
 */
#include "presentation/graphics/SkuGraphics.h"

#include "base/Log.h"

namespace Common {

void SkuGraphicBase::Describe(Fields<SkuGraphicBase>& f) {
  f("_rewardSKU", &SkuGraphicBase::_rewardSKU);
  f("_atlasSize", &SkuGraphicBase::_atlasSize);
}

void SkuGraphicBase::Construct(Ref<ISKURewardSpriteProviderFacade> provider) {
  _spriteProvider = std::move(provider);
  if (_rewardSKU != SkuGraphicId::Undefined) UpdateGraphic();
}

void SkuGraphicBase::SetGraphicBySkuId(SkuGraphicId sku) {
  _rewardSKU = sku;
  UpdateGraphic();
}

void SkuGraphicBase::SetGraphicBySkuId(RewardSkuId sku) {
  auto icon = ToItemViewSKU(sku);
  if (icon == SkuGraphicId::Undefined) {
    GetLogger<SkuGraphicBase>()->Error("Trying to set undefined icon by RewardSkuId " + ToText(sku));
  }
  SetGraphicBySkuId(icon);
}

void SkuGraphicBase::SetGraphicBySkuId(SkuId sku) {
  auto icon = ToItemViewSKU(sku);
  if (icon == SkuGraphicId::Undefined) {
    GetLogger<SkuGraphicBase>()->Error("Trying to set undefined icon by SkuId " + ToText(sku));
  }
  SetGraphicBySkuId(icon);
}

Task<> SkuGraphicBase::LoadGraphic() {
  if (!_spriteProvider) {
    GetLogger<SkuGraphicBase>()->Error("Trying to LoadGraphic while SpriteProvider is null");
    co_return;
  }
  // Each coroutine keeps the token of its own load. When a newer request cancels it, the older one
  // sees that after its co_await and leaves the picture alone, in whatever order the loads end.
  _loading.Cancel();
  _loading = CancellationSource();
  auto token = _loading.Token();
  auto sprites = co_await _spriteProvider->LoadSpritesBySKUNameAsync(_rewardSKU, _atlasSize, token);
  if (!token.IsCancelled() && sprites.ItemSprite) SetItemSprite(sprites);
}

void SkuGraphic::Describe(Fields<SkuGraphic>& f) {
  f.Base<SkuGraphicBase>();
  f("_autoSize", &SkuGraphic::_autoSize);
  f("_setNativeSize", &SkuGraphic::_setNativeSize);
}

void SkuGraphic::UpdateGraphic() {
  // Chosen before the base call, since LoadGraphic passes _atlasSize to the provider.
  if (_autoSize) _atlasSize = GetAtlasSize(Owner().Size().y);
  SkuGraphicBase::UpdateGraphic();
}

void SkuGraphic::OnSizeChanged() {
  // A new height loads again only when it calls for another atlas size.
  if (_autoSize && GetAtlasSize(Owner().Size().y) != _atlasSize) UpdateGraphic();
}

void SkuGraphic::SetItemSprite(const SpriteRequestResult& sprites) {
  SkuGraphicOf::SetItemSprite(sprites);
  if (_setNativeSize) Picture().SetNativeSize();
}

}  // namespace Common
