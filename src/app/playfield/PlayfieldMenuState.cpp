/*
 * Shows the menu window and turns each click into the instruction for the next state. OnInitialize
 * loads the prefab, takes a view from the pool and subscribes to its buttons; RunningForResult
 * shows it and waits until one of the handlers completes the state. The base class knows the
 * shared doors, and PlayfieldMenuState at the end supplies the answers that depend on a level.
 */
#include "app/playfield/PlayfieldMenuState.h"

#include "app/playfield/CorePlayfieldState.h"
#include "app/playfield/QuestionToExitFromPlayfieldState.h"

namespace Common {

Task<> MenuState::OnInitialize(RequestMenuStateEvent request, CancellationToken token) {
  Resources().Attach(_assets);
  _request = request;
  auto popup = co_await _assets->LoadAsync<MenuView>(MenuPopupName, token);
  auto pool = _pool->GetPoolReference(popup, 1);
  Resources().Attach(pool);
  _view = Self(&pool->Get(*request.TargetTransform));
  // Set in both cases, since a pooled view may still carry the setting of its last use.
  _view->QuitButtonGameObject().SetActive(request.NeedQuitButton);
  if (request.NeedQuitButton) {
    co_await _view->SetQuitButtonText(request.QuitButtonTextKey);
    Subscriptions().Attach(_view->OnQuit.Subscribe(this, [this] { OpenQuitMenu(); }));
  }
  Subscriptions().Attach(_view->OnOpenSettings.Subscribe(this, &MenuState::OpenSettings));
  Subscriptions().Attach(_view->OnOpenShop.Subscribe(this, &MenuState::OpenShop));
  Subscriptions().Attach(_view->OnClose.Subscribe(this, &MenuState::CloseMenu));
}

Task<StackInstruction> MenuState::RunningForResult(CancellationToken token) {
  co_await _view->Show();
  co_return co_await State::RunningForResult(token);
}

Task<> MenuState::OnStop(bool isForced) {
  // The view is empty if the state stops before loading has finished.
  if (_view) _view->Hide(isForced).Forget();  // the next state doesn't wait for the motion
  return {};
}

// A popup request that bubbles up ends the menu: the popup state takes its place, with the request
// as payload. Other events go to the base class.
bool MenuState::HandleEvent(const ControllerEvent& event) {
  auto* popup = event.As<GenericPopupRequest>();
  if (!popup) return State::HandleEvent(event);
  Complete(GoTo(_popupState).WithPayload(*popup));
  return true;
}

void MenuState::OpenShop() {
  Complete(GoTo(_storeState).WithPayload({PurchaseSourceType(), TargetTransform(), {}, ShopBackAfterSuccess()}));
}
void MenuState::OpenSettings() { Complete(GoTo(_settingsState).WithPayload(RequestSettingsStateEvent())); }
void MenuState::CloseMenu() {
  Logger().Debug("Returning to previous state");
  GoToPreviousState();
}

}  // namespace Common

namespace Features::Playfield {

Common::PurchaseSourceType PlayfieldMenuState::PurchaseSourceType() const {
  return Common::PurchaseSourceType::SHOP_BUTTON_OF_MENU_IN_PROGRESSION_LEVEL;
}
// Leads into the level after a purchase, not back into this menu.
StackInstruction PlayfieldMenuState::ShopBackAfterSuccess() { return GoTo(_coreState).WithoutPayload(); }
Common::RequestSettingsStateEvent PlayfieldMenuState::RequestSettingsStateEvent() const {
  return {TargetTransform(), false};
}
void PlayfieldMenuState::OpenQuitMenu() {
  Complete(GoTo(_questionState).WithPayload(QuestionToExitPlayfieldEvent::GetDefault()));
}

}  // namespace Features::Playfield
