/*
 * Shows one day of the board and changes it between a closed crate and the gifts it held. Init
 * picks the state, and ShowCollected is the one place that switches the parts, so that crate and
 * gifts are not both visible. PlayRollBack goes from gifts to crate, while MarkAsToday and Dim
 * only alter the look on top of that state. Those two start their tweens and return without
 * waiting.
 */
#include "store/retention/goodies/DailyGoodiesCrateView.h"

#include "common/rewards/RewardValue.h"
#include "common/rewards/Sku.h"
#include "engine/graphics/Graphic.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"

namespace Features::DailyGoodies {

void DailyGoodiesCollectedRewardsView::Describe(Fields<DailyGoodiesCollectedRewardsView>& f) {
  f("_smallImage", &DailyGoodiesCollectedRewardsView::_smallImage);
  f("_bigImage", &DailyGoodiesCollectedRewardsView::_bigImage);
  f("_otherRewardsViews", &DailyGoodiesCollectedRewardsView::_otherRewardsViews);
}

void DailyGoodiesCollectedRewardsView::SetRewards(const Common::RewardList& rewards) const {
  int credits = GetRewardValue(rewards, Common::RewardSkuId::Credits);
  // Exactly 2000 credits still show the small image, 2001 the big one, and without credits neither
  // is switched on. Images and icons are only switched on here, never off, so the method counts on
  // a view that has not been filled before.
  if (credits > 0) (credits > MaxSmallRewardValue ? _bigImage : _smallImage)->SetActive(true);
  auto place = _otherRewardsViews.begin();
  for (auto& reward : rewards) {
    // Credits are passed over because they have their own image; they must not use up a place
    // meant for other gifts.
    if (reward->Kind == Common::RewardSkuId::Credits || place == _otherRewardsViews.end()) continue;
    auto& icon = **place++;
    icon.Owner().SetActive(true);
    icon.SetGraphicByReward(*reward);
  }
}

void DailyGoodiesCrateView::Describe(Fields<DailyGoodiesCrateView>& f) {
  f("_levelText", &DailyGoodiesCrateView::LevelText);
  f("_cratePart", &DailyGoodiesCrateView::CratePart);
  f("_box", &DailyGoodiesCrateView::Box);
  f("_lid", &DailyGoodiesCrateView::Lid);
  f("_collectedRewardsView", &DailyGoodiesCrateView::_collectedRewardsView);
  f("_donePatch", &DailyGoodiesCrateView::_donePatch);
  f("_todayPatch", &DailyGoodiesCrateView::_todayPatch);
  f("_comingTextColor", &DailyGoodiesCrateView::_comingTextColor);
  f("_doneTextColor", &DailyGoodiesCrateView::_doneTextColor);
  f("_todayTextColor", &DailyGoodiesCrateView::_todayTextColor);
}

void DailyGoodiesCrateView::Init(std::string text, const Common::RewardList* collected) {
  LevelText->Set(std::move(text));
  ShowCollected(collected);
  if (collected) _collectedRewardsView->SetRewards(*collected);
}

// This also resets the label's colour, so MarkAsToday has to come after it, or today's colour is
// lost.
void DailyGoodiesCrateView::ShowCollected(bool isCollected) const {
  _collectedRewardsView->Owner().SetActive(isCollected);
  _donePatch->SetActive(isCollected);
  CratePart->SetActive(!isCollected);
  LevelText->SetColor(isCollected ? _doneTextColor : _comingTextColor);
}

Task<> DailyGoodiesCrateView::PlayRollBack(float delay, CancellationToken token) {
  constexpr float kHideRewardsTime = 0.2f, kShowCrateTime = 0.2f;
  // The crate's own scale is read before it is set to 0 below, since it is the size to grow back
  // to.
  auto scale = CratePart->Scale();
  co_await Engine::ScaleTo(_collectedRewardsView->Owner(), 0.f, kHideRewardsTime)
      .By(Engine::Ease::OutSine)
      .After(delay)
      .Await(token);
  ShowCollected(false);
  // Set to 0 in the same step in which the crate becomes active, with no wait between, so that it
  // grows from nothing instead of appearing at full size first.
  CratePart->SetScale(Engine::vec3(0));
  co_await Engine::ScaleTo(*CratePart, scale, kShowCrateTime).By(Engine::Ease::OutSine).Await(token);
}

void DailyGoodiesCrateView::MarkAsToday() const {
  constexpr float kLifted = 1.1f, kSeconds = 0.3f;
  _todayPatch->SetActive(true);
  LevelText->SetColor(_todayTextColor);
  // The crate moves to the end of its siblings, so from here on the order of the children no
  // longer matches the order of the days.
  Owner().SetSiblingIndex(int(Owner().Parent()->Children().size()));
  Engine::ScaleTo(Owner(), kLifted, kSeconds).By(Engine::Ease::OutBack);
}

void DailyGoodiesCrateView::Dim(Engine::vec4 tint, float seconds) const {
  // The tint multiplies the colour found at the moment of the call, so repeated calls add up: 0.5
  // twice leaves a quarter. Parts that are inactive now keep their colour.
  for (auto* graphic : Owner().AllBelow<Engine::Graphic>(Engine::Search::ActiveOnly)) {
    Engine::ColorTo(*graphic, graphic->Color() * tint, seconds).By(Engine::Ease::InOutSine);
  }
}

}  // namespace Features::DailyGoodies
