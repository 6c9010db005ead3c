#pragma once
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/ControllerEvent.h"
#include "framework/states/State.h"

namespace Features::LuckyWheel {

enum class LuckyWheelRequestSource { Undefined, Map, BonusesAccount, MasterLeague };

struct RequestLuckyWheelStatePayload {
  Engine::Link<Engine::Node> ParentTransform;
  LuckyWheelRequestSource LuckyWheelSource = LuckyWheelRequestSource::BonusesAccount;
  Engine::vec2 LastOpenedCropPosition{0};  ///< for the source Map: the place of the latest level's stone
};

/// A door: finishes a paid wheel that was interrupted, runs the wheel that is due, and goes back. For the source
/// MasterLeague a wheel is always due.
class LuckyWheelState : public State<RequestLuckyWheelStatePayload> {};

/// Bubbles up from the free wheel when that has paid.
class LuckyWheelRewardCollectedEvent : public AnonymousControllerEvent {};

}  // namespace Features::LuckyWheel
