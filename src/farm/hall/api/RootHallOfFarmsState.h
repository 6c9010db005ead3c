#pragma once
#include "framework/states/State.h"

namespace Features::Map::Data::LevelCost {
struct ProgressLevelCostData;
}

namespace Common {

/// Where the book was opened, and where it leads back to.
enum class HallOfFarmsTriggerSource { Map, Farm };

struct HallOfFarmsTriggerPayload {
  using Costs = Features::Map::Data::LevelCost::ProgressLevelCostData;
  HallOfFarmsTriggerSource Source = HallOfFarmsTriggerSource::Map;
  Ref<Costs> ProgressLevelCostData;  ///< of the map that is played; the farm asks for it again

  static HallOfFarmsTriggerPayload FromMap(Ref<Costs> costs) {
    return {HallOfFarmsTriggerSource::Map, std::move(costs)};
  }
  static HallOfFarmsTriggerPayload FromFarm(Ref<Costs> costs) {
    return {HallOfFarmsTriggerSource::Farm, std::move(costs)};
  }
};

/// The door to the book of past farms.
class RootHallOfFarmsState : public RootState<HallOfFarmsTriggerPayload> {};

}  // namespace Common
