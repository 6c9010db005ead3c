#include "map/hub/MapMenuState.h"

#include "engine/app/Lifecycle.h"
#include "map/hub/api/MapMachine.h"

namespace Features::Hub {

Task<StackInstruction> QuitState::RunningForResult(CancellationToken token) {
  Engine::Lifecycle::Current().Quit();
  return State::RunningForResult(std::move(token));
}

StackEntry QuitQuestion::Ask(Engine::Link<Engine::Node> parent) const {
  using StateMachineTools::GoTo;
  return GoTo(_popup).WithPayload(
      Common::QuitGameGenericPopupRequest::GetQuitGamePopupRequest(parent, GoTo(_quit).WithoutPayload()));
}

Common::PurchaseSourceType MapMenuState::PurchaseSourceType() const {
  return Common::PurchaseSourceType::SHOP_BUTTON_OF_MENU_ON_PROGRESSION_MAP;
}

// Back to the hub that stands: above a second one no decorator would show anything.
StackInstruction MapMenuState::ShopBackAfterSuccess() { return GoBackTo<Common::CoreMapState>(); }

}  // namespace Features::Hub
