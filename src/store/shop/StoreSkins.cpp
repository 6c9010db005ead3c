#include "store/shop/StoreSkins.h"

#include "base/Log.h"
#include "base/WhenAll.h"
#include "presentation/skins/DynamicView.h"

namespace Features::Store {

template <class T>
Task<> StoreSkins::LoadInto(Ref<T> StoreSkins::* member, std::string key, CancellationToken token) {
  auto loaded = co_await _assets->LoadFeatureInTime<T>(key, token);
  this->*member = loaded.Feature;
  if (std::is_same_v<T, MonetizationAreaAssets> && !loaded.Feature) {
    GetLogger<StoreSkins>()->Warning("Monetization area resources not loaded : " + ToText(loaded.Status));
  }
}

Task<> StoreSkins::LoadBadge(std::string id, CancellationToken token) {
  auto loaded = co_await _assets->LoadFeatureInTime<StoreProductBadgeAssets>(id, token);
  if (loaded.Feature) _badges[id] = loaded.Feature;
}

Task<> StoreSkins::Load(ShopProducts products, std::string areaAssetId, CancellationToken token) {
  auto loads = TaskList(LoadInto(&StoreSkins::_room, StoreSkinAssets::AssetKey, token),
                        LoadInto(&StoreSkins::_products, StoreBundleAssets::AssetKey, token),
                        LoadInto(&StoreSkins::_customBundles, StoreCustomBundleAssets::AssetKey, token));
  if (!areaAssetId.empty()) loads.push_back(LoadInto(&StoreSkins::_area, areaAssetId, token));
  for (auto& id : BadgeAssetIdsOf(products)) loads.push_back(LoadBadge(id, token));
  co_await WhenAll(std::move(loads));
  token.ThrowIfCancelled();
}

SkinConfig StoreSkins::SkinOf(const StoreProductDisplayData& placed) const {
  if (auto custom = placed.IsBundle && _customBundles ? _customBundles->At(placed.Index) : nullptr) return custom;
  if (!_products) return nullptr;
  return placed.IsBundle ? _products->SkinProduct : _products->SkinCredit;
}

bool StoreSkins::Apply(const SkinConfig& skin, Engine::Node& node) const {
  if (!skin) return false;
  auto* view = node.Get<Common::DynamicAssets::DynamicView>();
  try {
    if (view) return !_skins->ApplyDynamicView(skin.get(), *view).HasErrors();
    GetLogger<StoreSkins>()->Warning(node.Name() + " takes no skin");
  } catch (const Error&) {
    GetLogger<StoreSkins>()->Error("A skin doesn't fit " + node.Name(), std::current_exception());
  }
  return false;
}

void StoreSkins::PutOn(StorePopupView& view, const StoreLayout& layout) const {
  if (_room) Apply(_room->Skin, view.Owner());
  if (_area) Apply(_area->Skin, view.ViewOf(kMonetizationAreaProductIndex).Owner());
  for (auto& placed : layout.Products) {
    auto& product = *view.ProductViews()[placed.Index];
    Apply(SkinOf(placed), product.Owner());
    auto& extra = placed.Product->AdditionalData;
    auto badge = extra ? _badges.find(extra->BadgeAssetId) : _badges.end();
    if (badge != _badges.end()) product.Badge().SetActive(Apply(badge->second->Skin, product.Badge()));
  }
}

}  // namespace Features::Store
