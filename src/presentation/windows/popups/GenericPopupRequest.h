#pragma once
#include "base/SharedTask.h"
#include "common/data/GenericPopupColors.h"
#include "common/localization/Localization.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/StackedControllerInfo.h"

namespace Common {

/// Where a button leads. An instruction without a value goes back.
struct PopupButtonConfiguration {
  static constexpr int DefaultWidth = 385;  // canvas units, like all sizes here

  LocalizationConstantData TextKey;
  GenericPopupButtonColors Color = GenericPopupButtonColors::Green;
  GenericPopupButtonTextColors ButtonTextColor = GenericPopupButtonTextColors::Default;
  StackInstruction ControllerInfo = {};
  int Width = DefaultWidth;

  /// The usual last word. The gold one closes what has been read.
  static PopupButtonConfiguration Ok(StackInstruction onClick = {});
  static PopupButtonConfiguration GoldOk(StackInstruction onClick = {});
};

/// What closes a popup beside its buttons.
enum class PopupClosing { ButtonsOnly, Backdrop, CloseButton, CloseButtonAndBackdrop };

/// A popup with a title, a text and up to three buttons. It is the payload of the popup states and the argument of
/// GenericPopupController. As an event it can rise in the tree: a state above goes to the popup with it.
///
///   Complete(GoTo(_quitPopup).WithPayload(QuitGameGenericPopupRequest::GetQuitGamePopupRequest(canvas, quit)));
class GenericPopupRequest : public AnonymousControllerEvent {
 public:
  using Parent = Engine::Link<Engine::Node>;
  using PopupText = SharedTask<std::string>;  ///< usually GetTranslation(...); the popup waits for it

  static constexpr int DefaultPopupWidth = 980, ButtonsDefaultSpacing = 70, FacebookMenuPopupWidth = 1450,
                       BombEndPopupWidth = 1400, StreakPopupWidth = 1300, ApplePopupWidth = 1200,
                       PaymentsErrorPopupWidth = 1450, NoInternetPopupWidth = 1450;

  GenericPopupRequest(Parent parentTransform, PopupText title, PopupText text,
                      std::vector<PopupButtonConfiguration> buttons, PopupClosing closing,
                      int textContainerWidth = DefaultPopupWidth, int buttonsSpacing = ButtonsDefaultSpacing,
                      StackInstruction onClose = {});

  Parent ParentTransform;
  PopupText Title, Text;
  bool HasToShowCloseButton, HasToCloseOnBkgClick;
  int TextContainerWidth;  ///< the window is sized around the text
  std::vector<PopupButtonConfiguration> ButtonConfigurations;
  StackInstruction CloseButtonConfiguration;  ///< where the close button and the backdrop lead
  int ButtonsSpacing;
  std::string Picture;  ///< the key of a template that is shown above the text; empty: none

  // ---- the usual ones
  static GenericPopupRequest GetStreakPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest GetSyncStartedPopupRequest(Parent parent, PopupText title, PopupText text,
                                                        StackInstruction onClickGotIt);
  static GenericPopupRequest GetBombEndPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest GetFacebookMenuPopupRequest(Parent parent, PopupText title, PopupText text,
                                                         StackInstruction onClickLogOut);
  static GenericPopupRequest GetFacebookLoggedInPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest GetFacebookLoggedOutPopupRequest(Parent parent, PopupText title, PopupText text,
                                                              StackInstruction onClickOk);
  static GenericPopupRequest AppleConnectedPopupRequest(Parent parent, PopupText title, PopupText text,
                                                        StackInstruction onClickLogOut);
  static GenericPopupRequest AppleLoggedInPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest AppleLoggedOutPopupRequest(Parent parent, PopupText title, PopupText text,
                                                        StackInstruction onClickOk);
  static GenericPopupRequest AppleAlreadyConnectedPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest AppleNoInternetPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest GetAreYouSureDownloadPopup(Parent parent, PopupText title, PopupText text,
                                                        StackInstruction onClickNo, StackInstruction onClickYes,
                                                        StackInstruction onClickClose);
  static GenericPopupRequest NoInternetPopupRequest(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest PaymentsPurchaseCancelled(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest PaymentsPurchaseFailedButNotCharged(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest PaymentsPurchaseFailedContactSupport(Parent parent, PopupText title, PopupText text);
  static GenericPopupRequest PaymentsPurchaseFailedRecoveryWillProceed(Parent parent, PopupText title, PopupText text);
};

// ---- those with a popup state of their own

class CodeBreakerEndGenericPopupRequest : public GenericPopupRequest {
 public:
  using GenericPopupRequest::GenericPopupRequest;
  static constexpr int CodeBreakerEndPopupWidth = 1600;
  static CodeBreakerEndGenericPopupRequest GetCodeBreakerEndPopupRequest(Parent parent, PopupText title, PopupText text,
                                                                         StackInstruction onClickEndGame);
};

class FacebookReconnectGenericPopupRequest : public GenericPopupRequest {
 public:
  FacebookReconnectGenericPopupRequest(Parent parent, PopupText title, PopupText text, StackInstruction onClickCancel,
                                       StackInstruction onClickOk, StackInstruction onClickClose);
};

class ForceUpdateGenericPopupRequest : public GenericPopupRequest {
 public:
  static constexpr int TEXT_CONTAINER_WIDTH = 1300;
  ForceUpdateGenericPopupRequest(Parent parent, PopupText title, PopupText text);
};

class MasterLeaguesInfoPopupRequest : public GenericPopupRequest {
 public:
  static constexpr int InfoPopupWidth = 1400;
  MasterLeaguesInfoPopupRequest(Parent parent, PopupText title, PopupText text);
  static MasterLeaguesInfoPopupRequest GetMastersLeagueBadgeInfoPopupRequest(Parent parent, PopupText title,
                                                                             PopupText text) {
    return {parent, std::move(title), std::move(text)};
  }
};

class PowerUpGenericPopupRequest : public GenericPopupRequest {
 public:
  using GenericPopupRequest::GenericPopupRequest;
  static constexpr int PowerUpUnavailablePopupWidth = 1450;
  static PowerUpGenericPopupRequest GetPowerUpUnavailablePopupRequest(Parent parent, PopupText title, PopupText text);
};

class QuitGameGenericPopupRequest : public GenericPopupRequest {
 public:
  using GenericPopupRequest::GenericPopupRequest;
  static QuitGameGenericPopupRequest GetQuitGamePopupRequest(Parent parent, StackInstruction onClickQuit);
};

/// Calls an action for each button, too; any of them may be missing.
class TutorialGenericPopupRequest : public GenericPopupRequest {
 public:
  using GenericPopupRequest::GenericPopupRequest;
  std::function<void()> FirstButtonAction, SecondButtonAction, ThirdButtonAction, CloseButtonAction;
  static TutorialGenericPopupRequest BaseRequest(Parent parent, PopupText title, PopupText text, int popupWidth,
                                                 StackInstruction onClickOk, std::function<void()> firstButtonAction,
                                                 std::function<void()> closeButtonAction);
};

}  // namespace Common
