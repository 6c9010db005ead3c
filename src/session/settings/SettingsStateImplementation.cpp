/*
 * Runs the settings window: it opens the popup, fills in the player's details and switches, and
 * then connects each control to its action. Links to other windows complete this state with the
 * next one as the result, while support and alerts run as children and leave it open. The delete
 * button takes a third way, through an event that HandleEvent catches. All the windows reached
 * from here get the same parent node from the payload.
 */
#include "session/settings/SettingsStateImplementation.h"

#include "common/player/queries/UserQueries.h"
#include "session/login/api/UserService.h"

namespace Features::Settings {

Task<> SettingsStateImplementation::OnOpen(CancellationToken token) {
  auto parent = Payload().TargetTransform;
  co_await OpenWindow(SettingsPopupName, parent, token);
  // The rest of the setup waits for the ID, so the taps are connected only once the user's details
  // are shown.
  auto account = co_await Common::GetUserIDFromUnsyncedData(_use.Unsynced->Get());
  co_await View().SetUserInfo(std::move(account), _use.Player->Get()->VerificationCode);

  View().SyncSwitchableButton().SetView(true);
  View().NotificationSwitchableButton().SetView(_use.Notifications->IsNotificationEnabled());
  // Both sign-in switches show the one value from the payload; this window doesn't look up the
  // accounts.
  View().FacebookSwitchableButton().SetView(Payload().IsActiveSignInButtons);
  View().AppleSwitchableButton().SetView(Payload().IsActiveSignInButtons);
  // The support object is optional, so its absence is tested first and hides the button just as an
  // unsupported platform does.
  if (!_use.AppleSupport || !_use.AppleSupport->IsCurrentPlatformSupported()) View().HideAppleButton();
  SubscribeToEvents();

  co_await Children().Run(_use.DeleteAccountButton, {View().DeleteAccountButton(), parent}, {.Token = token});
  co_await Children().Run(_use.ResponsibleGamingButton, View().ResponsibleGamingButton(), {.Token = token});
  // Comes after both child controllers, because they show or hide their buttons and the layout
  // must count the rows that remain.
  View().FitToRows();
}

void SettingsStateImplementation::SubscribeToEvents() {
  auto& view = View();
  auto parent = Payload().TargetTransform;
  // The parent is captured by value, since the local is gone by the time of the tap.
  OnTap(view.SoundSettingsClicked,
        [=, this] { Complete(GoTo(_use.SoundSettings).WithPayload(Common::RequestSoundSettingsStateEvent(parent))); });
  OnTap(view.GameRulesClicked,
        [=, this] { Complete(GoTo(_use.GameRules).WithPayload(Common::RequestGameRulesStateEvent(parent))); });
  // The sign-in is kept out of the history, so a later step back does not land on it.
  OnTap(view.FacebookSwitchableButton().OnClick,
        [=, this] { Complete(GoTo(_use.Facebook).IgnoreInHistory().WithPayload(parent)); });
  OnTap(view.AppleButtonClicked, [=, this] { Complete(GoTo(_use.Apple).IgnoreInHistory().WithPayload(parent)); });
  OnTap(view.PrivacyPolicyClicked, [this] { _use.Documents->OpenPrivacyNotice(); });
  OnTap(view.TermsOfServiceClicked, [this] { _use.Documents->OpenTermsOfService(); });
  OnTap(view.ContactSupportClicked, &SettingsStateImplementation::ShowContactSupport);
  OnTap(view.ResponsibleGamingClicked, &SettingsStateImplementation::OpenResponsibleGamingLink);
  OnTap(view.NotificationSwitchableButton().OnClick, &SettingsStateImplementation::ChangeNotificationStatus);
  // No stored setting stands behind this switch.
  auto& sync = view.SyncSwitchableButton();
  OnTap(sync.OnClick, [&sync] { sync.SetView(!sync.IsOn()); });
}

// The delete button's controller can't complete this window itself, so it bubbles a
// ChangeStateEvent. The state inside becomes this window's result, and true marks the event as
// handled. Other events go to the base class.
bool SettingsStateImplementation::HandleEvent(const ControllerEvent& event) {
  auto* change = event.As<Common::ChangeStateEvent>();
  if (!change) return WindowBehind::HandleEvent(event);
  Complete(change->StackedControllerInfo);
  return true;
}

// Runs as a child under this window's token, so the settings stay open beneath it and closing them
// cancels it.
Task<> SettingsStateImplementation::ShowContactSupport() {
  return Children().RunToDispose(_use.ContactSupport, Compliance::ContactSupportOrigin::Settings,
                                 {.Token = GetCancellationToken()});
}

Task<> SettingsStateImplementation::OpenResponsibleGamingLink() {
  // Tracked before the check, so a tap that ends in the alert counts too.
  _use.ResponsibleGaming->SendSelfExclusionImpressionClick();
  if (_use.ResponsibleGaming->IsResponsibleGamingAvailable()) co_return _use.ResponsibleGaming->OpenResponsibleGaming();
  co_await Children().RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(),
                                   {.Token = GetCancellationToken()});
}

Task<> SettingsStateImplementation::ChangeNotificationStatus() {
  auto& notifications = *_use.Notifications;
  // Asks for the opposite of the present status and waits for the outcome.
  co_await notifications.RequestChangeNotificationStatus(!notifications.IsNotificationEnabled(),
                                                         GetCancellationToken());
  _use.Saves->RequestSave();
  // Reads the status again instead of assuming that the request worked. If notifications were off
  // and the request left them off, the switch still shows off.
  View().NotificationSwitchableButton().SetView(notifications.IsNotificationEnabled());
}

}  // namespace Features::Settings
