/*
 * Maps items of the downloaded bundle to the fields of the asset types. The bundle key is the same
 * for all of them, so the item keys tell the looks apart.
 */
#include "store/offers/OfferAssets.h"

namespace Features::Offers {

static constexpr auto kBundleKey = "tarnu_bundle";

void InAppPopupAssets::Declare(BundleItems<InAppPopupAssets>& items) {
  items.From(kBundleKey).Item("popup", &InAppPopupAssets::Popup);
}

void InAppBadgeAssets::Declare(BundleItems<InAppBadgeAssets>& items) {
  items.From(kBundleKey).Item("skin", &InAppBadgeAssets::Badge);
}

void PersonalOfferAssets::Declare(BundleItems<PersonalOfferAssets>& items) {
  // One file holds the popup's tasks and the list of the layouts.
  items.From(kBundleKey)
      .Item("popup", &PersonalOfferAssets::PopupConfig)
      .Item("badge", &PersonalOfferAssets::BadgeConfig)
      .Item("popup", &PersonalOfferAssets::LayoutsConfig);
}

// Template 12 gives "Offers_12". Without a template the empty name makes OfferAssetsProvider
// return before it asks for anything.
std::string PersonalOfferAssets::GetAssetName(std::optional<std::int64_t> templateId) {
  return templateId ? "Offers_" + std::to_string(*templateId) : "";
}

}  // namespace Features::Offers
