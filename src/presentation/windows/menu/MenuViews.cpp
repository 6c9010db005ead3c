/*
 * Fills the menu windows and passes their presses on. Describe names the linked parts, OnCreated,
 * where there is one, ties buttons to events, and the remaining methods set texts, sizes and
 * looks. Translated texts are set in coroutines that await the translation before touching the
 * text node, so the view has to live until they end. The game rules window handles its scroll
 * buttons itself.
 */
#include "presentation/windows/menu/MenuViews.h"

#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/menu/MenuTerms.h"
#include "presentation/windows/popups/GenericPopupView.h"

namespace Common {

// ---- the menu

void MenuView::Describe(Fields<MenuView>& f) {
  f.Base<ClosableWindow>();
  f("_settingsButton", &MenuView::_settingsButton);
  f("_shopButton", &MenuView::_shopButton);
  f("_quitButtonWrapper", &MenuView::_quitButtonWrapper);
  // The names given to In must be ones described here: the text lies in the button, the button in
  // the wrapper.
  f("_quitButton", &MenuView::_quitButton).In("_quitButtonWrapper");
  f("_quitText", &MenuView::_quitText).In("_quitButton");
}

void MenuView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_quitButton, OnQuit);
  Bind(_settingsButton, OnOpenSettings);
  Bind(_shopButton, OnOpenShop);
}

Task<> MenuView::SetQuitButtonText(LocalizationConstantData textKey) {
  auto text = co_await GetTranslation(std::move(textKey));
  _quitText->Set(std::move(text));
}

// ---- the settings

void DeleteAccountButtonView::Describe(Fields<DeleteAccountButtonView>& f) {
  f("_deleteAccountButton", &DeleteAccountButtonView::_deleteAccountButton);
}
bool DeleteAccountButtonView::IsVisible() const { return _deleteAccountButton->Owner().IsActive(); }
void DeleteAccountButtonView::SetVisible(bool isVisible) { _deleteAccountButton->Owner().SetActive(isVisible); }
Subscription DeleteAccountButtonView::Subscribe(std::function<void()> action) {
  return _deleteAccountButton->Clicked.Subscribe(std::move(action));
}

void SettingsView::Describe(Fields<SettingsView>& f) {
  f.Base<ClosableWindow>();
  f("_window", &SettingsView::_window);
  f("_appleRow", &SettingsView::_appleRow);
  f("_userAccountText", &SettingsView::_userAccountText);
  f("_verificationCodeText", &SettingsView::_verificationCodeText);
  f("_syncSwitchableButton", &SettingsView::_syncSwitchableButton);
  f("_notificationsSwitchableButton", &SettingsView::_notificationsSwitchableButton);
  f("_facebookSwitchableButton", &SettingsView::_facebookSwitchableButton);
  f("_appleButton", &SettingsView::_appleButton);
  f("_soundSettingsButton", &SettingsView::_soundSettingsButton);
  f("_gameRulesButton", &SettingsView::_gameRulesButton);
  f("_contactSupportButton", &SettingsView::_contactSupportButton);
  f("_privacyPolicyButton", &SettingsView::_privacyPolicyButton);
  f("_responsibleGamingButton", &SettingsView::_responsibleGamingButton);
  f("_termsOfServiceButton", &SettingsView::_termsOfServiceButton);
  f("_deleteAccountButton", &SettingsView::_deleteAccountButton);
}

void SettingsView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_soundSettingsButton, SoundSettingsClicked);
  Bind(_gameRulesButton, GameRulesClicked);
  Bind(_contactSupportButton, ContactSupportClicked);
  Bind(_privacyPolicyButton, PrivacyPolicyClicked);
  Bind(_responsibleGamingButton, ResponsibleGamingClicked);
  Bind(_termsOfServiceButton, TermsOfServiceClicked);
  // The Apple button is a SwitchableButtonView with its own OnClick, so the press is passed on by
  // hand and the subscription kept in a field.
  _appleClicks = _appleButton->OnClick.Subscribe(this, [this] { AppleButtonClicked(); });
}

void SettingsView::FitToRows() {
  // Either one being seen keeps the row's height.
  if (_appleRow->IsActive() || _deleteAccountButton->IsVisible()) return;
  // Takes the height off the present size: 1000 with a row of 120 becomes 880, and a second call
  // would make it 760.
  _window->SetSize(_window->Size() - Engine::vec2(0, _appleRow->Size().y));
}

// The strings are taken by value because the coroutine outlasts the call: the code is used only
// once the account line is set.
Task<> SettingsView::SetUserInfo(std::string userAccountNumber, std::string userVerificationCode) {
  auto text = co_await GetTranslation(Localization::SettingsPopup::UserAccount, {std::move(userAccountNumber)});
  _userAccountText->Set(std::move(text));
  text = co_await GetTranslation(Localization::SettingsPopup::VerificationCode, {std::move(userVerificationCode)});
  _verificationCodeText->Set(std::move(text));
}

void SoundSettingsView::Describe(Fields<SoundSettingsView>& f) {
  f.Base<ClosableWindow>();
  f("_soundEffectsSwitchableButton", &SoundSettingsView::_soundEffectsSwitchableButton);
  f("_musicSwitchableButton", &SoundSettingsView::_musicSwitchableButton);
}

