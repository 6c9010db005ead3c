/*
 * Connects the links in the popup's texts to the view's click members, and fills in the account
 * texts of the updated popup. A tapped link arrives as an id, which HandleLinkClick compares with
 * three known ones.
 */
#include "session/login/privacy/PrivacyPolicyPopupView.h"

#include "base/Log.h"
#include "presentation/localization/Terms.h"

namespace Features::Privacy {

void PrivacyPolicyPopupView::Describe(Fields<PrivacyPolicyPopupView>& f) {
  f("_acceptButton", &PrivacyPolicyPopupView::_acceptButton);
  f("_linkHandlers", &PrivacyPolicyPopupView::_linkHandlers);
}

void PrivacyPolicyPopupView::OnCreated() {
  UIWindow::OnCreated();
  for (auto& handler : _linkHandlers) {
    // The callback captures this view, so it mustn't be called after the view is gone. It reports
    // Handled for unknown ids as well, which are only logged.
    handler->OnLinkClick = [this](const std::string& linkId) {
      HandleLinkClick(linkId);
      return Common::GLXLinkClickHandler::Result::Handled;
    };
  }
}

void PrivacyPolicyPopupView::HandleLinkClick(const std::string& linkId) const {
  if (linkId == "privacy_notice") return OnPrivacyNoticeClick();
  if (linkId == "terms_of_service") return OnTermsOfServiceClick();
  if (linkId == "contact_support") return OnContactSupportClick();
  GetLogger<PrivacyPolicyPopupView>()->Warning("Unhandled link id " + linkId);
}

void PrivacyPolicyUpdatedPopupView::Describe(Fields<PrivacyPolicyUpdatedPopupView>& f) {
  // Without the base's fields, the accept button and the link handlers would be missing from this
  // popup's description.
  f.Base<PrivacyPolicyPopupView>();
  f("_userAccountText", &PrivacyPolicyUpdatedPopupView::_userAccountText);
  f("_verificationCodeText", &PrivacyPolicyUpdatedPopupView::_verificationCodeText);
}

// The arguments are taken by value because the coroutine can outlive the caller's strings. Both
// translations are awaited before either text is set, so a failure leaves both texts unchanged.
Task<> PrivacyPolicyUpdatedPopupView::SetUserInfo(std::string userAccountNumber, std::string userVerificationCode) {
  namespace Terms = Common::Localization::SettingsPopup;
  auto account = co_await Common::GetTranslation(Terms::UserAccount, {userAccountNumber});
  auto code = co_await Common::GetTranslation(Terms::VerificationCode, {userVerificationCode});
  _userAccountText->Set(account);
  _verificationCodeText->Set(code);
}

}  // namespace Features::Privacy
