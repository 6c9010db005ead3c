#include "presentation/components/Controls.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

namespace Common {

// ---- switches

void SwitchableButtonView::Describe(Fields<SwitchableButtonView>& f) {
  f("_button", &SwitchableButtonView::_button);
  f("_checkedSprite", &SwitchableButtonView::_checkedSprite);
  f("_uncheckedSprite", &SwitchableButtonView::_uncheckedSprite);
  f("_checkedAdditionalObject", &SwitchableButtonView::_checkedAdditionalObject).In("_button");
  f("_uncheckedAdditionalObject", &SwitchableButtonView::_uncheckedAdditionalObject).In("_button");
  f("_changeInteractableAfterDisable", &SwitchableButtonView::_changeInteractableAfterDisable);
  f("_isOn", &SwitchableButtonView::_isOn);
}

void SwitchableButtonView::OnEnabled() {
  _clicks = _button->Clicked.Subscribe(this, [this] { OnClick(); });
}

void SwitchableButtonView::OnFieldsApplied() {
  if (_button) SetView(_isOn);
}

void SwitchableButtonView::SetView(bool isOn) {
  _isOn = isOn;
  if (_changeInteractableAfterDisable) _button->SetInteractable(isOn);
  auto& sprite = isOn ? _checkedSprite : _uncheckedSprite;
  if (auto* image = _button->Target(); image && sprite) image->SetPicture(sprite);
  if (_checkedAdditionalObject) _checkedAdditionalObject->SetActive(isOn);
  if (_uncheckedAdditionalObject) _uncheckedAdditionalObject->SetActive(!isOn);
}

// ---- lists

void ScrollButtonsView::Describe(Fields<ScrollButtonsView>& f) {
  f("_contentScrollRect", &ScrollButtonsView::_contentScrollRect);
  f("_scrollUpButton", &ScrollButtonsView::_scrollUpButton);
  f("_scrollDownButton", &ScrollButtonsView::_scrollDownButton);
  f("_scrollStepSize", &ScrollButtonsView::_scrollStepSize);
  f("_scrollDuration", &ScrollButtonsView::_scrollDuration);
}

void ScrollButtonsView::Scroll(int direction) {
  auto& list = *_contentScrollRect;
  if (!list.Content() || _scrollStepSize == 0) return;
  float step = list.Viewport().Size().y / list.Content()->Size().y * _scrollStepSize;
  float from = list.NormalizedPosition().y, to = std::clamp(from - step * float(direction), 0.f, 1.f);
  Engine::KillTweens(list);
  list.StopMovement();
  TweenValue(list, from, to, std::abs(to - from) / step * _scrollDuration,
             [&list](float at) { list.SetNormalizedPosition(1, at); });
}

void ScrollButtonsView::OnCreated() {
  Bind(_scrollUpButton, [this] { Scroll(-1); });
  Bind(_scrollDownButton, [this] { Scroll(1); });
  Engine::RebuildLayout(_contentScrollRect->Owner());
  auto* content = _contentScrollRect->Content();
  if (content && content->Size().y > _contentScrollRect->Viewport().Size().y) return;
  _scrollUpButton->Owner().SetActive(false);
  _scrollDownButton->Owner().SetActive(false);
}

// ---- tabs

void TabView::Describe(Fields<TabView>& f) {
  f("_button", &TabView::_button);
  f("_id", &TabView::_id);
  f("_whiteSprite", &TabView::_whiteSprite);
  f("_darkSprite", &TabView::_darkSprite);
}

void TabView::OnCreated() {
  Bind(_button, [this] { Clicked(*this); });
}

void TabView::SetButtonEnabled(bool enabled) { _button->SetEnabled(enabled); }

void TabView::SetDarkSprite(bool isDark) {
  auto& sprite = isDark ? _darkSprite : _whiteSprite;
  if (auto* image = _button->Target(); image && sprite) image->SetPicture(sprite);
}

void TabsGroupView::TabButtonContainerPair::Describe(Fields<TabButtonContainerPair>& f) {
  f("Tab", &TabButtonContainerPair::Tab);
  f("Container", &TabButtonContainerPair::Container);
}

void TabsGroupView::Describe(Fields<TabsGroupView>& f) {
  f("_buttonsAndContainers", &TabsGroupView::_buttonsAndContainers);
}

void TabsGroupView::OnCreated() {
  SetTabsEnabled(false);
  for (auto& pair : _buttonsAndContainers) {
    _clicks.push_back(pair.Tab->Clicked.Subscribe(this, [this](TabView& tab) { Choose(tab); }));
  }
}

void TabsGroupView::SetTabsEnabled(bool enabled) {
  for (auto& pair : _buttonsAndContainers) pair.Tab->SetButtonEnabled(enabled);
  _isEnabled = enabled;
}

void TabsGroupView::SwitchTab(int tabId) {
  for (auto& pair : _buttonsAndContainers) {
    bool isChosen = pair.Tab->Id() == tabId;
    pair.Container->SetActive(isChosen);
    if (!isChosen) pair.Tab->SetButtonInteractable(true);  // the player may have chosen it before
    pair.Tab->SetDarkSprite(!isChosen);
  }
}

void TabsGroupView::Choose(TabView& clicked) {
  for (auto& pair : _buttonsAndContainers) {
    bool isChosen = pair.Tab.Get() == &clicked;
    pair.Container->SetActive(isChosen);
    pair.Tab->SetButtonInteractable(!isChosen);
    pair.Tab->SetDarkSprite(!isChosen);
  }
  Updated(clicked.Id());
}

void CanvasGroupInputLocker::SetInteractable(bool isInteractable) {
  _canvasGroup->SetInteractable(isInteractable);
  _canvasGroup->SetBlocksTouches(isInteractable);
}

}  // namespace Common
