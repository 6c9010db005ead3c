#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "base/Log.h"
#include "presentation/skins/DynamicAssetConfig.h"

// The looks of messages and offers are downloaded. Without its look neither is shown.

namespace Features::Offers {

using Skin = Ref<const Common::DynamicAssets::DynamicAssetConfig>;
using Common::AssetService::BundleItems;
using Common::AssetService::FeatureAssets;

inline constexpr std::chrono::days kOfferAssetsLifeTime{2};  ///< on the device, after their last use

struct InAppPopupAssets : FeatureAssets {
  Skin Popup;
  static void Declare(BundleItems<InAppPopupAssets>& items);
};

struct InAppBadgeAssets : FeatureAssets {
  Skin Badge;
  static void Declare(BundleItems<InAppBadgeAssets>& items);
};

struct PersonalOfferAssets : FeatureAssets {
  Skin PopupConfig, BadgeConfig;
  Ref<const Common::DynamicAssets::DynamicAssetConfigCollection> LayoutsConfig;  ///< one for each product

  /// Empty for an offer without a template.
  static std::string GetAssetName(std::optional<std::int64_t> templateId);
  static void Declare(BundleItems<PersonalOfferAssets>& items);
};

/// Gets any of the three. Nothing fails: what doesn't come is logged. Without a name nothing is asked.
class OfferAssetsProvider : public Object {
 public:
  explicit OfferAssetsProvider(Ref<Common::AssetService::IFeatureAssetsFacade> features)
      : _features(std::move(features)) {}

  template <class T>
  Task<Assets::AssetStatus> DownloadAssets(std::string name, CancellationToken token) {
    if (name.empty()) co_return Assets::AssetStatus::None;
    auto status = Assets::AssetStatus::Failed;
    try {
      status = co_await _features->DownloadFeature<T>(name, token);
    } catch (const std::exception& error) {
      Log<T>("resource loading error: " + std::string(error.what()));
    }
    if (status != Assets::AssetStatus::Completed) Log<T>("resources not loaded : " + ToText(status));
    co_return status;
  }

  /// None where the device doesn't have them whole.
  template <class T>
  Task<Ref<T>> LoadAssetsFromCache(std::string name, CancellationToken token) {
    if (name.empty()) co_return nullptr;
    auto loaded = co_await _features->LoadFeatureFromCache<T>(name, token);
    if (!loaded.Feature) {
      Log<T>("resources not loaded from cache: " + ToText(loaded.Status) + "\r\n" +
             (loaded.Exception ? MessageOf(loaded.Exception) : ""));
    }
    co_return loaded.Feature;
  }

 private:
  template <class T>
  static void Log(const std::string& text) {
    GetLogger<OfferAssetsProvider>()->Information(
        (std::is_same_v<T, PersonalOfferAssets> ? "Personal Offer " : "InApp ") + text);
  }

  Ref<Common::AssetService::IFeatureAssetsFacade> _features;
};

}  // namespace Features::Offers
