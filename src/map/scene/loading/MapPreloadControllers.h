#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/ILoadingFunnel.h"
#include "common/startup/LoadingProgress.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/level-start/api/PlayerInventoryState.h"
#include "map/scene/api/MapEntry.h"
#include "map/scene/canvas/MapCanvas.h"

namespace Features::Map {

/// Has the map's popups made while the loading is still shown. They stay ready until it is disposed.
class MapPrewarmController : public Controller<> {
 public:
  struct Needs {
    Ref<Views::MapCanvas> Canvas;
    Factory<LevelProposal::LevelProposalPrewarmController> LevelStart;
    Factory<PlayerInventory::InventoryPopupsPrewarmController> Inventory;
    Joined<MapEntry> Features;
    Ref<Common::ILoadingFunnel> Funnel;
    Ref<Common::ILoadingProgressService> Progress;
  };
  explicit MapPrewarmController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Needs _use;
};

/// Near the end of the map with this index, fetches the next one and its level costs in the background.
class MapAssetsShadowPreloadController : public KeepsPayload<Controller<int>> {
 public:
  struct Needs {
    Ref<Common::IShadowPreloadAssetsController> Preloader;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Factory<LevelCost::GetProgressLevelCostDataController> CostLoader;
  };
  explicit MapAssetsShadowPreloadController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Features::Map
