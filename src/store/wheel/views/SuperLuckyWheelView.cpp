/*
 * Drives the paid wheel, whose black wedges can first show a reduced prize and are then turned up
 * one after another. Show plays this in full, while ShowSpinned puts the wheel straight into its
 * final state, with the pointer on the winner. WaitForPurchaseChoice lets the player choose
 * between the reward button and the close button; PrepareForSpin takes the close button away and
 * changes the label.
 */
#include "store/wheel/views/SuperLuckyWheelView.h"

#include "common/animation/AnimatorTasks.h"
#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "common/rewards/Sku.h"
#include "store/wheel/LuckyWheelTerms.h"
#include "store/wheel/views/LuckyWheelSpinWheelAnimator.h"

namespace Features::LuckyWheel {

void SuperLuckyWheelView::Describe(Fields<SuperLuckyWheelView>& f) {
  f.Base<LuckyWheelPopupViewBase>();
  f("_superEdgeViews", &SuperLuckyWheelView::_superEdgeViews);
  f("_priceText", &SuperLuckyWheelView::_priceText);
  f("_topPrizeText", &SuperLuckyWheelView::_topPrizeText);
  f("_closeButton", &SuperLuckyWheelView::_closeButton);
  f("_appearingAudio", &SuperLuckyWheelView::_appearingAudio);
  f("_prizesAppearingAudio", &SuperLuckyWheelView::_prizesAppearingAudio);
  f("_lastPrizeAppearingAudio", &SuperLuckyWheelView::_lastPrizeAppearingAudio);
}

void SuperLuckyWheelView::FillWheelRewards() {
  std::int64_t topPrize = 0;
  for (size_t wedge = 0; wedge < Rewards.size(); ++wedge) {
    // Wedge 0 gets its final prize at once; a black wedge elsewhere starts with a tenth until
    // TurnUp fills it again.
    FillEdge(*_superEdgeViews[wedge], wedge, wedge != 0);
    // Reads the full amounts from Rewards, not the reduced ones shown on the wedges.
    if (auto* credits = Rewards[wedge].RewardsDictionary.Find(Common::SkuId::Credits))
      topPrize = std::max(topPrize, *credits);
  }
  _topPrizeText->Set(Common::ScientificNotation::SetScientificNotationString(topPrize));
  _topPrizeText->Owner().Parent()->SetActive(topPrize > 0);
}

Task<> SuperLuckyWheelView::SetPurchaseInfo(std::string price) {
  auto text = co_await Common::GetTranslation(Common::Localization::LuckyWheel::SuperLuckyWheel_Price, {price});
  _priceText->Set(text);
}

Task<> SuperLuckyWheelView::Show(bool isPurchased, CancellationToken token) {
  ShowButtonLabel(isPurchased ? *_spinLabel : _priceText->Owner());
  // PlayBoth is no coroutine, so the popup is already active when the sound starts.
  auto arrival = PlayBoth(isPurchased ? "Recovery" : "Transition", "Transition", token);
  _appearingAudio->Play();
  co_await std::move(arrival);
  _prizesAppearingAudio->Play();
  // Clockwise from the top.
  for (size_t step = 0; step < Rewards.size(); ++step) {
    // Wedge numbers run against the clock: with eight wedges the steps 0, 1, 2 give 0, 7, 6. The
    // remainder turns 8 into 0.
    size_t wedge = (Rewards.size() - step) % Rewards.size();
    if (Rewards[wedge].IsBlack) co_await RevealWedge(wedge, token);
  }
  if (!isPurchased) Common::TriggerAsync(_popupAnimator, "SpinBtnActive", token).Forget();
}

Task<> SuperLuckyWheelView::RevealWedge(size_t wedge, CancellationToken token) {
  auto edge = _superEdgeViews[wedge];
  // Subscribed before the trigger and kept until the clip ends, since the event comes during the
  // clip, when the prize can change under the cover.
  auto onTop = edge->BlackAnimationIsOnTop.Subscribe(this, [this, wedge] { TurnUp(wedge); });
  _lastPrizeAppearingAudio->Play();
  co_await Common::TriggerAsync(edge->Animator, "ShowBlackWedge", token, Common::Sample::Now);
}

void SuperLuckyWheelView::TurnUp(size_t wedge) const {
  _superEdgeViews[wedge]->BlackSector->SetActive(true);
  // With false the full amount appears, in gold if it is credits.
  FillEdge(*_superEdgeViews[wedge], wedge, false);
}

Task<> SuperLuckyWheelView::ShowSpinned(CancellationToken token) {
  ShowButtonLabel(*_spinLabel);
  auto arrival = PlayBoth("PopupLocked", "Recovery", token);
  // No reveal clip runs here to raise the event, so TurnUp is called directly.
  for (size_t wedge = 0; wedge < Rewards.size(); ++wedge) {
    if (Rewards[wedge].IsBlack) TurnUp(wedge);
  }
  _spinWheelAnimator->SetRotate(GetSpinTarget(Index));
  return arrival;
}

Task<bool> SuperLuckyWheelView::WaitForPurchaseChoice(CancellationToken token) {
  _closeButton->Owner().SetActive(true);
  return WaitForRewardButtonOr(_closeButton, std::move(token));
}

void SuperLuckyWheelView::PrepareForSpin() {
  _closeButton->Owner().SetActive(false);
  ShowButtonLabel(*_spinLabel);
  // The method takes no token, so the trigger is tied to the life of the view.
  Common::TriggerAsync(_popupAnimator, "SpinBtnNow", Destroyed()).Forget();
}

}  // namespace Features::LuckyWheel
