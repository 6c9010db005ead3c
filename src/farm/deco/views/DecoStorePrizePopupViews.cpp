/*
 * Presents a prize window in which a gift box flies in while the rewards appear, and a variant
 * that first lets the left-over currency fly away. Present is the common path: it fills the
 * rewards, then runs the window's opening, the box's jump and the virtual AnimateShowing side by
 * side. The variant replaces only AnimateShowing, and needs its Setup before Present so that the
 * meter has a start value.
 */
#include "farm/deco/views/DecoStorePrizePopupViews.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "presentation/rewards/RewardOrder.h"

namespace Features::Deco {

void DecoStorePrizeCollectionPopupView::Describe(Fields<DecoStorePrizeCollectionPopupView>& f) {
  f("_animator", &DecoStorePrizeCollectionPopupView::_animator);
  f("_rewardsView", &DecoStorePrizeCollectionPopupView::_rewardsView);
  f("_giftBox", &DecoStorePrizeCollectionPopupView::_giftBox);
}

Task<> DecoStorePrizeCollectionPopupView::Present(Common::RewardList rewards, Engine::Link<Engine::Node> gift,
                                                  CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  // The rewards are in place before the window opens, and they can't be used until the three
  // animations have ended.
  co_await _rewardsView->Show(Common::GetSortedRewards(std::move(rewards)), token);
  token.ThrowIfCancelled();
  _rewardsView->SetInteractable(false);
  co_await WhenAll(TaskList(Show(), AnimateShowing(token), AnimateGiftJump(gift, token)));
  token.ThrowIfCancelled();
  _rewardsView->SetInteractable(true);
}

Task<> DecoStorePrizeCollectionPopupView::AnimateShowing(CancellationToken token) {
  return Common::TriggerAsync(_animator, "popup_show", std::move(token), Common::Sample::Now);
}

// The two axes go by different curves, so the box flies in an arc.
Task<> DecoStorePrizeCollectionPopupView::AnimateGiftJump(Engine::Link<Engine::Node> gift, CancellationToken token) {
  using Engine::Along, Engine::Ease;
  if (!gift || !_giftBox) return {};
  // The resting place is read before the box is moved onto the gift, as it is the target of both
  // tweens. The box keeps its own depth; X arrives after 0.9 and Y after 1.
  auto rest = _giftBox->Position();
  _giftBox->SetWorldPosition({Engine::vec2(gift->WorldPosition()), _giftBox->WorldPosition().z});
  return WhenAll(TaskList(MoveTo(*_giftBox, Along::X, rest.x, 0.9f).By(Ease::InOutCubic).Await(token),
                          MoveTo(*_giftBox, Along::Y, rest.y, 1).By(Ease::InOutExpo).Await(token)));
}

Task<> DecoStorePrizeCollectionPopupView::TakeRewards(CancellationToken token) {
  // Nothing here turns the animator on again, so this belongs after Present has ended.
  _animator->SetEnabled(false);
  return _rewardsView->TakeRewards(GetLinkedToken(std::move(token), Destroyed()));
}

void DecoStoreExchangePopupView::Describe(Fields<DecoStoreExchangePopupView>& f) {
  f.Base<DecoStorePrizeCollectionPopupView>();
  f("_particleMoving", &DecoStoreExchangePopupView::_particleMoving);
  f("_particleSystem", &DecoStoreExchangePopupView::_particleSystem);
  f("_currencyMeterView", &DecoStoreExchangePopupView::_currencyMeterView);
  f("_currencyDecelerationSpeed", &DecoStoreExchangePopupView::_currencyDecelerationSpeed);
}

void DecoStoreExchangePopupView::Setup(Engine::Sprite icon, int decoCurrencyAmount) {
  // Without an icon, the particles and the meter keep the pictures they have.
  if (icon) {
    _particleSystem->Sprites = {icon};
    _currencyMeterView->SetIcon(icon);
  }
  _currencyMeterView->SetInitial(decoCurrencyAmount);
}

Task<> DecoStoreExchangePopupView::AnimateShowing(CancellationToken token) {
  co_await Common::TriggerAsync(_animator, "show_popup", token, Common::Sample::Now);
  token.ThrowIfCancelled();
  Common::TransactionAnimationSettings settings;
  settings.Deceleration = _currencyDecelerationSpeed;
  // The meter's run to 0 isn't awaited, so it goes on while the particles fly; the rewards are
  // triggered only after the particles are done.
  _currencyMeterView->UpdateMeter(settings, 0);
  co_await _particleMoving->EmitGroup(token);
  token.ThrowIfCancelled();
  co_await Common::TriggerAsync(_animator, "show_rewards", token, Common::Sample::Now);
}

}  // namespace Features::Deco
