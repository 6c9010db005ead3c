/*
 * Runs the rating conversation: the stars popup, the payment, then a thank-you popup that leads to
 * the store or to support. The reward is paid and the player marked as rated before the second
 * popup opens, so closing that one loses nothing. _thanks holds the amount for the payment, the
 * popup, the events and the coins, and must be set before any of them.
 */
#include "store/retention/rate-us/RateUsPopupController.h"

#include <cmath>

#include "base/FrameLoop.h"
#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"
#include "engine/device/Device.h"

namespace Features::RateUs {

void RateUsRecordNeeds::Change(const std::function<void(Common::AppRateData&)>& change) const {
  Update(*Player, [&](auto& player) {
    if (!player.AppRatedData) player.AppRatedData = std::make_shared<Common::AppRateData>();
    change(*player.AppRatedData);
  });
  // Requested after the update, so the save includes the change and whatever the caller altered on
  // the player before.
  Save->RequestSave();
}

std::int32_t GetFeedbackReward(std::int32_t levelStartCost) {
  constexpr float kMultiplier = 2.5f;
  // Rounds to whole thousands, halves upwards: a cost of 1500 gives 3750 and so 4000, 1000 gives
  // 2500 and so 3000, and 100 gives 0.
  return Common::Saturate(std::llround(float(levelStartCost) * kMultiplier / 1000) * 1000);
}

Task<> RateUsPopupController::OnInitialize(RateUsRequest request, CancellationToken token) {
  _parent = request.ParentTransform;
  _settings = co_await Assets().LoadAsync<RateUsSettings>("RateUsSettings", token);
  _view = co_await OpenView<RateUsRootView>("RateUsPopup", _parent, token);
}

Task<> RateUsPopupController::Running(CancellationToken token) {
  constexpr int kStarsOfAReview = 4;
  int stars = co_await ShowRateUsPopup(token);
  // No stars means no payment and no rated mark, so the player can be asked again.
  if (stars == 0) co_return;
  auto credits = GetFeedbackReward(_use.LevelCost->GetLastLevelCostInCredits());
  _thanks = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits);
  PayAndSetAppRated();
  bool isReview = stars >= kStarsOfAReview;
  // Closing the thank-you popup ends the conversation without a click event.
  if (!co_await ShowRateUsFeedback(isReview ? _view->ReviewPopupView : _view->ContactPopupView, stars, token))
    co_return;

  _use.Analytics->SendClickedCtaEvent(stars, isReview);
  if (isReview) {
    Engine::OpenAddress(_settings->StoreLink);
  } else {
    co_await Children().RunToDispose(_use.ContactSupport, Compliance::ContactSupportOrigin::RateUs, {.Token = token});
  }
}

bool RateUsPopupController::HandleEvent(const ControllerEvent& event) {
  if (!event.As<BackKeyEvent>() || !_view) return false;
  for (auto* popup : _view->Owner().AllBelow<BaseRateUsPopupView>(Engine::Search::ActiveOnly)) popup->PressClose();
  // Once the view exists the key counts as handled, even if no popup is active.
  return true;
}

Task<int> RateUsPopupController::ShowRateUsPopup(CancellationToken token) {
  auto view = _view->MainPopupView;
  co_await view->ShowPopup(token);
  _use.Analytics->SendImpressionEvent();
  int stars = co_await view->WaitForUserActionResult(token);
  co_await Delay(ClosingDelay, token);
  co_await view->HidePopup(token);
  co_return stars;
}

/// One save holds both: the game asks only once, and so pays only once.
void RateUsPopupController::PayAndSetAppRated() const {
  _use.Finance->Process(Ref<Common::IReward>(_thanks), Common::SkuChangeSource::Feedback, false);
  Update(*_use.Record.Player, [](auto& player) { player.IsAppRated = true; });
  // Must come last, because Change requests the save that holds the payment and the mark.
  _use.Record.Change([](auto& paced) { paced.AppRatedWheels = paced.AppRatedTime = 0; });
}

Task<bool> RateUsPopupController::ShowRateUsFeedback(Engine::Link<RateUsFeedbackPopupView> view, int stars,
                                                     CancellationToken token) {
  view->SetFeedbackReward(_thanks->Amount);
  co_await view->ShowPopup(token);
  co_await Delay(FeedbackRewardDelay, token);

  _use.Analytics->SendAcceptanceEvent(stars);
  // The credits are already on the record here, as the event's balance expects.
  _use.Analytics->SendBonusEvent(stars, _thanks->Amount);
  co_await _use.Particles->AnimateParticlesFade({{_thanks}, Common::RewardSkuId::Credits, view->TakeCoins()}, _parent);
  // Keeps a cancelled conversation from going on to wait for a button.
  token.ThrowIfCancelled();

  bool isPressed = co_await view->WaitForUserActionResult(token);
  co_await view->HidePopup(token);
  co_return isPressed;
}

}  // namespace Features::RateUs
