#pragma once
#include "assets/features/FeatureAssets.h"
#include "assets/features/FeatureSetup.h"
#include "presentation/skins/DynamicAssetConfig.h"
#include "store/shop/MonetizationArea.h"

// What the shop downloads to change its look. It does without any of it, but the area shows only with its skin.
namespace Features::Store {

using Common::AssetService::BundleItems;
using Common::AssetService::FeatureAssetNameResolveResult;
using Common::AssetService::FeatureAssets;
using SkinConfig = Ref<const Common::DynamicAssets::DynamicAssetConfig>;

struct StoreSkinAssets : FeatureAssets {
  static constexpr auto AssetKey = "DYNAMIC_STORE_RESKIN";
  SkinConfig Skin;
  static void Declare(BundleItems<StoreSkinAssets>& items);
};

/// Every bundle and every pack of credits has these.
struct StoreBundleAssets : FeatureAssets {
  static constexpr auto AssetKey = "DYNAMIC_STORE_BUNDLES";
  SkinConfig SkinProduct, SkinCredit;
  static void Declare(BundleItems<StoreBundleAssets>& items);
};

/// Bundles among the first five products have these, by their position.
struct StoreCustomBundleAssets : FeatureAssets {
  static constexpr auto AssetKey = "DYNAMIC_STORE_CUSTOM_BUNDLES";
  SkinConfig SkinProduct1, SkinProduct2, SkinProduct3, SkinProduct4, SkinProduct5;
  /// May be none.
  SkinConfig At(int position) const;
  static void Declare(BundleItems<StoreCustomBundleAssets>& items);
};

struct StoreProductBadgeAssets : FeatureAssets {
  SkinConfig Skin;
  static void Declare(BundleItems<StoreProductBadgeAssets>& items);
};

struct MonetizationAreaAssets : FeatureAssets {
  SkinConfig Skin;
  static void Declare(BundleItems<MonetizationAreaAssets>& items);
};

/// Each once, in the order of the products.
std::vector<std::string> BadgeAssetIdsOf(const Payments::ShopProducts& products);

class StoreBadgesAssetsNameResolver : public Object, public Common::AssetService::IFeatureAssetNameResolver {
 public:
  explicit StoreBadgesAssetsNameResolver(Ref<Payments::IPaymentsFacade> payments) : _payments(std::move(payments)) {}
  Task<FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) override;
  std::string GetFeatureAssetName(const std::string& parameter) const override { return parameter; }

 private:
  Ref<Payments::IPaymentsFacade> _payments;
};

/// Names an asset after the shop's payment page.
class StoreAssetNameResolver : public Object, public Common::AssetService::IFeatureAssetNameResolver {
 public:
  explicit StoreAssetNameResolver(Ref<Payments::IPaymentsFacade> payments) : _payments(std::move(payments)) {}
  Task<FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) override;
  std::string GetFeatureAssetName(const std::string& parameter) const override { return "PaymentPage_" + parameter; }

 private:
  Ref<Payments::IPaymentsFacade> _payments;
};

class MonetizationAreaAssetNameResolver : public Object, public Common::AssetService::IFeatureAssetNameResolver {
 public:
  MonetizationAreaAssetNameResolver(Ref<MonetizationAreaNetworkModule> network,
                                    Ref<Common::ISegmentationProvider> flags)
      : _network(std::move(network)), _flags(std::move(flags)) {}
  Task<FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) override;
  std::string GetFeatureAssetName(const std::string& parameter) const override { return parameter; }

 private:
  Ref<MonetizationAreaNetworkModule> _network;
  Ref<Common::ISegmentationProvider> _flags;
};

}  // namespace Features::Store
