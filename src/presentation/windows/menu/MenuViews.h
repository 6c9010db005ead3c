/*
 * Declares windows that leave the decisions to an owner, who fills them through the setters and
 * listens to their events. Plain buttons are turned into events, while switchable buttons are
 * handed out by reference for the owner to set and watch. The links behind the getters are
 * dereferenced unchecked, so they must be filled before use. Setters that return a Task finish
 * only when their translations have arrived.
 */
#pragma once
#include "common/localization/Localization.h"
#include "presentation/components/Controls.h"
#include "presentation/windows/ClosableWindow.h"

namespace Engine {
class Text;
}

// The windows of the menu and the settings. They show what their owners give them and say what was pressed.

namespace Common {
class GenericPopupButtonView;

class MenuView : public ClosableWindow {
 public:
  Event<> OnQuit, OnOpenSettings, OnOpenShop;
  // The wrapper, not the button, so that whatever surrounds the button goes with it.
  Engine::Node& QuitButtonGameObject() const { return *_quitButtonWrapper; }
  Task<> SetQuitButtonText(LocalizationConstantData textKey);
  static void Describe(Fields<MenuView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Node> _quitButtonWrapper;
  Engine::Link<Engine::Button> _quitButton, _settingsButton, _shopButton;
  Engine::Link<Engine::Text> _quitText;
};

class DeleteAccountButtonView : public Engine::Component {
 public:
  // Reads the button's node, so there is no separate flag to keep in step.
  bool IsVisible() const;
  void SetVisible(bool isVisible);
  Subscription Subscribe(std::function<void()> action);
  static void Describe(Fields<DeleteAccountButtonView>& f);

 private:
  Engine::Link<Engine::Button> _deleteAccountButton;
};

class SettingsView : public ClosableWindow {
 public:
  Event<> SoundSettingsClicked, GameRulesClicked, ContactSupportClicked, PrivacyPolicyClicked, ResponsibleGamingClicked,
      TermsOfServiceClicked, AppleButtonClicked;
  Task<> SetUserInfo(std::string userAccountNumber, std::string userVerificationCode);
  // Switches off the whole row. FitToRows looks at the row, so call this before it.
  void HideAppleButton() { _appleRow->SetActive(false); }
  /// Once, when it is settled what is hidden: the window closes the gap of an empty last row.
  void FitToRows();

  // Given out besides its event, so an owner can reach the button itself.
  Engine::Button& ResponsibleGamingButton() const { return *_responsibleGamingButton; }
  SwitchableButtonView& SyncSwitchableButton() const { return *_syncSwitchableButton; }
  SwitchableButtonView& NotificationSwitchableButton() const { return *_notificationsSwitchableButton; }
  SwitchableButtonView& FacebookSwitchableButton() const { return *_facebookSwitchableButton; }
  SwitchableButtonView& AppleSwitchableButton() const { return *_appleButton; }
  DeleteAccountButtonView& DeleteAccountButton() const { return *_deleteAccountButton; }
  static void Describe(Fields<SettingsView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Text> _userAccountText, _verificationCodeText;
  Engine::Link<SwitchableButtonView> _syncSwitchableButton, _notificationsSwitchableButton, _facebookSwitchableButton,
      _appleButton;
  Engine::Link<Engine::Button> _soundSettingsButton, _gameRulesButton, _contactSupportButton, _privacyPolicyButton,
      _responsibleGamingButton, _termsOfServiceButton;
  Engine::Link<DeleteAccountButtonView> _deleteAccountButton;
  Engine::Link<Engine::Node> _window, _appleRow;
  // Held by the view, so the forwarding of Apple presses is tied to the view's own life.
  Subscription _appleClicks;
};

class SoundSettingsView : public ClosableWindow {
 public:
  // Sets both buttons at once; their presses are for the owner to follow through the getters
  // below.
  void SetSoundSettings(bool isSoundEffectsOn, bool isMusicOn);
  SwitchableButtonView& SoundEffectsSwitchableButton() const { return *_soundEffectsSwitchableButton; }
  SwitchableButtonView& MusicSwitchableButton() const { return *_musicSwitchableButton; }
  static void Describe(Fields<SoundSettingsView>& f);

 private:
  Engine::Link<SwitchableButtonView> _soundEffectsSwitchableButton, _musicSwitchableButton;
};

/// Asks whether to go on with the device's progress or with what is kept online.
class SyncView : public UIWindow {
 public:
  Event<> OnUseDevice, OnUseCloud;
  // Both texts come ready made; nothing is translated here.
  void SetMetaInfo(std::string deviceMetaText, std::string cloudMetaText);
  Task<> SetRemoteText(bool isApple);
  struct Side {
    // Used twice: the level that stays in one outcome is the lost one in the other.
    int Level = 1;
    bool HasOwnPurchases = false;  ///< that the other side lacks
    bool IsRecommended = false;
  };
  /// Says for each side what stays and what is lost.
  Task<> SetOutcomes(Side device, Side cloud);
  static void Describe(Fields<SyncView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Text> _deviceMetaInfoText, _cloudMetaInfoText, _useCloudButtonText, _cloudTitleText;
  Engine::Link<Engine::Text> _deviceOutcomeText, _cloudOutcomeText;
  Engine::Link<Engine::Button> _useDeviceButton, _useCloudButton;
  // The look of the two choice buttons, kept apart from the Button links that report presses.
  Engine::Link<GenericPopupButtonView> _deviceButtonLook, _cloudButtonLook;
};

class GameRulesView : public ClosableWindow {
 public:
  // For the owner to fill: the view itself only uses the text's node, to scroll it.
  Engine::Text& GameRulesText() const { return *_gameRulesText; }
  Engine::ScrollView& ScrollRect() const { return *_contentScrollRect; }
  Engine::Button& ScrollUpButton() const { return *_scrollUpButton; }
  Engine::Button& ScrollDownButton() const { return *_scrollDownButton; }
  static void Describe(Fields<GameRulesView>& f);

 protected:
  void OnCreated() override;

 private:
  // Pass 1 or -1, as the number also multiplies the distance.
  void ScrollText(int direction);  // 1: down

  Engine::Link<Engine::Text> _gameRulesText;
  Engine::Link<Engine::Button> _scrollUpButton, _scrollDownButton;
  Engine::Link<Engine::ScrollView> _contentScrollRect;
};

}  // namespace Common
