#pragma once
#include "assets/download/AssetsFacade.h"
#include "assets/features/FeatureSetup.h"
#include "events/narrative/NarrativeConstants.h"
#include "events/narrative/NarrativeProviders.h"
#include "presentation/finance/ImageRewardGraphic.h"
#include "presentation/skins/DynamicAssetConfig.h"

namespace Features::Narrative {

/// The art of one story, named by the configuration's asset key.
struct NarrativeAssets : Common::AssetService::FeatureAssets {
  Ref<const Common::DynamicAssets::DynamicAssetConfig> Badge, Backgrounds;
  Ref<const Common::DynamicAssets::DynamicAssetConfigCollection> Pieces;  ///< in the order in which they are won
  Ref<const Common::DynamicAssets::DynamicAssetSpriteCollection> BadgeSpriteCollection;

  static void Declare(Common::AssetService::BundleItems<NarrativeAssets>& items);
};

/// Holds the story's art while the map's badge lives.
class NarrativeAssetHolder : public Object, public Common::IImageRewardSpriteProvider {
 public:
  Event<> NarrativeAssetsUpdated;

  void Initialize(std::string assetKey, Ref<NarrativeAssets> assets);
  /// Lets the bundles go.
  void Reset() { _assets = nullptr; }
  /// The same after a load that has failed.
  void MarkUnavailable() {
    Reset();
    _isAvailable = false;
  }

  bool IsFeatureLoaded() const { return _assets != nullptr; }
  /// The last load has succeeded, also when the map was left since.
  bool IsAvailable() const { return _isAvailable; }
  /// None unless this story's art is the one that is held.
  Ref<NarrativeAssets> AssetsOf(const std::string& assetKey) const { return assetKey == _assetKey ? _assets : nullptr; }
  /// None while nothing is loaded.
  const Common::DynamicAssets::DynamicAssetConfig* BadgeConfig() const {
    return _assets ? _assets->Badge.get() : nullptr;
  }

  // The icon of the energy.
  bool IsRewardSupported(const Common::IReward& reward) const override;
  Task<Engine::Sprite> LoadSpriteByReward(const Common::IReward& reward, CancellationToken token) override;

 private:
  std::string _assetKey;
  Ref<NarrativeAssets> _assets;
  bool _isAvailable = false;
};

class NarrativeAssetNameResolver : public Object, public Common::AssetService::IFeatureAssetNameResolver {
 public:
  explicit NarrativeAssetNameResolver(Ref<NarrativeConfigDataProvider> configs) : _configs(std::move(configs)) {}

  Task<Common::AssetService::FeatureAssetNameResolveResult> ResolveFeatureAssetName(CancellationToken token) override;
  std::string GetFeatureAssetName(const std::string& parameter) const override { return parameter; }

 private:
  Ref<NarrativeConfigDataProvider> _configs;
};

/// Whether the popup is on the device.
class NarrativeAssetsFacade : public Common::AssetsFacade {
 public:
  NarrativeAssetsFacade(Ref<Common::IShadowPreloadAssetsController> preload,
                        Ref<Common::IUserOnlineStatusProvider> online, Ref<NarrativeStateProvider> state)
      : AssetsFacade(std::move(preload), std::move(online)), _state(std::move(state)) {}

 protected:
  bool ShouldPreloadAssets() const override { return _state->IsFeatureActiveAndEnabled() && !AreAssetsReady(); }
  std::optional<std::string> FeatureAssetKey() const override { return NarrativeKeys::MainPopupName; }

 private:
  Ref<NarrativeStateProvider> _state;
};

}  // namespace Features::Narrative
