#pragma once
#include "base/Container.h"
#include "map/levels/MapWorld.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/field/MapViewHolder.h"
#include "presentation/finance/CreditsMeterView.h"

// Which part each crop has in the player's progress, and how ripe a finished one is.

namespace Features::Map {

/// Makes an entity for each crop of the map: completed, just unlocked, current or closed.
class InitializeCropsSystem : public MapSystem, public IInitializeSystem {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Views::MapViewHolder> MapObject;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Optional<IGladeCropDecorations> Glade;
  };
  explicit InitializeCropsSystem(Needs needs) : _use(std::move(needs)) {}
  void Initialize() override;

 private:
  Needs _use;
};

/// Gives each finished crop its first state.
class SetupCropsStateViewSystem : public MapSystem, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit SetupCropsStateViewSystem(Ref<MapContext> map);
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  Ref<MapContext> _map;
  MapGroup _completed, _unlocked;
};

/// The crop that was just finished becomes a completed one, and ripens before the player's eyes when the harvest is
/// ready.
class SetupUnlockedCropStateViewSystem : public ReactiveMapSystem {
 public:
  explicit SetupUnlockedCropStateViewSystem(Ref<MapContext> map)
      : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::UnlockedCrop).Added()}), _map(map) {}

 protected:
  bool Filter(MapEntity& crop) override { return crop.hasCropView() && crop.hasCropState() && crop.isUnlockedCrop(); }
  void Execute(MapEntities crops) override;

 private:
  Ref<MapContext> _map;
};

/// All completed crops ripen when the harvest becomes ready.
class GrowCropsToHarvestViewSystem : public ReactiveMapSystem {
 public:
  explicit GrowCropsToHarvestViewSystem(Ref<MapContext> map)
      : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::HarvestAnimationReady).Added()}), _map(map) {}

 protected:
  void Execute(MapEntities) override;

 private:
  Ref<MapContext> _map;
};

}  // namespace Features::Map
