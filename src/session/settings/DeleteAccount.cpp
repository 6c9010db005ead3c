/*
 * Leads the player from the settings' delete button to a confirmation and on to a request to the
 * support. The button's controller raises a change of state, which the settings window takes as
 * its own completion, and the popup opens under the parent node that the event carries. Keeping
 * goes back one step, while deleting goes back to the core state. Both choices are tracked before
 * anything else happens.
 */
#include "session/settings/DeleteAccount.h"

#include "framework/states/ICoreState.h"
#include "presentation/flows/CommonRequests.h"

namespace Features::Settings {

void DeleteAccountConfirmationPopupView::Describe(Fields<DeleteAccountConfirmationPopupView>& f) {
  f.Base<UIWindow>();
  f("_keepButton", &DeleteAccountConfirmationPopupView::KeepButton);
  f("_requestDeletionButton", &DeleteAccountConfirmationPopupView::RequestDeletionButton);
}

Task<> DeleteAccountConfirmationPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("DeleteUserConfirmationPopup", Payload(), token);
}

// The buttons answer only once the question stands, so that a double tap on the settings can't reach them.
Task<> DeleteAccountConfirmationPopupState::OnShow(CancellationToken token) {
  co_await WindowState::OnShow(std::move(token));
  _analytics->TrackImpression("are_you_sure_screen");
  OnTap(View().KeepButton->Clicked, &DeleteAccountConfirmationPopupState::OnKeepClick);
  OnTap(View().RequestDeletionButton->Clicked, &DeleteAccountConfirmationPopupState::OnDeleteClick);
}

// OnClose calls this too, so the back key is also tracked as a click on the keep button.
Task<> DeleteAccountConfirmationPopupState::OnKeepClick() {
  Logger().Debug("OnKeepClick");
  _analytics->TrackClick("are_you_sure_keep_button_click");
  return CompleteWhenHidden(GoBack());
}

Task<> DeleteAccountConfirmationPopupState::OnDeleteClick() {
  Logger().Debug("OnDeleteClick");
  _analytics->TrackClick("are_you_sure_delete_button_click");
  // The popup has left the screen before the support is asked, and the state completes only after
  // that call.
  co_await View().Hide();
  _support->RequestToServiceNow(Compliance::ContactSupportOrigin::DeleteAccount);
  Complete(GoBackTo<Common::ICoreState>());
}

Task<> DeleteAccountButtonViewController::OnInitialize(DeleteAccountButtonViewControllerPayload payload,
                                                       CancellationToken) {
  payload.ButtonView->SetVisible(IsFeatureEnabled());
  // A hidden button gets no impression and no click handler, so the analytics count only players
  // who could see it.
  if (!IsFeatureEnabled()) return {};
  _analytics->TrackImpression("settings_menu_button");
  Subscriptions().Attach(payload.ButtonView->Subscribe([this, parent = payload.ParentTransform] {
    // Holds the controller until the handler ends, since the event raised below makes the settings
    // window that runs it complete.
    auto keep = Self(this);
    _analytics->TrackClick("settings_menu_button_click");
    BubbleEvent(Common::ChangeStateEvent(StateMachineTools::GoTo(_confirmation).WithPayload(parent)));
  }));
  return {};
}

}  // namespace Features::Settings
