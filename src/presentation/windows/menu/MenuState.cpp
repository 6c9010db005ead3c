/*
 * Opens the menu window, ties its buttons to handlers and leaves by completing the state with the
 * next one to go to.
 */
#include "presentation/windows/menu/MenuState.h"

namespace Common {

Task<> MenuState::OnOpen(CancellationToken token) {
  co_await OpenWindow(MenuPopupName, TargetTransform(), token);
  View().QuitButtonGameObject().SetActive(Payload().NeedQuitButton);
  if (Payload().NeedQuitButton) {
    // The handlers below are tied only after this text has come.
    co_await View().SetQuitButtonText(Payload().QuitButtonTextKey);
    OnTap(View().OnQuit, &MenuState::OpenQuitMenu);
  }
  OnTap(View().OnOpenSettings, &MenuState::OpenSettings);
  OnTap(View().OnOpenShop, &MenuState::OpenShop);
}

bool MenuState::HandleEvent(const ControllerEvent& event) {
  auto* popup = event.As<GenericPopupRequest>();
  if (!popup) return WindowState::HandleEvent(event);
  // A popup request ends the menu in favour of the popup; other events go to WindowState.
  Complete(GoTo(_use.Popup).WithPayload(*popup));
  return true;
}

void MenuState::OpenShop() {
  Complete(GoTo(_use.Store).WithPayload({PurchaseSourceType(), TargetTransform(), {}, ShopBackAfterSuccess()}));
}

void MenuState::OpenSettings() { Complete(GoTo(_use.Settings).WithPayload(RequestSettingsStateEvent())); }

}  // namespace Common
