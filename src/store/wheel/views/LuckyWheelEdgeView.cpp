/*
 * Fills the wedges of a wheel with the pictures and amounts of their prizes. CreateRewardsViews
 * makes a new holder from the template, reduces the amounts if the prize is still hidden, and lets
 * Show choose between the heap of credits and a layout of icons. The paid wheel's wedge also
 * passes on a moment of its black animation as an event.
 */
#include "store/wheel/views/LuckyWheelEdgeView.h"

#include <cmath>

#include "common/finance/RewardTexts.h"
#include "common/rewards/Sku.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::LuckyWheel {

void LuckyWheelEdgeRewardsHolderView::Describe(Fields<LuckyWheelEdgeRewardsHolderView>& f) {
  using View = LuckyWheelEdgeRewardsHolderView;
  f("_creditsImage", &View::_creditsImage);
  f("_creditsText", &View::_creditsText);
  f("_heaps", &View::_heaps);
  f("_layouts", &View::_layouts);
  f("_goldenColor", &View::_goldenColor);
}

void LuckyWheelEdgeRewardsHolderView::Show(const Common::SkuAmounts& rewards, float creditsShare, bool isGolden) const {
  if (auto* credits = rewards.Find(Common::SkuId::Credits)) {
    _creditsImage->Owner().Parent()->SetActive(true);
    // Rounds to the nearest heap: with five heaps a share of 0.5 gives index 2. The list must not
    // be empty.
    _creditsImage->SetPicture(_heaps[size_t(std::lround(creditsShare * float(_heaps.size() - 1)))]);
    _creditsText->Set(Common::GetRewardCountString(Common::SkuId::Credits, *credits));
    if (isGolden) _creditsText->SetColor(_goldenColor);
    return;
  }
  if (rewards.empty()) return;
  // Index n - 1 serves n rewards: five rewards with three layouts take index 2. The empty case has
  // returned above, as 0 - 1 would wrap around.
  auto& layout = *_layouts[std::min(rewards.size(), _layouts.size()) - 1];
  layout.SetActive(true);
  auto reward = rewards.begin();
  for (auto& place : layout.Children()) {
    auto [sku, amount] = *reward++;
    place->GetBelow<Common::SkuGraphic>()->SetGraphicBySkuId(sku);
    place->GetBelow<Engine::Text>()->Set(Common::GetRewardCountString(sku, amount));
  }
}

void LuckyWheelEdgeView::CreateRewardsViews(const PrizeTemplate& prize, const RewardsDescription& wedge,
                                            float creditsShare, bool initialSetting) {
  constexpr int kHiddenFactor = 10;
  // Show only switches parts on, so a used holder is replaced instead of being filled again.
  if (_shown) _shown->Destroy();
  auto rewards = wedge.RewardsDictionary;
  bool isHidden = wedge.IsBlack && initialSetting;
  // Integer division on the copy: 5000 becomes 500 and 25 becomes 2, while the wedge keeps its
  // full amounts.
  for (auto& [sku, amount] : rewards) amount /= isHidden ? kHiddenFactor : 1;
  auto& holder = prize.MakeUnder(*_rewardsParent);
  holder.Show(rewards, isHidden ? 0 : creditsShare, wedge.IsBlack && !isHidden);
  _shown = holder.Owner();
}

void SuperLuckyWheelEdgeView::Describe(Fields<SuperLuckyWheelEdgeView>& f) {
  f.Base<LuckyWheelEdgeView>();
  f("_highlightObject", &SuperLuckyWheelEdgeView::HighlightObject);
  f("_blackSector", &SuperLuckyWheelEdgeView::BlackSector);
  f("_animator", &SuperLuckyWheelEdgeView::Animator);
  f.Raises<&SuperLuckyWheelEdgeView::OnBlackAnimationIsOnTop>("OnBlackAnimationIsOnTop", "ShowBlackWedge", 0.5f);
}

}  // namespace Features::LuckyWheel
