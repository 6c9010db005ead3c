/*
 * Pays a collected coupon and then shows the player what was paid. OnInitialize does the paying,
 * before any view is open, so the popup is only a display of something already saved.
 * RunningForResult plays the view and hands the reward over to the map's meters and buttons, and
 * OnDispose makes up for that handover if it was cut short. A receipt in the player's record keeps
 * a coupon from being paid twice.
 */
#include "session/gift-coupons/GiftCouponPopupState.h"

#include "presentation/localization/Terms.h"
#include "presentation/rewards/RewardsView.h"
#include "session/bonuses/api/Receipts.h"
#include "session/gift-coupons/CouponRewards.h"

namespace Common::GiftCoupons {

using Features::Hub::GiftCouponPopupView;

Task<> GiftCouponPopupState::OnInitialize(CancellationToken token) {
  // This is a copy, so it outlives ClearCoupon and can still fill the event below.
  auto coupon = _use.Coupons->Get()->CollectedCoupon;
  if (!coupon) co_return;
  // The coupon was paid earlier but not yet cleared, for example because the game stopped in
  // between. It is dropped without a view.
  if (HasReceipt(*_use.Player->Get(), _use.Coupons->Get()->Receipt)) co_return ClearCoupon();
  _reward = GetReward(*coupon, _use.LevelCost->GetLastLevelCostInCredits());
  ProcessCouponReward();
  co_await SendGiftCouponBonusEvent(*coupon, token);

  _message = _use.Labels->CurrentValue()->CouponCollectedMessage;
  // An empty configured message falls back to the translated default.
  if (_message.empty()) _message = co_await GetTranslation(Localization::Map::Popups_GiftCouponPopup_DefaultText);
  _view = co_await OpenView<GiftCouponPopupView>(GiftCouponPopupView::TemplateKey, _use.Canvas->Owner(), token);
}

void GiftCouponPopupState::ProcessCouponReward() {
  // The receipt is added even for an Undefined reward, so such a coupon is also used up.
  Update(*_use.Player, [&](PlayerData& player) { AddReceipt(player, _use.Coupons->Get()->Receipt); });
  if (_reward->Kind != RewardSkuId::Undefined) {
    _use.Finance->Process(Ref<IReward>(_reward), SkuChangeSource::Coupon, _reward->Kind != RewardSkuId::Credits);
  }
  _use.Save->RequestSave(true);  // the reward is on the disk before the coupon is given up
  ClearCoupon();
}

void GiftCouponPopupState::ClearCoupon() {
  Update(*_use.Coupons, [](GiftCouponsData& data) { data.CollectedCoupon.reset(); });
}

Task<> GiftCouponPopupState::SendGiftCouponBonusEvent(Coupon coupon, CancellationToken token) {
  Features::Hub::GiftCouponBonusEventSenderRequest request{
      .Token = coupon.Token,
      .TypeId = coupon.TypeId,
      .GiftTypeId = coupon.GiftTypeId,
      .GroupId = coupon.GroupId,
      .GiftRewardType = coupon.GiftRewardType,
      .SkuId = GetSkuId(coupon).value_or(SkuId(-1)),
      .Quantity = coupon.Quantity,
      .CouponReward = _reward,
      .AppsflyerId = _use.Attribution->AppsflyerId,
  };
  return Children().RunToDispose(_use.EventSender, std::move(request), {.Token = std::move(token)});
}

Task<StackInstruction> GiftCouponPopupState::RunningForResult(CancellationToken token) {
  if (!_view) co_return GoBack();
  _view->Initialize(_message, token);
  _view->RewardsView().SetRewardFormatConverter(_use.Formats);
  co_await _view->Show(_reward, token);
  co_await _view->WaitForCollectButtonPressed();
  if (_reward->Kind == RewardSkuId::Credits) {
    auto& rewards = _view->RewardsView();
    auto* start = rewards.GetParticlesStartPositionBySkuId(SkuId::Credits);
    // The flight of the credits isn't awaited, so the popup can hide meanwhile.
    _use.Particles
        ->AnimateParticles({{_reward}, RewardSkuId::Credits, start ? *start : rewards.Owner()}, _use.Canvas->Owner())
        .Forget();
  } else {
    co_await _view->TakeRewards();
    if (_reward->Kind == RewardSkuId::TurboHarvest) AnimateTurboHarvestReward();
  }
  // Set before hiding, so that a cancellation during Hide doesn't make OnDispose repeat the
  // handover.
  _isHandedOver = true;
  co_await _view->Hide();
  co_return GoBack();
}

void GiftCouponPopupState::AnimateTurboHarvestReward() {
  auto button = _use.HarvestArea->Button;
  // With no visible button there is nothing to animate, and the harvest becomes ready at once.
  if (!button || !button->Owner().IsActiveInTree()) return _use.HarvestTimer->SetHarvestReady();
  auto& turbo = button->TurboHarvestView();
  turbo.PrepareIconForAnimation(_view->RewardsView().Owner().WorldPosition());
  // The callback holds the timer itself and not this state, which may be gone when the animation
  // ends.
  turbo.AnimateIcon([timer = _use.HarvestTimer] { timer->SetHarvestReady(); }, 0).Forget();
}

void GiftCouponPopupState::OnDispose() {
  // Without a reward nothing was paid, and after a handover the map already shows it.
  if (!_reward || _isHandedOver) return;
  if (_reward->Kind == RewardSkuId::Credits) _use.Meters->Update(RewardSkuId::Credits, {});
  if (_reward->Kind == RewardSkuId::TurboHarvest) _use.HarvestTimer->SetHarvestReady();
}

}  // namespace Common::GiftCoupons
