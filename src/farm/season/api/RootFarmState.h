#pragma once
#include "framework/controllers/ControllerEvent.h"
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"
#include "presentation/flows/Loader.h"

namespace Features::Map::Data::LevelCost {
struct ProgressLevelCostData;
}

namespace Common {

/// Asks the map for the seasonal farm, and is the farm's payload.
class RequestFarmStateEvent : public AnonymousControllerEvent, public IFarmRequest {
 public:
  using Costs = Features::Map::Data::LevelCost::ProgressLevelCostData;
  explicit RequestFarmStateEvent(Ref<Costs> payload) : Payload(std::move(payload)) {}
  Ref<Costs> Payload;  ///< of the map that is played
};

/// The door to the seasonal farm.
class RootFarmState : public RootState<RequestFarmStateEvent>,
                      public HoldResourceAttribute<ContextType::Map, DeviceTier::Tier1> {};

}  // namespace Common
