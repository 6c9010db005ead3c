#pragma once

#include "framework/controllers/Controller.h"

// The player's age, for which a login may ask.
namespace Features::Compliance {

struct IAgeGateUserInfoProvider {
  virtual ~IAgeGateUserInfoProvider() = default;
  /// Whether a login waits for the player's answer.
  virtual bool IsAgeRequired() const = 0;
};

/// A door: asks for the age above the screen that runs it, and ends with the answer. On its way to the map the player
/// is asked without it.
class AgeQuestionController : public Controller<> {};

}  // namespace Features::Compliance
