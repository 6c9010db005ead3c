#pragma once
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/levels/MapWorld.h"
#include "presentation/audio/AudioManager.h"

namespace Features::Map {

/// Counts every timer down, and removes it when it has run out.
class MapTimerSystem : public ReactiveMapSystem {
 public:
  explicit MapTimerSystem(Ref<MapContext> map)
      : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::Tick).Added()}),
        _timers(map->GetGroup(MapMatcher::Timer)) {}

 protected:
  bool Filter(MapEntity& entity) override { return entity.hasTick(); }
  void Execute(MapEntities ticks) override;

 private:
  MapGroup _timers;
};

/// Lets controllers outside of the world reach it.
class MapContextHolderSystem : public MapSystem, public IInitializeSystem, public ITearDownSystem {
 public:
  MapContextHolderSystem(Ref<ObjectHolderAcrossControllersChildren<MapContext>> holder, Ref<MapContext> map)
      : _holder(std::move(holder)), _map(std::move(map)) {}
  void Initialize() override { _bound = _holder->GetDisposableFromBindObject(_map); }
  void TearDown() override;

 private:
  Ref<ObjectHolderAcrossControllersChildren<MapContext>> _holder;
  Ref<MapContext> _map;
  Ref<IDisposable> _bound;
};

/// Where the map's music has stopped. One for the whole game.
struct MapMusicPosition {
  float Seconds = 0;
};

/// The music goes on where it faded out at the last visit.
class PlayMapMusicSystem : public MapSystem, public IInitializeSystem, public ITearDownSystem {
 public:
  PlayMapMusicSystem(Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio,
                     Ref<MapMusicPosition> position)
      : _assets(std::move(assets)), _audio(std::move(audio)), _position(std::move(position)) {}
  void Initialize() override;
  void TearDown() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<Common::AudioManager> _audio;
  Ref<MapMusicPosition> _position;
  Ref<const Common::AudioConfig> _music;
};

}  // namespace Features::Map
