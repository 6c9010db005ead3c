/*
 * Switches the basket between a button to press and a countdown. SetupHarvestButton sets the whole
 * look, and UpdateHarvestCountdown then refreshes the time alone. Two buttons, normal and gold,
 * stand for one: only one is active at a time and both raise the same event.
 */
#include "map/harvest/api/HarvestButtonView.h"

#include <fmt/format.h>

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Harvest {

void HarvestButtonView::Describe(Fields<HarvestButtonView>& f) {
  f("_normalHarvestButton", &HarvestButtonView::_normalHarvestButton);
  f("_goldHarvestButton", &HarvestButtonView::_goldHarvestButton);
  f("_buttonCanvasGroup", &HarvestButtonView::_buttonCanvasGroup);
  f("_harvestNowRect", &HarvestButtonView::_harvestNowRect);
  f("_nextHarvestRect", &HarvestButtonView::_nextHarvestRect);
  f("_harvestCountdownText", &HarvestButtonView::_harvestCountdownText);
  f("_harvestBonusTag", &HarvestButtonView::_harvestBonusTag);
  f("_harvestBonusText", &HarvestButtonView::_harvestBonusText);
  f("_particlesRoot", &HarvestButtonView::_particlesRoot);
  f("_turboHarvestView", &HarvestButtonView::_turboHarvestView);
}

void HarvestButtonView::OnCreated() {
  // Neither part is seen until SetupHarvestButton has decided between them.
  _harvestNowRect->SetActive(false);
  _nextHarvestRect->SetActive(false);
  SetButtonStyle(ButtonStyle::Normal);
  Bind(_normalHarvestButton, HarvestButtonClicked);
  Bind(_goldHarvestButton, HarvestButtonClicked);
}

Engine::Button& HarvestButtonView::CurrentButton() const {
  return _currentStyle == ButtonStyle::Gold ? *_goldHarvestButton : *_normalHarvestButton;
}

void HarvestButtonView::SetupHarvestButton(bool isHarvestReady, ButtonStyle buttonStyle, double timeLeft,
                                           double harvestBonus) {
  // Must come before SetBonusText, which reads the current style. While waiting, the style is
  // Normal whatever the caller asks for.
  SetButtonStyle(isHarvestReady ? buttonStyle : ButtonStyle::Normal);
  SetButtonInteractable(isHarvestReady);
  _harvestNowRect->SetActive(isHarvestReady);
  _nextHarvestRect->SetActive(!isHarvestReady);
  if (isHarvestReady) {
    SetBonusText(harvestBonus);
  } else {
    UpdateHarvestCountdown(timeLeft);
  }
}

void HarvestButtonView::SetButtonStyle(ButtonStyle style) {
  _currentStyle = style;
  _normalHarvestButton->Owner().SetActive(style == ButtonStyle::Normal);
  _goldHarvestButton->Owner().SetActive(style != ButtonStyle::Normal);
}

// The tag promises the bonus, so it is only seen while the harvest would pay it.
void HarvestButtonView::SetBonusText(double harvestBonus) {
  // Rounded first, so the tag and the text agree: 0.25 gives +25%, while 0.004 gives 0 and hides
  // the tag.
  auto percent = std::lrint(harvestBonus * 100);
  _harvestBonusTag->SetActive(percent > 0 && _currentStyle == ButtonStyle::Gold);
  _harvestBonusText->Set(fmt::format("+{}%", percent));
}

void HarvestButtonView::UpdateHarvestCountdown(double timeLeft) {
  // A full hour, at the very moment of a harvest, would read as nothing left.
  int seconds = timeLeft == 3600 ? 3599 : int(std::max(timeLeft, 0.));
  // The text is set only when the whole second changes. The field starts at the largest int, so
  // the first call gets through.
  if (std::exchange(_lastSeconds, seconds) == seconds) return;
  // 3725 seconds read as 02:05, the hour being dropped.
  _harvestCountdownText->Set(fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60));
}

void HarvestButtonView::SetButtonInteractable(bool isInteractable) {
  // While waiting, the group also stops catching touches, not just answering them.
  _buttonCanvasGroup->SetInteractable(isInteractable);
  _buttonCanvasGroup->SetBlocksTouches(isInteractable);
}

}  // namespace Features::Harvest
