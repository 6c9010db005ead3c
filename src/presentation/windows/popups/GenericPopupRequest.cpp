#include "presentation/windows/popups/GenericPopupRequest.h"

#include "engine/scene/Node.h"
#include "presentation/localization/Terms.h"

namespace Common {
namespace Terms = Localization::CommonTerms;
using enum GenericPopupButtonColors;
using enum PopupClosing;
using Request = GenericPopupRequest;
using Button = PopupButtonConfiguration;
using Buttons = std::vector<Button>;

static constexpr int kOneButton = 10;  // spacing, where there is nothing to space

Button Button::Ok(StackInstruction onClick) {
  return {Terms::Common_Uppercase_Ok, Green, GenericPopupButtonTextColors::Default, std::move(onClick)};
}
Button Button::GoldOk(StackInstruction onClick) {
  return {Terms::Common_Uppercase_Ok, Green, GenericPopupButtonTextColors::Gold, std::move(onClick)};
}
static Button Plain(LocalizationConstantData text, GenericPopupButtonColors color, StackInstruction onClick = {}) {
  return {std::move(text), color, GenericPopupButtonTextColors::Default, std::move(onClick)};
}

Request::GenericPopupRequest(Parent parentTransform, PopupText title, PopupText text, Buttons buttons,
                             PopupClosing closing, int textContainerWidth, int buttonsSpacing, StackInstruction onClose)
    : ParentTransform(parentTransform),
      Title(std::move(title)),
      Text(std::move(text)),
      HasToShowCloseButton(closing == CloseButton || closing == CloseButtonAndBackdrop),
      HasToCloseOnBkgClick(closing == Backdrop || closing == CloseButtonAndBackdrop),
      TextContainerWidth(textContainerWidth),
      ButtonConfigurations(std::move(buttons)),
      CloseButtonConfiguration(std::move(onClose)),
      ButtonsSpacing(buttonsSpacing) {}

Request Request::GetStreakPopupRequest(Parent parent, PopupText title, PopupText text) {
  return {parent, title, text, {Button::GoldOk()}, Backdrop, StreakPopupWidth, kOneButton};
}
Request Request::GetSyncStartedPopupRequest(Parent parent, PopupText title, PopupText text,
                                            StackInstruction onClickGotIt) {
  Buttons buttons{Plain(Terms::Common_LoadingProgressPopup_GotIt, Green, std::move(onClickGotIt))};
  return {parent, title, text, buttons, ButtonsOnly, 1450, kOneButton};
}
Request Request::GetBombEndPopupRequest(Parent parent, PopupText title, PopupText text) {
  Buttons buttons{Plain(Localization::Playfield::BombPopup_EndGame, Green)};
  Request request(parent, title, text, buttons, ButtonsOnly, BombEndPopupWidth, kOneButton);
  request.Picture = "BombPicture";
  return request;
}
Request Request::GetFacebookMenuPopupRequest(Parent parent, PopupText title, PopupText text,
                                             StackInstruction onClickLogOut) {
  Buttons buttons{Plain(Localization::SettingsPopup::FacebookConnect_LogOutButton, Red, std::move(onClickLogOut))};
  return {parent, title, text, buttons, CloseButtonAndBackdrop, FacebookMenuPopupWidth};
}
Request Request::GetFacebookLoggedInPopupRequest(Parent parent, PopupText title, PopupText text) {
  return {parent, title, text, {Button::GoldOk()}, Backdrop};
}
Request Request::GetFacebookLoggedOutPopupRequest(Parent parent, PopupText title, PopupText text,
                                                  StackInstruction onClickOk) {
  return {parent, title, text, {Button::GoldOk(std::move(onClickOk))}, Backdrop};
}
Request Request::AppleConnectedPopupRequest(Parent parent, PopupText title, PopupText text,
                                            StackInstruction onClickLogOut) {
  Buttons buttons{Plain(Localization::SettingsPopup::AppleConnect_LogOutBtn, Red, std::move(onClickLogOut))};
  return {parent, title, text, buttons, CloseButtonAndBackdrop, ApplePopupWidth};
}
Request Request::AppleLoggedInPopupRequest(Parent parent, PopupText title, PopupText text) {
  return AppleLoggedOutPopupRequest(parent, title, text, {});
}
Request Request::AppleLoggedOutPopupRequest(Parent parent, PopupText title, PopupText text,
                                            StackInstruction onClickOk) {
  Buttons buttons{Button::GoldOk(std::move(onClickOk))};
  return {parent, title, text, buttons, CloseButtonAndBackdrop, ApplePopupWidth, kOneButton};
}
Request Request::AppleAlreadyConnectedPopupRequest(Parent parent, PopupText title, PopupText text) {
  return AppleLoggedInPopupRequest(parent, title, text);
}
Request Request::AppleNoInternetPopupRequest(Parent parent, PopupText title, PopupText text) {
  return AppleLoggedInPopupRequest(parent, title, text);
}
Request Request::GetAreYouSureDownloadPopup(Parent parent, PopupText title, PopupText text, StackInstruction onClickNo,
                                            StackInstruction onClickYes, StackInstruction onClickClose) {
  Buttons buttons{Plain(Terms::Common_No, Red, std::move(onClickNo)),
                  Plain(Terms::Common_Yes, Green, std::move(onClickYes))};
  return {parent, title, text, buttons, CloseButtonAndBackdrop, DefaultPopupWidth, ButtonsDefaultSpacing, onClickClose};
}
Request Request::NoInternetPopupRequest(Parent parent, PopupText title, PopupText text) {
  return {parent, title, text, {Button::GoldOk()}, Backdrop, NoInternetPopupWidth, kOneButton};
}
Request Request::PaymentsPurchaseCancelled(Parent parent, PopupText title, PopupText text) {
  return {parent, title, text, {Button::GoldOk()}, CloseButtonAndBackdrop, PaymentsErrorPopupWidth, kOneButton};
}
Request Request::PaymentsPurchaseFailedButNotCharged(Parent parent, PopupText title, PopupText text) {
  return PaymentsPurchaseCancelled(parent, title, text);
}
Request Request::PaymentsPurchaseFailedContactSupport(Parent parent, PopupText title, PopupText text) {
  return PaymentsPurchaseCancelled(parent, title, text);
}
Request Request::PaymentsPurchaseFailedRecoveryWillProceed(Parent parent, PopupText title, PopupText text) {
  return PaymentsPurchaseCancelled(parent, title, text);
}

CodeBreakerEndGenericPopupRequest CodeBreakerEndGenericPopupRequest::GetCodeBreakerEndPopupRequest(
    Parent parent, PopupText title, PopupText text, StackInstruction onClickEndGame) {
  Buttons buttons{Plain(Localization::Playfield::CodeBreakerPopup_EndGame, Red, std::move(onClickEndGame))};
  CodeBreakerEndGenericPopupRequest request(parent, title, text, buttons, ButtonsOnly, CodeBreakerEndPopupWidth,
                                            kOneButton);
  request.Picture = "LockPicture";
  return request;
}

FacebookReconnectGenericPopupRequest::FacebookReconnectGenericPopupRequest(Parent parent, PopupText title,
                                                                           PopupText text,
                                                                           StackInstruction onClickCancel,
                                                                           StackInstruction onClickOk,
                                                                           StackInstruction onClickClose)
    : Request(parent, title, text,
              {Plain(Terms::Common_Cancel, Red, std::move(onClickCancel)),
               Plain(Terms::Common_Ok, Green, std::move(onClickOk))},
              CloseButtonAndBackdrop, DefaultPopupWidth, ButtonsDefaultSpacing, std::move(onClickClose)) {}

ForceUpdateGenericPopupRequest::ForceUpdateGenericPopupRequest(Parent parent, PopupText title, PopupText text)
    : Request(parent, title, text, {Button::Ok()}, ButtonsOnly, TEXT_CONTAINER_WIDTH, kOneButton) {}

MasterLeaguesInfoPopupRequest::MasterLeaguesInfoPopupRequest(Parent parent, PopupText title, PopupText text)
    : Request(parent, title, text, {Button::Ok()}, CloseButtonAndBackdrop, InfoPopupWidth) {}

PowerUpGenericPopupRequest PowerUpGenericPopupRequest::GetPowerUpUnavailablePopupRequest(Parent parent, PopupText title,
                                                                                         PopupText text) {
  return {parent, title, text, {Button::GoldOk()}, CloseButtonAndBackdrop, PowerUpUnavailablePopupWidth, kOneButton};
}

QuitGameGenericPopupRequest QuitGameGenericPopupRequest::GetQuitGamePopupRequest(Parent parent,
                                                                                 StackInstruction onClickQuit) {
  Buttons buttons{Plain(Terms::Common_No, Red), Plain(Terms::Common_Yes, Green, std::move(onClickQuit))};
  return {parent, GetTranslation(Terms::ExitGame_Title), GetTranslation(Terms::ExitGame_Description), buttons,
          Backdrop};
}

TutorialGenericPopupRequest TutorialGenericPopupRequest::BaseRequest(Parent parent, PopupText title, PopupText text,
                                                                     int popupWidth, StackInstruction onClickOk,
                                                                     std::function<void()> firstButtonAction,
                                                                     std::function<void()> closeButtonAction) {
  TutorialGenericPopupRequest request(parent, title, text, {Button::GoldOk(std::move(onClickOk))}, Backdrop, popupWidth,
                                      kOneButton);
  request.FirstButtonAction = std::move(firstButtonAction);
  request.CloseButtonAction = std::move(closeButtonAction);
  return request;
}

}  // namespace Common
