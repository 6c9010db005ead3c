/*
 * Declares the popup for a failed login and the state in front of it, which share the device's
 * record. The state in front only reads the failure there, while the popup blocks the login and
 * finally clears the flags. The view hands out the events of its buttons, and the popup's state
 * decides what a tap does.
 */
#pragma once
#include "base/Container.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/ui/Button.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "session/account/api/Account.h"
#include "session/compliance/api/Support.h"

namespace Features::LoginFailed {

// Both accessors go through the links, so they may be called only once the links are set.
class LoginFailedPopupView : public Common::UIWindow {
 public:
  Event<>& SupportClicked() { return _supportButton->Clicked; }
  Event<>& ContinueClicked() { return _continueButton->Clicked; }

  // The strings are separate from the members' names: renaming a member in C++ doesn't change
  // them.
  static void Describe(Fields<LoginFailedPopupView>& f) {
    f("_supportButton", &LoginFailedPopupView::_supportButton);
    f("_continueButton", &LoginFailedPopupView::_continueButton);
  }

 private:
  Engine::Link<Engine::Button> _supportButton, _continueButton;
};

/// No login is made while it is shown. Afterwards the screen's machine goes back to its idle state.
class LoginFailedPopupState : public Common::WindowState<LoginFailedPopupView>,
                              public Common::ILoginFailedPopupState,
                              public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    // A factory, as the player can tap the support button again after declining, and each tap runs
    // an alert.
    Factory<Common::NativePopupController> Alert;
    Ref<Compliance::IServiceNowRequestService> Support;
  };
  explicit LoginFailedPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  // Runs for the continue button and also at the end of AskForSupport, so the flags are cleared in
  // one place.
  Task<> OnClose() override;
  // Closes the popup only if the player agreed and the request went through.
  Task<> AskForSupport();

  Needs _use;
};

/// Leads to the popup while a failure waits to be shown, also one of a former run.
class LoginFailedStateImplementation : public Common::LoginFailedState {
 public:
  LoginFailedStateImplementation(Ref<Common::IRepository<Common::UnsyncedData>> device,
                                 Factory<LoginFailedPopupState> popup)
      : _device(std::move(device)), _popup(std::move(popup)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;

  Ref<Common::IRepository<Common::UnsyncedData>> _device;
  Factory<LoginFailedPopupState> _popup;
};

}  // namespace Features::LoginFailed
