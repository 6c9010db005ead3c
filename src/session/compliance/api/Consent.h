#pragma once

#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"

// The player's agreement to personalised video adverts.
namespace Features::Compliance {

struct ConsentPopupRequest {
  Engine::Link<Engine::Node> ParentTransform;
};

/// The counters are spins of the lucky wheel.
class IConsentService {
 public:
  virtual ~IConsentService() = default;
  virtual bool IsConsentEnable(int commonWheelCounter) const = 0;
  virtual bool IsLevelCorrectForConsent() const = 0;
  virtual bool IsConsentFeatureEnabled() const = 0;
};

/// A door: shows the consent popup until the player has agreed.
class ConsentController : public Controller<ConsentPopupRequest> {};

/// A door, for the end of a spin: shows the consent or the preparation popup where one is due, and says whether it did.
class ConsentPreparationLogicController : public ControllerWithResult<ConsentPopupRequest, bool> {};

}  // namespace Features::Compliance
