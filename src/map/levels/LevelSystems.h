#pragma once
#include "map/data/MapViewData.h"
#include "map/levels/MapWorld.h"
#include "map/scene/api/RootMapStatePayload.h"
#include "map/scene/canvas/MapCanvas.h"

namespace Features::Map {

/// Makes an entity for each stone of the map: open with its stars, closed, or coming soon.
class InitializeLevelsSystem : public MapSystem, public IInitializeSystem {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Data::MapViewData> ViewData;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::RootMapStatePayload> Payload;
  };
  explicit InitializeLevelsSystem(Needs needs) : _use(std::move(needs)) {}
  void Initialize() override;

 private:
  void CreateEntity(const Data::LevelViewData& stone, const Common::CropLevelIndex& level, int stars, bool isOpen);

  Needs _use;
};

/// A tap on an open stone makes its level the player's and asks the hub for its popup.
class LevelViewTapSystem : public MapSystem, public IExecuteSystem {
 public:
  LevelViewTapSystem(Ref<MapContext> map, Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player,
                     Ref<Views::MapCanvas> canvas)
      : _tapped(map->GetGroup(MapMatcher::AllOf(MapMatcher::Tap, MapMatcher::Crop).NoneOf(MapMatcher::Closed))),
        _player(std::move(player)),
        _canvas(std::move(canvas)) {}
  void Execute() override;

 private:
  MapGroup _tapped;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
  Ref<Views::MapCanvas> _canvas;
};

/// A tap that nobody has used ends with its tick.
class RemoveTapMapSystem : public MapSystem, public ICleanupSystem {
 public:
  explicit RemoveTapMapSystem(Ref<MapContext> map) : _tapped(map->GetGroup(MapMatcher::Tap)) {}
  void Cleanup() override;

 private:
  MapGroup _tapped;
};

}  // namespace Features::Map
