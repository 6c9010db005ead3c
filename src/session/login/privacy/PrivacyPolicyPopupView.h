/*
 * Views of the privacy popup, which hold no policy logic: the states that open them listen to the
 * events and decide what a click does. The base view offers the link events and the accept button,
 * and the derived one adds the account texts, which its opener has to fill in through SetUserInfo.
 */
#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/graphics/TextComponents.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Privacy {

class PrivacyPolicyPopupView : public Common::UIWindow {
 public:
  Event<> OnPrivacyNoticeClick, OnTermsOfServiceClick, OnContactSupportClick;
  // Hands out the button's own event, so it can be called only once _acceptButton is linked.
  Event<>& OnAcceptClick() { return _acceptButton->Clicked; }

  static void Describe(Fields<PrivacyPolicyPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  void HandleLinkClick(const std::string& linkId) const;

  Engine::Link<Engine::Button> _acceptButton;
  std::vector<Engine::Link<Common::GLXLinkClickHandler>> _linkHandlers;
};

/// Also names the account, for a player who writes to the support.
class PrivacyPolicyUpdatedPopupView : public PrivacyPolicyPopupView {
 public:
  Task<> SetUserInfo(std::string userAccountNumber, std::string userVerificationCode);

  static void Describe(Fields<PrivacyPolicyUpdatedPopupView>& f);

 private:
  Engine::Link<Engine::Text> _userAccountText, _verificationCodeText;
};

}  // namespace Features::Privacy
