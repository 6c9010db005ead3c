#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "store/shop/StoreAssets.h"
#include "store/shop/views/StorePopupView.h"

namespace Features::Store {

/// The downloaded looks of one opening of the shop. They stay loaded as long as this does.
class StoreSkins : public Object {
 public:
  StoreSkins(Ref<Common::AssetService::IFeatureAssetsFacade> assets,
             Ref<Common::DynamicAssets::IDynamicAssetsFacade> skins)
      : _assets(std::move(assets)), _skins(std::move(skins)) {}

  /// Without an id the area's skin isn't asked for.
  Task<> Load(ShopProducts products, std::string areaAssetId, CancellationToken token);
  bool HasAreaSkin() const { return _area != nullptr; }
  /// The view has to be laid out already.
  void PutOn(StorePopupView& view, const StoreLayout& layout) const;

 private:
  template <class T>
  Task<> LoadInto(Ref<T> StoreSkins::* member, std::string key, CancellationToken token);
  Task<> LoadBadge(std::string id, CancellationToken token);
  SkinConfig SkinOf(const StoreProductDisplayData& placed) const;
  bool Apply(const SkinConfig& skin, Engine::Node& node) const;

  Ref<Common::AssetService::IFeatureAssetsFacade> _assets;
  Ref<Common::DynamicAssets::IDynamicAssetsFacade> _skins;
  Ref<StoreSkinAssets> _room;
  Ref<StoreBundleAssets> _products;
  Ref<StoreCustomBundleAssets> _customBundles;
  Ref<MonetizationAreaAssets> _area;
  std::map<std::string, Ref<StoreProductBadgeAssets>> _badges;
};

}  // namespace Features::Store
