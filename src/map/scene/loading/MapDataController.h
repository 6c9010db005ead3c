/*
 * Declares the controller that readies a map's data. All its work is done in OnInitialize, and
 * Running returns at once. What it loads goes into the four holders of Needs, one for each kind of
 * data.
 */
#pragma once
#include "common/player/repositories/IRepository.h"
#include "common/startup/ILoadingFunnel.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/scene/api/RootMapStatePayload.h"
#include "map/scene/loading/MapConfigControllers.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Features::Map {

/// Settles which map is shown, and writes that into the payload and the player's record. Until it is disposed, the
/// container gives out that map's configurations and level costs.
class MapDataController : public Controller<Ref<Common::RootMapStatePayload>> {
 public:
  // A holder gives out the object bound to it until the disposable that it returned for that
  // object is disposed.
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::ILoadingFunnel> Funnel;
    Factory<LevelCost::GetProgressLevelCostDataController> CostLoader;
    Factory<ConfigLoaderController> ConfigLoader;
    Factory<Common::NativePopupController> Alert;
    Holder<Data::MapLevelData> Levels;
    Holder<LevelCost::ProgressLevelCostData> Costs;
    Holder<Data::TutorialLevelData> Tutorials;
    Holder<Data::TutorialWinStreakLevelData> WinStreakTutorials;
  };
  explicit MapDataController(Needs needs) : _use(std::move(needs)) {}

 protected:
  // The payload is shared with the caller, who finds the settled index and anchor in it
  // afterwards.
  Task<> OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Task<> ProcessMapRequest(Ref<Common::RootMapStatePayload> payload, CancellationToken token);
  // False for an index out of range, for assets not yet downloaded and for missing level costs.
  Task<bool> CanShowMap(int mapIndex, CancellationToken token);
  // Null when there are no costs for the map; a cancel throws instead, so that the two can be told
  // apart.
  Task<Ref<LevelCost::ProgressLevelCostData>> LoadProgressLevelsCost(int mapIndex, CancellationToken token);

  Needs _use;
};

}  // namespace Features::Map
