#pragma once
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"

namespace Common {

/// The door to the card album.
class RootAlbumState : public RootState<>, public HoldResourceAttribute<ContextType::Map, DeviceTier::Tier1> {};

}  // namespace Common
