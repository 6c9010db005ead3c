/*
 * A map decorator that turns a reward waiting in the bonus service into a popup. The service says
 * whether there is a reward and how much, the factory makes the state, and the overlay canvas
 * gives the popup its place.
 */
#pragma once
#include "base/Container.h"
#include "framework/states/BaseStateMachineDecorator.h"
#include "presentation/flows/Loader.h"
#include "session/account/api/Account.h"

namespace Common {

/// Shows the credits for the first Facebook login.
class FacebookFirstLoginStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  FacebookFirstLoginStateMachineDecorator(Factory<AddCreditsPopupState> popup,
                                          Ref<IFacebookFirstLoginBonusController> bonus, Ref<IOverlayCanvas> overlay)
      : _addCreditsPopup(std::move(popup)), _bonus(std::move(bonus)), _overlayCanvas(std::move(overlay)) {}
  // The next chance for a reward that came while a switch was pending and couldn't be shown then.
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

 private:
  void TryShowAddCreditsPopup();

  Factory<AddCreditsPopupState> _addCreditsPopup;
  Ref<IFacebookFirstLoginBonusController> _bonus;
  Ref<IOverlayCanvas> _overlayCanvas;
};

}  // namespace Common
