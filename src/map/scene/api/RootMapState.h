#pragma once
#include "framework/states/State.h"
#include "map/scene/api/RootMapStatePayload.h"

namespace Common {

/// The door to the map.
class RootMapState : public RootState<Ref<RootMapStatePayload>> {};

}  // namespace Common
