/*
 * Declares the settings window and the plain game rules popup that it leads to. The window gets
 * its collaborators in one Needs bundle: repositories and services that it calls directly, and
 * factories for the states and controllers that it starts. OnOpen does the whole setup, and the
 * private methods answer taps afterwards, so they can count on a view that is already open.
 */
#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "session/account/api/SignIn.h"
#include "session/device/api/INotificationSwitch.h"
#include "session/login/api/IPrivacyPolicyLinkHandler.h"
#include "session/settings/DeleteAccount.h"
#include "session/settings/ResponsibleGaming.h"
#include "session/settings/SoundSettingsState.h"

namespace Features::Settings {

// Only opens its popup under the requested parent; the rest of its behaviour comes from the base
// classes.
class GameRulesState : public Common::WindowState<Common::GameRulesView, Common::RequestGameRulesStateEvent>,
                       public Common::UseBackgroundAttribute {
 protected:
  Task<> OnOpen(CancellationToken token) override {
    return OpenWindow("GameRulesPopup", Payload().TargetTransform, token);
  }
};

class SettingsStateImplementation : public Common::WindowBehind<Common::SettingsState, Common::SettingsView> {
 public:
  // Public because the installer prewarms the popup by the same name.
  static constexpr auto SettingsPopupName = "SettingsPopup";
  struct Needs {
    // Read here only for the verification code shown beside the user ID.
    Ref<Common::IRepository<Common::ICommonDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Device::INotificationSwitch> Notifications;
    Ref<Common::IPrivacyPolicyLinkHandler> Documents;
    Ref<SelfExclusionLinkHandler> ResponsibleGaming;
    // May be empty, so test it before use. OnOpen then hides the Apple button.
    Optional<Common::IAppleSignInSupport> AppleSupport;
    Factory<SoundSettingsState> SoundSettings;
    Factory<GameRulesState> GameRules;
    Factory<Common::FacebookSignInState> Facebook;
    Factory<Common::AppleSignInState> Apple;
    Factory<Compliance::ContactSupportController> ContactSupport;
    Factory<Common::NativePopupController> Alert;
    Factory<DeleteAccountButtonViewController> DeleteAccountButton;
    Factory<ResponsibleGamingController> ResponsibleGamingButton;
  };
  explicit SettingsStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  // Takes over changes of state that child controllers bubble up.
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  // Needs an open view, so OnOpen calls it after OpenWindow.
  void SubscribeToEvents();
  Task<> ShowContactSupport();
  Task<> OpenResponsibleGamingLink();
  Task<> ChangeNotificationStatus();

  Needs _use;
};

}  // namespace Features::Settings
