#pragma once
#include "base/Event.h"
#include "framework/controllers/Controller.h"

// What the game's session needs of other parts of the program.

namespace Common {

enum class PrivacyPolicyState { AnyNotAccepted, UpdateNotAccepted, Accepted };
/// No service starts while the state is AnyNotAccepted.
class IPrivacyPolicyFacade {
 public:
  virtual ~IPrivacyPolicyFacade() = default;
  Event<> OnAccept;  ///< after each acceptance is stored
  virtual Common::PrivacyPolicyState PrivacyPolicyState() const = 0;
};

/// Asks the session for the start of the services, which it does once.
class ServicesInitializationEvent : public AnonymousControllerEvent {};

}  // namespace Common
