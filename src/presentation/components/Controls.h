#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"

// Controls that say what the player does with them; their owners decide what it means.

namespace Common {

/// A button that shows whether something is on.
class SwitchableButtonView : public Engine::Component {
 public:
  Event<> OnClick;
  bool IsOn() const { return _isOn; }
  void SetView(bool isOn);
  void SetActive(bool isActive) { Owner().SetActive(isActive); }
  static void Describe(Fields<SwitchableButtonView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _clicks.Dispose(); }
  void OnFieldsApplied() override;

 private:
  Engine::Link<Engine::Button> _button;
  Engine::Sprite _checkedSprite, _uncheckedSprite;
  Engine::Link<Engine::Node> _checkedAdditionalObject, _uncheckedAdditionalObject;  // either may be missing
  bool _changeInteractableAfterDisable = false;                                     // off, it can't be clicked
  bool _isOn = false;
  Subscription _clicks;
};

/// Two buttons that scroll a list by pages. They are hidden when there is nothing to scroll.
class ScrollButtonsView : public ViewWithButtons {
 public:
  static void Describe(Fields<ScrollButtonsView>& f);

 protected:
  void OnCreated() override;

 private:
  void Scroll(int direction);  // 1: down

  Engine::Link<Engine::Button> _scrollUpButton, _scrollDownButton;
  Engine::Link<Engine::ScrollView> _contentScrollRect;
  float _scrollStepSize = 0.9f;  // in pages
  float _scrollDuration = 0.5f;  // seconds for a whole step
};

class TabView : public ViewWithButtons {
 public:
  Event<TabView&> Clicked;
  int Id() const { return _id; }
  void SetButtonEnabled(bool enabled);
  void SetButtonInteractable(bool interactable) { _button->SetInteractable(interactable); }
  void SetDarkSprite(bool isDark);
  static void Describe(Fields<TabView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _button;
  int _id = 0;
  Engine::Sprite _whiteSprite, _darkSprite;
};

/// Shows the container of one tab. Tabs can't be clicked until it is enabled.
class TabsGroupView : public Engine::Component {
 public:
  Event<int> Updated;  ///< the player chose the tab with this id
  bool IsEnabled() const { return _isEnabled; }
  void SetTabsEnabled(bool enabled);
  void SwitchTab(int tabId);
  static void Describe(Fields<TabsGroupView>& f);

 protected:
  void OnCreated() override;

 private:
  struct TabButtonContainerPair {
    Engine::Link<TabView> Tab;
    Engine::Link<Engine::Node> Container;
    static void Describe(Fields<TabButtonContainerPair>& f);
  };
  void Choose(TabView& clicked);
  std::vector<TabButtonContainerPair> _buttonsAndContainers;
  bool _isEnabled = false;
  std::vector<Subscription> _clicks;
};

/// Keeps all touches from the user interface while it is locked. It doesn't count: code that lifts the lock for a while
/// restores what was.
class CanvasLocker : public Engine::Component {
 public:
  bool IsLocked() const { return _lockLayer->IsActive(); }
  void Lock() { _lockLayer->SetActive(true); }
  void Unlock() { _lockLayer->SetActive(false); }
  static void Describe(Fields<CanvasLocker>& f) { f("_lockLayer", &CanvasLocker::_lockLayer); }

 private:
  Engine::Link<Engine::Node> _lockLayer;
};

class CanvasGroupInputLocker : public Engine::Component {
 public:
  /// Otherwise touches go through to what lies behind.
  void SetInteractable(bool isInteractable);
  static void Describe(Fields<CanvasGroupInputLocker>& f) { f("_canvasGroup", &CanvasGroupInputLocker::_canvasGroup); }

 private:
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
};

}  // namespace Common
