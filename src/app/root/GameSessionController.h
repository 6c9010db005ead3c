#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// All that runs between one loading and the next: the game itself.
class GameSessionController : public Controller<> {};

/// Asks the root to begin anew, with a new session.
class RestartGameRequest : public AnonymousControllerEvent {};

}  // namespace Common
