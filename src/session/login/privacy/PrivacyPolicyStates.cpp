/*
 * Decides at login whether the player has to see the privacy popup, and runs that popup until it
 * is accepted. The check either steps back at once or goes forward with a payload of popup type
 * and policy version. That payload then picks the window and goes along with both reports to the
 * policy facade, on show and on accept.
 */
#include "session/login/privacy/PrivacyPolicyStates.h"

#include "common/player/queries/UserQueries.h"

namespace Features::Privacy {

Task<> CheckPrivacyPolicyState::OnInitialize(CancellationToken) {
  auto state = _policy->PrivacyPolicyState();
  if (state == Common::PrivacyPolicyState::Accepted) {
    GoToPreviousState();
  } else {
    // AnyNotAccepted brings the initial popup; any other state but Accepted, which was dealt with
    // above, brings the updated one.
    auto type = state == Common::PrivacyPolicyState::AnyNotAccepted ? PrivacyPolicyPopupType::Initial
                                                                    : PrivacyPolicyPopupType::Updated;
    Complete(GoTo(_popup).Forward().WithPayload({type, _policy->PrivacyPolicyVersion()}));
  }
  return {};
}

Task<> ShowPrivacyPolicyPopupState::OnOpen(CancellationToken token) {
  bool isUpdated = Payload().Type == PrivacyPolicyPopupType::Updated;
  co_await OpenWindow(isUpdated ? "PrivacyPolicyUpdatedPopup" : "PrivacyPolicyInitialPopup", _use.Canvas->OwnerLink(),
                      token);
  // Only the updated window has account texts. They are filled before OnOpen ends, so the popup
  // isn't shown with blanks.
  if (auto* updated = dynamic_cast<PrivacyPolicyUpdatedPopupView*>(&View())) {
    auto account = co_await Common::GetUserIDFromUnsyncedData(_use.Device->Get());
    co_await updated->SetUserInfo(account, _use.Player->Get()->VerificationCode);
  }
  // Not by OnTap, whose failure would close the popup.
  Listen(View().OnPrivacyNoticeClick, [this] { _use.Links->OpenPrivacyNotice(); });
  Listen(View().OnTermsOfServiceClick, [this] { _use.Links->OpenTermsOfService(); });
  Listen(View().OnContactSupportClick,
         [this] { _use.Support->RequestToServiceNow(Compliance::ContactSupportOrigin::PrivacyPolicy); });
}

Task<> ShowPrivacyPolicyPopupState::OnShow(CancellationToken token) {
  co_await WindowState::OnShow(token);
  // The base call may end after the state was cancelled; without this check the policy would be
  // told of a popup that nobody sees.
  token.ThrowIfCancelled();
  _use.Policy->OnPopupShow(Payload());
  OnTap(View().OnAcceptClick(), &ShowPrivacyPolicyPopupState::Accept);
}

Task<> ShowPrivacyPolicyPopupState::Accept() {
  // Accepting is reported before the way back starts, so the state returned to already finds the
  // policy informed.
  _use.Policy->OnAcceptClick(Payload());
  return CompleteWhenHidden(GoBack());
}

}  // namespace Features::Privacy
