#pragma once
#include "map/harvest/CropFruits.h"
#include "map/harvest/HarvestEffectViews.h"
#include "map/harvest/HarvestTimerSystems.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/windows/OpensViews.h"

// Show on the harvest's button how the harvest stands.

namespace Features::Map {

/// Brings its view up to date before the first tick, and whenever one of its triggers fires.
class HarvestViewSystem : public ReactiveMapSystem, public IInitializeSystem {
 protected:
  using ReactiveMapSystem::ReactiveMapSystem;
  virtual void UpdateView() = 0;

 private:
  void Initialize() final { UpdateView(); }
  void Execute(MapEntities) final { UpdateView(); }
};

class UpdateHarvestButtonViewStateSystem : public HarvestViewSystem {
 public:
  UpdateHarvestButtonViewStateSystem(Ref<MapContext> map, Ref<Harvest::HarvestAreaViewModel> area);

 private:
  void UpdateView() override;
  Ref<MapContext> _map;
  Ref<Harvest::HarvestAreaViewModel> _area;
};

/// The countdown.
class UpdateHarvestButtonViewSystem : public MapSystem, public IExecuteSystem {
 public:
  UpdateHarvestButtonViewSystem(Ref<MapContext> map, Ref<Harvest::HarvestAreaViewModel> area)
      : _map(std::move(map)), _area(std::move(area)) {}
  void Execute() override;

 private:
  Ref<MapContext> _map;
  Ref<Harvest::HarvestAreaViewModel> _area;
};

class UpdateTurboHarvestViewSystem : public HarvestViewSystem {
 public:
  UpdateTurboHarvestViewSystem(Ref<MapContext> map, Ref<Harvest::HarvestAreaViewModel> area);

 private:
  void UpdateView() override {
    if (_area->Button) _area->Button->TurboHarvestView().UpdateIcon(_map->isTurboHarvestActive());
  }
  Ref<MapContext> _map;
  Ref<Harvest::HarvestAreaViewModel> _area;
};

/// While the harvest is ready, coins and the fruits of the finished crops spring from the basket.
class UpdateHarvestButtonParticlesViewSystem : public HarvestViewSystem, public Common::OpensViews {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Harvest::HarvestAreaViewModel> Area;
    Ref<Harvest::PlayerRepository> Player;
    Ref<Harvest::CropRepository> Crops;
  };
  explicit UpdateHarvestButtonParticlesViewSystem(Needs needs);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> OpenEmitters(CancellationToken token);
  void UpdateView() override;

  Needs _use;
  std::vector<Ref<Harvest::HarvestButtonParticlesView>> _emitters;
};

/// The turbo icon arrives after a harvest with a video's turbo time.
class TurboHarvestVideoAdRewardViewSystem : public ReactiveMapSystem {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Harvest::HarvestAreaViewModel> Area;
    Ref<Harvest::PlayerRepository> Player;
    Ref<Harvest::ITurboHarvestTimer> Turbo;
  };
  explicit TurboHarvestVideoAdRewardViewSystem(Needs needs);

 private:
  void Execute(MapEntities) override;
  Task<> ProcessTurboHarvestReward(std::int64_t duration);
  Needs _use;
};

class DoubleHarvestVideoAdRewardViewSystem : public ReactiveMapSystem, public Common::OpensViews {
 public:
  DoubleHarvestVideoAdRewardViewSystem(Ref<MapContext> map, Ref<Views::MapCanvas> canvas);

 private:
  void Execute(MapEntities) override;
  Task<> PlayEffect(float duration);
  Ref<MapContext> _map;
  Ref<Views::MapCanvas> _canvas;
};

}  // namespace Features::Map
