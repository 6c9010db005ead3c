#pragma once
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"
#include "framework/controllers/ControllerEvent.h"

namespace Features::RateUs {

enum class RateUsSource { LuckyWheel, Recognition };

struct RateUsRequest {
  RateUsSource Source{};
  Engine::Link<Engine::Node> ParentTransform;
  bool IsRestoreState = false;  ///< the wheel that asks was a paid one, taken up again after an interruption
};

/// A door: asks the player for a rating if that is due, and ends with the conversation.
class RateUsController : public Controller<RateUsRequest> {};

/// The state above a popup's controller dives this when the back key is pressed.
class BackKeyEvent : public AnonymousControllerEvent {};

}  // namespace Features::RateUs
