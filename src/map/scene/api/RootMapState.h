#pragma once
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"
#include "map/scene/api/RootMapStatePayload.h"

namespace Common {

/// The door to the map.
class RootMapState : public RootState<Ref<RootMapStatePayload>>,
                     public KeepResources<ContextType::Map>,
                     public HoldResource<ContextType::Playfield, DeviceTier::Tier2> {};

}  // namespace Common
