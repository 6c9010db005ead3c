#pragma once
#include "presentation/windows/popups/PopupStates.h"

// Two messages without a title. Their button and the dark around them go back.

namespace Features::Piggy {

class PiggyNoInternetGenericPopupState : public Common::GenericPopupStateWithBackground {
  using GenericPopupStateWithBackground::GenericPopupStateWithBackground;
};
class PiggyPurchaseInterruptedGenericPopupState : public Common::GenericPopupStateWithBackground {
  using GenericPopupStateWithBackground::GenericPopupStateWithBackground;
};

Common::GenericPopupRequest GetPiggyNoInternetPopupRequest(Engine::Link<Engine::Node> parent);
Common::GenericPopupRequest GetPiggyPurchaseInterruptedRequest(Engine::Link<Engine::Node> parent);

}  // namespace Features::Piggy
