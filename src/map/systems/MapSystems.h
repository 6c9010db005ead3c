#pragma once
#include "framework/systems/EcsBusinessFeature.h"
#include "framework/systems/EcsFeatureSetup.h"

namespace Features::Map {

/// Systems that the map has together or not at all.
enum class MapFeature { NoGroup, CropsFeature, HarvestFeature, LuckyWheelFeature };
const Common::Ecs::FeaturePresets::EcsBusinessFeature& GetFeature(MapFeature feature);

struct MapSystems {
  /// All of them, in their order.
  static const std::vector<Common::Ecs::SystemType>& MapSystemTypes();
  static Ref<Common::Ecs::EcsFeatureSetup> MapSystemsSetupByAllEnabled();
  /// The set-ups of one map's world.
  static std::vector<Ref<Common::Ecs::EcsFeatureSetup>> GetSystemSetups(bool isLuckyWheel, bool isHarvest);
};

}  // namespace Features::Map
