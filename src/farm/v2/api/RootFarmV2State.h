#pragma once
#include "framework/controllers/ControllerEvent.h"
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"
#include "presentation/flows/Loader.h"

namespace Features::FarmV2 {

/// The payload of the second farm.
class FarmV2RequestStateEvent : public AnonymousControllerEvent, public Common::IFarmRequest {};

}  // namespace Features::FarmV2

namespace Common {

/// The door to the second farm.
class RootFarmV2State : public RootState<Features::FarmV2::FarmV2RequestStateEvent>,
                        public HoldResourceAttribute<ContextType::Map, DeviceTier::Tier1> {};

}  // namespace Common
