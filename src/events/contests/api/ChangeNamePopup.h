#pragma once
#include "base/Container.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/InputField.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "session/profile/api/UserProfile.h"

namespace Common::Contests {

/// Where the player types the name that boards show. Each word gets a capital while it is typed.
class ChangeNamePopupView : public ClosableWindow {
 public:
  Event<> OkClicked;

  /// Without a close button only an accepted name ends the popup.
  void SetCloseButtonEnabled(bool isEnabled);
  /// Shakes the empty field.
  void PlayErrorAnimation() { _errorAnimation->Play(); }

  void SelectInputField() { _inputField->Focus(); }
  const std::string& GetEnteredName() const { return _inputField->Content(); }
  void SetText(const std::string& text);
  static void Describe(Fields<ChangeNamePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::ClipPlayer> _errorAnimation;
  Engine::Link<Engine::InputField> _inputField;
  Engine::Link<Engine::Button> _okButton;
  Engine::Link<Engine::Node> _closeButtonHolder;
  Subscription _typed;
};

struct ChangeNamePopupControllerPayload {
  bool IsCloseButtonEnabled = true;
};

/// Goes to the popup, which lies over the state that hears the back key. It closes when it has a close button.
class ChangeNameBackKeyEvent : public AnonymousControllerEvent {};

/// Asks the player for a name and sends it to the profile. Runs until the popup may go; a contest names its template
/// and its place:
///
///   class TournamentChangeNamePopupController : public ChangeNamePopupController {
///     std::string ChangeNamePopupKeyBase() const override { return "TournamentChangeNamePopup"; }
///     Engine::Link<Engine::Node> PopupParent() const override { return _canvas->OwnerLink(); }
class ChangeNamePopupController : public Controller<ChangeNamePopupControllerPayload>, public OpensViews {
 public:
  void InjectBase(Ref<IAssetProvider> assets, Ref<IUserProfileServiceWrapper> profile,
                  Factory<NativePopupController> notices);

 protected:
  virtual std::string ChangeNamePopupKeyBase() const = 0;
  virtual Engine::Link<Engine::Node> PopupParent() const = 0;
  /// What stands in the field at first: the profile's contest name, else its first name.
  virtual std::string PlayerName() const;
  const ZebProfile& Profile() const { return _profile->CurrentProfile(); }

  Task<> OnInitialize(ChangeNamePopupControllerPayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void TryUpdatePlayerName();
  Task<> UpdateUserName();

  Ref<IUserProfileServiceWrapper> _profile;
  Factory<NativePopupController> _notices;
  Ref<ChangeNamePopupView> _view;
  bool _canClose = false, _isSending = false, _isWorkDone = false;
};

}  // namespace Common::Contests
