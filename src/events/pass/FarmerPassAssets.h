#pragma once

#include "assets/download/AssetsFacade.h"
#include "assets/features/FeatureAssets.h"
#include "presentation/skins/DynamicAssetConfig.h"

namespace Features::Missions {

inline constexpr auto kMissionsPopupPrefabName = "MissionsPopup";

/// Whether the popup of the farmer pass is on the device.
class FarmerPassAssetsFacade : public Common::AssetsFacade {
 public:
  using AssetsFacade::AssetsFacade;

 protected:
  bool ShouldPreloadAssets() const override { return !AreAssetsReady(); }
  std::optional<std::string> FeatureAssetKey() const override { return kMissionsPopupPrefabName; }
};

/// The skin of the popup that sells the golden ticket.
struct DynamicPurchasePopupAssets : Common::AssetService::FeatureAssets {
  static constexpr auto kFeatureName = "FARMER_PASS_PURCHASE_POPUP";
  Ref<const Common::DynamicAssets::DynamicAssetConfig> PurchasePopupConfig;

  static void Declare(Common::AssetService::BundleItems<DynamicPurchasePopupAssets>& items) {
    items.From("tarnu_bundle").Item("popup", &DynamicPurchasePopupAssets::PurchasePopupConfig);
  }
};

}  // namespace Features::Missions
