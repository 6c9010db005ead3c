/*
 * Says which bundles and items fill the shop's optional looks, and works out the names of the
 * assets to download. The Declare functions tie items of a bundle to fields of the asset structs.
 * The resolvers ask the server for the current page or area first, because those names depend on
 * its answer, and turn a failed answer into an error result.
 */
#include "store/shop/StoreAssets.h"

#include "store/shop/api/StoreFlags.h"

namespace Features::Store {

// The place in this table is the product's position, and one more is the number in the bundle's
// name: position 0 belongs to option1_bundle. Declare and At both rely on this order.
static constexpr SkinConfig StoreCustomBundleAssets::* kCustomSkins[] = {
    &StoreCustomBundleAssets::SkinProduct1, &StoreCustomBundleAssets::SkinProduct2,
    &StoreCustomBundleAssets::SkinProduct3, &StoreCustomBundleAssets::SkinProduct4,
    &StoreCustomBundleAssets::SkinProduct5};

void StoreSkinAssets::Declare(BundleItems<StoreSkinAssets>& items) {
  items.From("reskin_bundle").Item("skin", &StoreSkinAssets::Skin);
}

void StoreBundleAssets::Declare(BundleItems<StoreBundleAssets>& items) {
  items.From("page_bundle")
      .Item("product", &StoreBundleAssets::SkinProduct)
      .Item("credit", &StoreBundleAssets::SkinCredit);
}

void StoreCustomBundleAssets::Declare(BundleItems<StoreCustomBundleAssets>& items) {
  for (int number = 1; auto skin : kCustomSkins) {
    items.FromOptional("option" + std::to_string(number++) + "_bundle").Item("product", skin);
  }
}

// Position 4 is the last with a skin, and 5 gives none. The position must be 0 or more.
SkinConfig StoreCustomBundleAssets::At(int position) const {
  return position < std::ssize(kCustomSkins) ? this->*kCustomSkins[position] : nullptr;
}

void StoreProductBadgeAssets::Declare(BundleItems<StoreProductBadgeAssets>& items) {
  items.From("tarnu_bundle").Item("skin", &StoreProductBadgeAssets::Skin);
}

void MonetizationAreaAssets::Declare(BundleItems<MonetizationAreaAssets>& items) {
  items.From("tarnu_bundle").Item("skin", &MonetizationAreaAssets::Skin);
}

std::vector<std::string> BadgeAssetIdsOf(const Payments::ShopProducts& products) {
  std::vector<std::string> ids;
  for (auto& product : products) {
    // Products without additional data or without a badge add nothing. Searching the list itself
    // keeps the order: b, a, b gives b, a.
    auto id = product->AdditionalData ? product->AdditionalData->BadgeAssetId : "";
    if (!id.empty() && !std::ranges::count(ids, id)) ids.push_back(id);
  }
  return ids;
}

Task<FeatureAssetNameResolveResult> StoreBadgesAssetsNameResolver::ResolveFeatureAssetName(CancellationToken token) {
  auto page = co_await _payments->GetShopProducts(Common::ShopProductsGroupType::DYNAMIC_SHOP, token);
  if (page.Result != Payments::ShopProductsReceivedResult::Ok) co_return FeatureAssetNameResolveResult::FromError(true);
  // A page without badges is a success with an empty list, not an error.
  co_return FeatureAssetNameResolveResult::FromSuccess(BadgeAssetIdsOf(page.ShopProducts));
}

Task<FeatureAssetNameResolveResult> StoreAssetNameResolver::ResolveFeatureAssetName(CancellationToken token) {
  auto page = co_await _payments->GetShopProducts(Common::ShopProductsGroupType::DYNAMIC_SHOP, token);
  if (page.Result != Payments::ShopProductsReceivedResult::Ok) co_return FeatureAssetNameResolveResult::FromError(true);
  // Page 12 asks for PaymentPage_12.
  co_return FeatureAssetNameResolveResult::FromSuccess({GetFeatureAssetName(std::to_string(page.PageId))});
}

Task<FeatureAssetNameResolveResult> MonetizationAreaAssetNameResolver::ResolveFeatureAssetName(
    CancellationToken token) {
  // A config gives its asset id. An answer without a config is an error with false; a failed call
  // is an error with true only while the area's feature is active.
  auto response = co_await _network->GetMonetizationAreaConfig(token);
  if (response && response->Config) co_return FeatureAssetNameResolveResult::FromSuccess({response->Config->AssetId});
  co_return FeatureAssetNameResolveResult::FromError(!response &&
                                                     _flags->IsActiveFeature(Common::FeaturesID::MonetizationArea));
}

}  // namespace Features::Store
