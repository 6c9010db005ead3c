/*
 * Builds the list of the map's systems from Systems.inc and leaves out the groups that a map
 * doesn't need. The list is included twice with different meanings of SYSTEM: first to declare the
 * classes, then to fill the table of rows.
 */
#include "map/systems/MapSystems.h"

#define SYSTEM(group, space, Class) \
  namespace space {                 \
  class Class;                      \
  }
#include "map/systems/Systems.inc"

namespace Features::Map {

using Common::Ecs::SystemType;
using Common::Ecs::FeaturePresets::EcsBusinessFeature;
using Common::Ecs::FeaturePresets::EcsBusinessFeatures;

namespace {
struct Row {
  MapFeature Group;
  SystemType System;
};
// The order of Systems.inc becomes the order of MapSystemTypes.
constexpr Row kRows[] = {
#define SYSTEM(group, space, Class) {MapFeature::group, Common::Ecs::GetSystemType<space::Class>()},
#include "map/systems/Systems.inc"
};
}  // namespace

const EcsBusinessFeature& GetFeature(MapFeature feature) {
  static const auto features = [] {
    // One place for each value of MapFeature. A new group needs a larger array, because the loop's
    // index isn't checked.
    std::array<EcsBusinessFeature, 4> made;
    for (auto& row : kRows) made[size_t(row.Group)].SystemTypes.push_back(row.System);
    return made;
  }();
  return features.at(size_t(feature));
}

const std::vector<SystemType>& MapSystems::MapSystemTypes() {
  static const auto types = [] {
    std::vector<SystemType> all;
    for (auto& row : kRows) all.push_back(row.System);
    return all;
  }();
  return types;
}

Ref<Common::Ecs::EcsFeatureSetup> MapSystems::MapSystemsSetupByAllEnabled() {
  return GetSystemSetups(true, true).front();
}

std::vector<Ref<Common::Ecs::EcsFeatureSetup>> MapSystems::GetSystemSetups(bool isLuckyWheel, bool isHarvest) {
  // Holds pointers into GetFeature's static array, which outlives the call. NoGroup and
  // CropsFeature are never left out here.
  EcsBusinessFeatures unused;
  if (!isHarvest) unused.push_back(&GetFeature(MapFeature::HarvestFeature));
  if (!isLuckyWheel) unused.push_back(&GetFeature(MapFeature::LuckyWheelFeature));
  return {std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(DisableFeatures(MapSystemTypes(), unused))};
}

}  // namespace Features::Map
