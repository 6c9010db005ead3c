#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "farm/glade/api/GladeFeature.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/download/AssetDownloadStates.h"

namespace Features::GoldenGlade {

/// The way from the map into the glade. What the device lacks of assets and level costs is downloaded first.
class GladeAssetStatusState : public State<Common::RootGladeStatePayload> {
 public:
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<Common::IAssetProvider> Assets;
    Ref<Map::Data::LevelCost::ICostOptionProvider<Map::Data::LevelCost::GladeLevelsCostConfig>> Costs;
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<Common::RootGladeState> Glade;
    Factory<Map::GladeAssetDownloadState> Download;
  };
  explicit GladeAssetStatusState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override;
  bool HasActualLevelCostConfigs(int latestMapIndex) const;

  Needs _use;
};

/// The idle map's answer to the request for the glade.
class GladeMapHubPart : public Hub::HubPart {
 public:
  GladeMapHubPart(Ref<GladeEventStateObserver> observer, Factory<GladeAssetStatusState> entrance)
      : _observer(std::move(observer)), _entrance(std::move(entrance)) {}
  void Subscribe() override;

 private:
  Ref<GladeEventStateObserver> _observer;
  Factory<GladeAssetStatusState> _entrance;
};

/// Fetches the glade's level costs and assets in the background of the map.
class GladeAssetsShadowPreloadController : public Controller<> {
 public:
  static constexpr int MinLevelIndexForGladeDownloadProcess = 7;
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<IGladeFeatureStatusProvider> Status;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::IShadowPreloadAssetsController> Preloader;
    Factory<Map::Data::LevelCost::GetGladeLevelCostDataController> CostLoader;
  };
  explicit GladeAssetsShadowPreloadController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override {
    Resources().Attach(_use.Assets);
    return {};
  }
  Task<> Running(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::GoldenGlade
