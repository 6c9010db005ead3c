#pragma once
#include "engine/scene/Node.h"
#include "map/data/MapViewData.h"

namespace Features::Map::Views {
namespace Crops {
class CropsView;
}
class LandLayerView;

/// An unseen node in a map's object that says where something stands.
class BaseOnTheMapHolder : public Engine::Component {
 public:
  static void Describe(Fields<BaseOnTheMapHolder>& f) { f("_index", &BaseOnTheMapHolder::Index); }
  std::int32_t Index = 0;
};
/// The index counts the map's levels from 1. The stone with 0 stands behind them, for the levels to come.
struct LevelStoneOnTheMapHolder : BaseOnTheMapHolder {
  static void Describe(Fields<LevelStoneOnTheMapHolder>& f) { f.Base<BaseOnTheMapHolder>(); }
};
struct LuckyWheelOnTheMapHolder : BaseOnTheMapHolder {
  static void Describe(Fields<LuckyWheelOnTheMapHolder>& f) { f.Base<BaseOnTheMapHolder>(); }
};
struct ZavOnTheMapHolder : BaseOnTheMapHolder {
  static void Describe(Fields<ZavOnTheMapHolder>& f) { f.Base<BaseOnTheMapHolder>(); }
};
struct PiggyOnTheMapHolder : BaseOnTheMapHolder {
  static void Describe(Fields<PiggyOnTheMapHolder>& f) { f.Base<BaseOnTheMapHolder>(); }
};

/// The land of a map, whose length is counted in backgrounds.
class BackgroundOnTheMapHolder : public Engine::Component {
 public:
  static constexpr float BackgroundHeight = 1536, DefaultBackgroundWidth = 2048;
  static void Describe(Fields<BackgroundOnTheMapHolder>& f);

  float GetNumberOfBackgrounds() const { return _numberOfBackgrounds; }
  /// Only this part of the world is drawn.
  void SetSight(const Engine::Rect& sight);

 protected:
  void OnCreated() override;

 private:
  float _numberOfBackgrounds = 0;
  std::vector<Engine::Link<LandLayerView>> _layers;
};

/// Stands at the top of a map's object, the template "MapPrefab_1".
class MapViewHolder : public Engine::Component {
 public:
  static void Describe(Fields<MapViewHolder>&) {}

  // They stand in the order of the tree.
  std::vector<Engine::Link<Crops::CropsView>> CropsViews;
  std::vector<Engine::Link<BaseOnTheMapHolder>> LevelStoneOnTheMapHolders, ZavOnTheMapHolders, PiggyOnTheMapHolders;
  Engine::Link<BackgroundOnTheMapHolder> BackgroundHolder;

  /// The asset's levels at the places of their stones, with the wheels and the animals' spots. Fails with
  /// ArgumentOutOfRange for a stone whose level the asset lacks.
  Data::MapViewData GetMapDataFromPrefab(const Data::MapViewData& loadedData) const;
  /// Where the fruit of a harvest flies to.
  void SetParticleTarget(Engine::Link<Engine::Node> target);

 protected:
  void OnCreated() override;

 private:
  std::vector<Engine::Link<BaseOnTheMapHolder>> _wheelsHolder;
};

}  // namespace Features::Map::Views
