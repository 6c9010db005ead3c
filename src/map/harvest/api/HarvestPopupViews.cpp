/*
 * Fills and animates the popups in which a harvest is collected. The basket shows fruits or a
 * stack of coins, the base popup counts up the total and offers a video's reward, and the daily
 * popup adds the bonus with its timer. Contents should be set before the popup is shown, because
 * OnShow starts the drop on whichever pile is active then.
 */
#include "map/harvest/api/HarvestPopupViews.h"

#include "common/numbers/ScientificNotation.h"
#include "common/time/TimeFormat.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/localization/Terms.h"

namespace Features::Harvest {

// ---- the basket

void HarvestPopupFruitsView::Describe(Fields<HarvestPopupFruitsView>& f) {
  f("_fruitsRoot", &HarvestPopupFruitsView::_fruitsRoot);
  f("_coinStack", &HarvestPopupFruitsView::_coinStack);
}

void HarvestPopupFruitsView::ShowFruits(const std::vector<Engine::Sprite>& fruits) {
  // Leaving here also keeps the remainder below from dividing by zero.
  if (fruits.empty()) return ShowCoinStack();
  size_t next = 0;
  // Goes from the last child to the first and repeats the fruits when places outnumber them: two
  // fruits on five places give 0, 1, 0, 1, 0, counted from the last.
  for (auto& place : _fruitsRoot->Children() | std::views::reverse) {
    place->Get<Engine::Image>()->SetPicture(fruits[next++ % fruits.size()]);
  }
}

void HarvestPopupFruitsView::ShowCoinStack() {
  _fruitsRoot->SetActive(false);
  _coinStack->SetActive(true);
}

// Takes the present position and scale of each piece as its goal, so the pieces must lie at rest
// when it is called. They start 0.06 seconds apart: with five pieces the last sets off at 0.39 and
// lands at 0.73.
void HarvestPopupFruitsView::PlayDrop() {
  constexpr float kHeight = 260, kSeconds = 0.34f, kApart = 0.06f;
  float delay = 0.15f;
  for (auto& place : (_coinStack->IsActive() ? _coinStack : _fruitsRoot)->Children()) {
    auto rest = place->AnchoredPosition();
    auto scale = place->Scale();
    place->SetAnchoredPosition(rest + Engine::vec2(0, kHeight));
    place->SetScale(Engine::vec3(0));
    MoveAnchoredTo(*place, rest, kSeconds).By(Engine::Ease::OutBack).After(delay);
    // Full size is reached halfway through the fall.
    ScaleTo(*place, scale, kSeconds / 2).After(delay);
    delay += kApart;
  }
}

// ---- both popups

void BaseHarvestPopupView::Describe(Fields<BaseHarvestPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_collectButton", &BaseHarvestPopupView::_collectButton);
  f("_totalBonusText", &BaseHarvestPopupView::_totalBonusText);
  f("_buttonsTransform", &BaseHarvestPopupView::_buttonsTransform);
  f("_fruitsView", &BaseHarvestPopupView::_fruitsView);
  f("_turboHarvestVideoAdView", &BaseHarvestPopupView::_turboHarvestVideoAdView);
  f("_doubleHarvestVideoAdView", &BaseHarvestPopupView::_doubleHarvestVideoAdView);
}

void BaseHarvestPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_collectButton, OnCollectButtonClick);
}

void BaseHarvestPopupView::OnShow() {
  _fruitsView->PlayDrop();
  // Shows 0 at once, since the count waits 0.15 seconds, as long as the first piece of the drop.
  WriteTotal(0);
  TweenValue(*this, 0.f, 1.f, 0.6f, [this](float share) {
    // Reads the prize anew at each step, so a total set while the count runs becomes its goal. A
    // prize of 1000 reads 500 at half. The product is taken in double, as a float would lose
    // digits of large prizes.
    WriteTotal(std::llrint(double(_totalPrize) * share));
  }).After(0.15f);
}

