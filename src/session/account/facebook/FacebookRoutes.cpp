/*
 * Builds the stack entries that move the Facebook flow between its windows and states. Nothing is
 * awaited here: a state returns the entry, or puts it into another entry's payload as a follow-up.
 */
#include "session/account/facebook/FacebookRoutes.h"

#include "presentation/localization/Terms.h"
#include "session/account/facebook/FacebookLoginStates.h"

namespace Common::Account {

namespace FacebookTerms = Localization::SettingsPopup;

// Hands the translation over as a task, so that an entry can be built before the text is there.
static Task<std::string> FacebookTitle() { return GetTranslation(FacebookTerms::FacebookConnect_FacebookTitle); }

StackEntry FacebookRoutes::Connect(PopupParent parent) const {
  // The flag is read when the entry is built; a confirmed login clears it, so later entries carry
  // false.
  return StateMachineTools::GoTo(_use.Connect)
      .IgnoreInHistory()
      .WithPayload({parent, _use.Device->Get()->IsFirstFacebookConnection});
}

StackEntry FacebookRoutes::Login(FacebookLoginPayload payload) const {
  return StateMachineTools::GoTo(_use.Login).IgnoreInHistory().WithPayload(payload);
}

StackEntry FacebookRoutes::Logout(PopupParent parent) const {
  // The parent travels on through the logout state, which passes it to LoggedOut for the closing
  // popup.
  return StateMachineTools::GoTo(_use.Logout).IgnoreInHistory().WithPayload(parent);
}

StackEntry FacebookRoutes::Reconnect(FacebookConnectPayload connect, FacebookLoginKind kind) const {
  auto parent = connect.TargetTransform;
  // The true makes the login state sign out first. A refused limited login thus comes back as
  // Limited with a fresh SDK login.
  return StateMachineTools::GoTo(_use.Reconnect)
      .IgnoreInHistory()
      .WithPayload({parent, FacebookTitle(), GetTranslation(FacebookTerms::FacebookReconnect_ReconnectText),
                    Logout(parent), Login({connect, kind, true}), Logout(parent)});
}

StackEntry FacebookRoutes::Menu(PopupParent parent) const {
  return StateMachineTools::GoTo(_use.Popup)
      .IgnoreInHistory()
      .WithPayload(GenericPopupRequest::GetFacebookMenuPopupRequest(
          parent, FacebookTitle(), GetTranslation(FacebookTerms::FacebookConnect_InviteSyncText), Logout(parent)));
}

StackEntry FacebookRoutes::LoggedIn(PopupParent parent) const {
  return StateMachineTools::GoTo(_use.Popup)
      .WithPayload(GenericPopupRequest::GetFacebookLoggedInPopupRequest(
          parent, FacebookTitle(), GetTranslation(FacebookTerms::FacebookConnect_LoggedInWindowText)));
}

StackEntry FacebookRoutes::LoggedOut(PopupParent parent) const {
  return StateMachineTools::GoTo(_use.Popup)
      .IgnoreInHistory()
      .WithPayload(GenericPopupRequest::GetFacebookLoggedOutPopupRequest(
          parent, FacebookTitle(), GetTranslation(FacebookTerms::FacebookConnect_LoggedOutWindowText), {}));
}

}  // namespace Common::Account