void SoundSettingsView::SetSoundSettings(bool isSoundEffectsOn, bool isMusicOn) {
  _soundEffectsSwitchableButton->SetView(isSoundEffectsOn);
  _musicSwitchableButton->SetView(isMusicOn);
}

void SyncView::Describe(Fields<SyncView>& f) {
  f.Base<UIWindow>();
  f("_deviceMetaInfoText", &SyncView::_deviceMetaInfoText);
  f("_cloudTitleText", &SyncView::_cloudTitleText);
  f("_cloudMetaInfoText", &SyncView::_cloudMetaInfoText);
  f("_useDeviceButton", &SyncView::_useDeviceButton);
  f("_useCloudButton", &SyncView::_useCloudButton);
  f("_useCloudButtonText", &SyncView::_useCloudButtonText).In("_useCloudButton");
  f("_deviceOutcomeText", &SyncView::_deviceOutcomeText);
  f("_cloudOutcomeText", &SyncView::_cloudOutcomeText);
  f("_deviceButtonLook", &SyncView::_deviceButtonLook).On("_useDeviceButton");
  f("_cloudButtonLook", &SyncView::_cloudButtonLook).On("_useCloudButton");
}

void SyncView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_useDeviceButton, OnUseDevice);
  Bind(_useCloudButton, OnUseCloud);
}

void SyncView::SetMetaInfo(std::string deviceMetaText, std::string cloudMetaText) {
  _deviceMetaInfoText->Set(std::move(deviceMetaText));
  _cloudMetaInfoText->Set(std::move(cloudMetaText));
}

Task<> SyncView::SetRemoteText(bool isApple) {
  using namespace Localization::SyncPopup;
  // The title and the button caption must name the same place, so the one flag picks both.
  auto text = co_await GetTranslation(isApple ? AppleBackup : CloudBackup);
  _cloudTitleText->Set(std::move(text));
  text = co_await GetTranslation(isApple ? AppleBtn : CloudBtn);
  _useCloudButtonText->Set(std::move(text));
}

Task<> SyncView::SetOutcomes(Side device, Side cloud) {
  // Seen from the side that stays. With the device at level 12 and the cloud at 30 with purchases
  // of its own, the device text is OutcomeOverPurchase with 12 and 30; the cloud text is Outcome
  // with 30 and 12 if the device has no such purchases.
  auto outcome = [](const Side& kept, const Side& lost) {
    return GetTranslation(lost.HasOwnPurchases ? MenuTerms::OutcomeOverPurchase : MenuTerms::Outcome,
                          {kept.Level, lost.Level});
  };
  using enum GenericPopupButtonColors;
  // Colours come before the first wait, so they do not depend on the translations. Each side is
  // judged alone: two recommended sides are both green.
  _deviceButtonLook->SetColors(device.IsRecommended ? Green : Blue, GenericPopupButtonTextColors::Default);
  _cloudButtonLook->SetColors(cloud.IsRecommended ? Green : Blue, GenericPopupButtonTextColors::Default);
  auto text = co_await outcome(device, cloud);
  _deviceOutcomeText->Set(std::move(text));
  text = co_await outcome(cloud, device);
  _cloudOutcomeText->Set(std::move(text));
}

void GameRulesView::Describe(Fields<GameRulesView>& f) {
  f.Base<ClosableWindow>();
  f("_contentScrollRect", &GameRulesView::_contentScrollRect);
  f("_gameRulesText", &GameRulesView::_gameRulesText).In("_contentScrollRect");
  f("_scrollUpButton", &GameRulesView::_scrollUpButton);
  f("_scrollDownButton", &GameRulesView::_scrollDownButton);
}

void GameRulesView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_scrollUpButton, [this] { ScrollText(-1); });
  Bind(_scrollDownButton, [this] { ScrollText(1); });
}

// Moves the text by a tween, with room enough 0.9 of the visible height in one second, so a tenth
// of the old lines stays in view: in a window of 500 that is 450. Going down raises the text's y.
void GameRulesView::ScrollText(int direction) {
  constexpr float kStep = 0.9f, kPastEnd = 0.1f;  // shares of the window, and of the text
  auto& list = *_contentScrollRect;
  auto& text = _gameRulesText->Owner();
  float window = list.Viewport().Size().y, position = list.NormalizedPosition().y;
  // What is left in the chosen direction, counted in windows. With a text of 2000, a window of 500
  // and position 1, going down gives 1.1 * 2000 / 500 = 4.4; at position 0 the extra tenth still
  // leaves 0.4.
  float room = ((direction > 0 ? position : 1 - position) + kPastEnd) * text.Size().y / window;
  float step = kStep, seconds = 1;
  if (room < kStep) step = seconds = room / kStep / kStep;
  // A tween still running, or the list's own momentum, would pull against the new move. The target
  // is measured from where the text is now, so quick presses do not add up to whole steps.
  Engine::KillTweens(text);
  list.StopMovement();
  MoveTo(text, Engine::Along::Y, text.Position().y + window * step * float(direction), seconds);
}

}  // namespace Common
