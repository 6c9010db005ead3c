/*
 * Opens the popup for a barred player, fills in the verification code and wires the buttons, while
 * the concrete states decide which analytics events go out. The shared base calls SendShown on
 * opening and SendSupportClicked on a tap for support. Each concrete state answers with its own
 * event and its own way of sending: unauthorized for a ban, authorized for self-exclusion,
 * asynchronous for the age gate.
 */
#include "session/compliance/gates/BarredStates.h"

#include "common/analytics/EventFields.h"
#include "common/localization/Localization.h"
#include "presentation/localization/Terms.h"

namespace Features::Compliance {

void BarredPopupView::Describe(Fields<BarredPopupView>& f) {
  f.Base<UIWindow>();
  f("_contactSupportButton", &BarredPopupView::ContactSupportButton);
  f("_termsOfServiceButton", &BarredPopupView::TermsOfServiceButton);
  f("_verificationCodeText", &BarredPopupView::VerificationCodeText);
}

// The shown event goes out before the window is asked for, so it is sent even if opening then
// fails or is cancelled. View() is used only once OpenWindow has finished.
Task<> BarredPopupState::OnOpen(CancellationToken token) {
  SendShown();
  co_await OpenWindow(_templateKey, _use.Canvas->OwnerLink(), token);
  if (auto label = View().VerificationCodeText) {
    auto text = co_await Common::GetTranslation(Common::Localization::SettingsPopup::VerificationCode,
                                                {_use.Player->Get()->VerificationCode});
    label->Set(std::move(text));
  }
  // Used without a null check, unlike the other two links, so a template has to supply this
  // button.
  OnTap(View().ContactSupportButton->Clicked, &BarredPopupState::ContactSupport);
  if (auto terms = View().TermsOfServiceButton) OnTap(terms->Clicked, [this] { _use.Documents->OpenTermsOfService(); });
}

Task<> BarredPopupState::ContactSupport() {
  SendSupportClicked();
  // The support flow gets this state's token, so a cancellation of the popup reaches it too.
  return Children().RunToDispose(_use.ContactSupport, _origin, {.Token = GetCancellationToken()});
}

void BanPopupState::Send(const char* eventName) const {
  _use.Stream->SendUnauthorized(
      _use.Events->Create(eventName).With("last_incident_id", _use.Unsynced->Get()->LastIncidentId));
}

void SelfExclusionPopupState::SendShown() const {
  _use.Stream->SendAuthorized(
      _use.Events->CreateImpression("self_exclusion", "you_cant_play_with_us").With("source_page", "login"));
}

void SelfExclusionPopupState::SendSupportClicked() const {
  _use.Stream->SendAuthorized(_use.Events->CreateImpressionClick("self_exclusion", "you_cant_play_with_us")
                                  .With("source_page", "login")
                                  .With("in_app_action_name", "support")
                                  .With(Common::CommonEventFields::Cta, "support"));
}

void TooYoungPopupState::SendShown() const {
  _use.Stream->SendAsync(_use.Events->CreateImpression("age_gate", "cant_play_popup"));
}

void TooYoungPopupState::SendSupportClicked() const {
  _use.Stream->SendAsync(_use.Events->CreateImpressionClick("age_gate", "support_button"));
}

}  // namespace Features::Compliance
