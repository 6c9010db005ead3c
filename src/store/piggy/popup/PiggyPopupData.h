#pragma once
#include "assets/features/FeatureSetup.h"
#include "common/finance/RewardConversion.h"
#include "framework/controllers/Controller.h"
#include "presentation/skins/DynamicAssetConfig.h"
#include "store/piggy/service/PiggyService.h"
#include "store/purchase/api/IPaymentsFacade.h"

namespace Features::Piggy {

struct PiggyProductData {
  Ref<Common::ShopProduct> Product;  ///< may be none
  bool HasExtraRewards = false, IsGoodDeal = false;
  std::int64_t SavingsCreditsAmount = 0, ExtraCreditsAmount = 0;
  std::string BannerAssetId;

  /// Reads a page that has come.
  static PiggyProductData From(const Payments::ShopProductsReceivedResultDescription& page);
  // What the product gives on top of the savings; both need the product.
  Common::SkuAmounts ExtraRewardsForColumn() const;
  Common::RewardList ExtraRewardsToCollect() const;
};

struct PiggyPopupStateData {
  bool IsActive = false;
  bool IsPurchaseAvailable = false;  ///< there is a product, and the player was online when it came
  PiggyProductData ProductData = {};

  bool NeedShowExtraRewards() const { return ProductData.Product && ProductData.HasExtraRewards; }
};

/// Asks for the product only while the piggy is awake.
class PiggyPopupStateDataLoaderController : public ControllerWithResult<PiggyPopupStateData> {
 public:
  PiggyPopupStateDataLoaderController(Ref<IPiggyFacade> facade, Ref<Payments::IPaymentsFacade> payments,
                                      Ref<Common::IUserOnlineStatusProvider> online)
      : _facade(std::move(facade)), _payments(std::move(payments)), _online(std::move(online)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<PiggyPopupStateData> RunningForResult(CancellationToken token) override;

  Ref<IPiggyFacade> _facade;
  Ref<Payments::IPaymentsFacade> _payments;
  Ref<Common::IUserOnlineStatusProvider> _online;
};

/// The skin with a promotion's banner.
struct PiggyFeatureAssets : Common::AssetService::FeatureAssets {
  Ref<const Common::DynamicAssets::DynamicAssetConfig> PiggySkinConfig;
  static void Declare(Common::AssetService::BundleItems<PiggyFeatureAssets>& items) {
    items.From("tarnu_bundle_android").Item("skin", &PiggyFeatureAssets::PiggySkinConfig);
  }
};

class PiggyAssetNameResolver : public Object, public Common::AssetService::IFeatureAssetNameResolver {
 public:
  explicit PiggyAssetNameResolver(Ref<PiggyService> service) : _service(std::move(service)) {}
  Task<Common::AssetService::FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) override;
  std::string GetFeatureAssetName(const std::string& parameter) const override { return parameter; }

 private:
  Ref<PiggyService> _service;
};

}  // namespace Features::Piggy