void BaseHarvestPopupView::SetupHarvestRewards(std::int64_t totalPrize) {
  // An unchanged total isn't written, which leaves a running count undisturbed.
  if (std::exchange(_totalPrize, totalPrize) != totalPrize) WriteTotal(totalPrize);
}

void BaseHarvestPopupView::WriteTotal(std::int64_t credits) {
  _totalBonusText->Set(Common::ScientificNotation::SetScientificNotationString(credits));
}

Task<> BaseHarvestPopupView::SetupTurboHarvestVideoAd(std::int64_t duration) {
  // Awaited before Show, so the offer doesn't appear before its duration is set.
  co_await _turboHarvestVideoAdView->SetDuration(duration);
  _turboHarvestVideoAdView->Show();
}

void BaseHarvestPopupView::SetupDoubleHarvestVideoAd(std::string hintText) {
  _doubleHarvestVideoAdView->SetHintText(std::move(hintText));
  _doubleHarvestVideoAdView->Show();
}

void BaseHarvestPopupView::HideVideoAd() {
  _turboHarvestVideoAdView->Hide();
  _doubleHarvestVideoAdView->Hide();
}

Engine::Button& BaseHarvestPopupView::GetCurrentActiveHarvestButton() const {
  // Follows a fixed order: turbo, then double, then the plain button when no video is offered.
  if (_turboHarvestVideoAdView->IsViewActive()) return _turboHarvestVideoAdView->CollectButton();
  if (_doubleHarvestVideoAdView->IsViewActive()) return _doubleHarvestVideoAdView->CollectButton();
  return *_collectButton;
}

// ---- the daily bonus

void DailyHarvestPopupView::Describe(Fields<DailyHarvestPopupView>& f) {
  f.Base<BaseHarvestPopupView>();
  f("_bonusSectionAvailable", &DailyHarvestPopupView::_bonusSectionAvailable);
  f("_bonusSectionNotAvailable", &DailyHarvestPopupView::_bonusSectionNotAvailable);
  f("_farmBonusTextAvailable", &DailyHarvestPopupView::_farmBonusTextAvailable);
  f("_farmBonusNotAvailable", &DailyHarvestPopupView::_farmBonusNotAvailable);
  f("_bonusTimerText", &DailyHarvestPopupView::_bonusTimerText);
}

Task<> DailyHarvestPopupView::Initialize() {
  // Has to finish before UpdateDailyBonusTimer needs the long format, which takes both unit names
  // from here.
  _hoursTranslation = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Time_HoursShortcut);
  _minutesTranslation = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Time_MinutesShortcut);
}

void DailyHarvestPopupView::SetDailyBonus(double harvestBonus) {
  // Both sections get the text, so SetDailyBonusReady can switch between them without writing it
  // again. A bonus of 0.25 reads 25%.
  auto text = std::to_string(std::lrint(harvestBonus * 100)) + "%";
  _farmBonusTextAvailable->Set(text);
  _farmBonusNotAvailable->Set(text);
}

void DailyHarvestPopupView::SetDailyBonusReady(bool ready) {
  _bonusSectionAvailable->SetActive(ready);
  _bonusSectionNotAvailable->SetActive(!ready);
}

void DailyHarvestPopupView::UpdateDailyBonusTimer(double timeLeftSec) {
  auto span = Common::ToTimeSpan(timeLeftSec);
  // Counts whole hours only: 7199 seconds are still 1 hour. From the threshold on the timer shows
  // hours and minutes, below it the format without days.
  bool isLong = int(timeLeftSec / 3600) >= TimeFormatWithSecondsThresholdInHours;
  _bonusTimerText->Set(isLong ? Common::ToFormatTimeHoursAndMinutes(span, _hoursTranslation, _minutesTranslation)
                              : Common::ToFormatTimeWithoutDays(span));
}

}  // namespace Features::Harvest
