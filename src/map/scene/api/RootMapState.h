#pragma once
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"
#include "map/scene/api/RootMapStatePayload.h"

namespace Common {

/// The door to the map.
class RootMapState : public RootState<Ref<RootMapStatePayload>>,
                     public KeepResourcesAttribute<ContextType::Map>,
                     public HoldResourceAttribute<ContextType::Playfield, DeviceTier::Tier2> {};

}  // namespace Common
