/*
 * Keeps the price and the video badge of the level-start popup in step with the player's discount,
 * money and connection. Events and ticks lead to RefreshLevelCost or UpdateDiscountViews, which
 * shows a running discount or, failing that, may show the offer. A tap on the badge takes the
 * rewards that ShowOffer stored, asks through the play-more popup, shows the video and then sets
 * the discount.
 */
#include "store/videos/offers/LevelStartDiscountController.h"

#include "base/RaisedFlag.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"
#include "framework/controllers/RunController.h"

namespace Common::VideoAdService {

Task<> LevelStartDiscountController::OnInitialize(Features::LevelProposal::ILevelProposalPopup* popup,
                                                  CancellationToken) {
  _view = popup->View();
  _levelCost = popup->CreditsPrice();
  _isAnyTutorialActive = popup->IsAnyTutorialActive();
  // Runs before Running, which reports the availability that this first refresh may find.
  RefreshLevelCost();

  Listen(_use.Online->StatusChanged, &LevelStartDiscountController::OnOnlineStatusChanged);
  Listen(_view->AdOfferBadge().Button->Clicked, &LevelStartDiscountController::OnOfferButtonClick);
  Listen(_use.Ticker->TickElapsed, &LevelStartDiscountController::OnProcessTick);
  Listen(_view->CostView().TextReadyToAppear, &LevelStartDiscountController::RefreshLevelCost);
  Listen(_use.CostNotifier->LevelCostUpdated, [this](std::int64_t levelCost) {
    // The exchange stores the new cost and compares the old one, so a repeated notice of the same
    // cost redraws nothing.
    if (std::exchange(_levelCost, levelCost) != levelCost) RefreshLevelCost();
  });
  return {};
}

Task<> LevelStartDiscountController::Running(CancellationToken) {
  if (!_use.Discount->IsDiscountExists() && !_use.Timer->IsFrozen()) {
    _use.Analytics->SendPlacementImpressionEvent(VideoAdPlacement::LevelStart, _currentVideoAdAvailability);
  }
  return {};
}

// While the play-more popup is open, the back key counts as its miss-out button. The key stays
// taken until the whole offer is over, the video included.
bool LevelStartDiscountController::TakesBackKey() {
  if (_playMore) _playMore->Choose(VideoAdPlayMoreButtonType::MissOut);
  return _isOfferTaken;
}

bool LevelStartDiscountController::HasFreeRounds() const {
  return _use.Finance->IsEnough(*_use.Modes->GetFreeRoundPrice()) || _use.Modes->IsFreeRoundDiscountActive();
}

// The discount's state is noted here so that the next tick does not take it for a change and
// redraw again. Freezing comes before the views, because ShowDiscount chooses what to show by
// IsFrozen.
void LevelStartDiscountController::RefreshLevelCost() {
  _prevDiscountState = _use.Discount->IsDiscountExists();
  _use.Timer->ChangeFrozenState(HasFreeRounds());
  UpdateDiscountViews();
}

void LevelStartDiscountController::UpdateDiscountViews() {
  // Hidden first and shown again only by ShowOffer, so a path without an offer leaves no badge
  // behind.
  _view->AdOfferBadge().Hide();
  if (_use.Discount->IsDiscountExists()) return ShowDiscount();
  // Hiding the timer resets the price's animation, which a change of mode may be playing.
  if (std::exchange(_isDiscountShown, false)) _view->CostView().HideDiscountTimer();
  if (!HasFreeRounds() && _use.Online->IsOnline() && !_isAnyTutorialActive) ShowOffer();
}

void LevelStartDiscountController::ShowOffer() {
  _videoAdRewards = _use.Videos->GetPlacementRewards(VideoAdPlacement::LevelStart);
  // Without a level discount among the rewards the service is not asked for a video, and the
  // stored value keeps the reason for the analytics.
  _currentVideoAdAvailability = FindReward(_videoAdRewards, SkuId::LevelDiscount)
                                    ? _use.Videos->IsRewardedVideoAvailable(VideoAdPlacement::LevelStart)
                                    : VideoAdAvailability::UnavailablePlacementRewards;
  if (_currentVideoAdAvailability == VideoAdAvailability::Available) _view->AdOfferBadge().Show();
}

void LevelStartDiscountController::ShowDiscount() {
  _isDiscountShown = true;
  UpdateDiscountTimer();
  if (_use.Timer->IsFrozen()) return _view->CostView().ShowFrozenLevelDiscount();
  // With a coefficient of 0.8 and a level cost of 500, the text is made from 400.
  auto cost = RoundToInt32(_use.Discount->DiscountCoef() * double(_levelCost));
  _view->CostView().ShowLevelDiscount(GetCreditsStringByPlayedCrops(*_use.Crops->Get(), cost));
}

void LevelStartDiscountController::UpdateDiscountTimer() const {
  if (_use.Timer->IsWaiting()) _use.Timer->ChangeWaitingState(false);
  _view->CostView().UpdateDiscountTimer(_use.Timer->SecondsLeft());
}

void LevelStartDiscountController::OnProcessTick() {
  bool exists = _use.Discount->IsDiscountExists();
  // The exchange renews the remembered state in the same step, so a start or an end redraws the
  // views once. In between only the countdown moves.
  if (std::exchange(_prevDiscountState, exists) != exists) UpdateDiscountViews();
  if (exists) UpdateDiscountTimer();
}

void LevelStartDiscountController::OnOnlineStatusChanged(bool isOnline) {
  // Cancels the token under which ShowPlayMorePopup waits, so an open popup ends without the
  // player's choice.
  if (!isOnline) _playMoreCancellation.Cancel();
  UpdateDiscountViews();
}

Task<> LevelStartDiscountController::OnOfferButtonClick() {
  // A copy, because ShowOffer may replace the member during the waits below, while discount still
  // points into this one.
  auto rewards = _videoAdRewards;
  auto* discount = FindReward(rewards, SkuId::LevelDiscount);
  if (!discount || _isOfferTaken) co_return;
  RaisedFlag taken(_isOfferTaken);
  auto token = GetCancellationToken();
  auto choice = co_await ShowPlayMorePopup(*discount);
  token.ThrowIfCancelled();
  if (choice) _use.Analytics->SendPlayMoreClickEvent(VideoAdPlacement::LevelStart, *choice);
  if (choice == VideoAdPlayMoreButtonType::WatchAd &&
      co_await _use.Videos->ShowRewardedVideo(VideoAdPlacement::LevelStart, token) == VideoAdShowResult::Completed) {
    _use.Analytics->SendBonusEvent(VideoAdPlacement::LevelStart, rewards);
    // A Duration of 900000 and 20 percent become 900 seconds and a coefficient of 0.8.
    _use.Discount->SetDiscount(double(discount->Duration) / 1000, 1 - discount->DiscountPercent / 100.,
                               SkuChangeSource::VideoAd);
    _use.Save->RequestSave();
  }
  token.ThrowIfCancelled();
  RefreshLevelCost();  // at once: a player who starts the level before the next tick pays the lower price too
}

Task<std::optional<VideoAdPlayMoreButtonType>> LevelStartDiscountController::ShowPlayMorePopup(SkuRewardData discount) {
  // A source that was cancelled stays so, and a lost connection may have cancelled the last one.
  // Each popup therefore gets a new source.
  _playMoreCancellation = CancellationSource();
  auto token = GetCancellationToken(_playMoreCancellation.Token());
  auto popup = _playMore = Children().Create(_use.PlayMore);
  try {
    co_await popup->Initialize({_view->OwnerLink(), discount}, token);
    co_await popup->Execute(token);
  } catch (const std::exception&) {  // a failure is logged already, and the level can be started all the same
  }
  // Cleared before the wait, so that the back key no longer chooses on a popup that is being taken
  // down.
  _playMore = nullptr;
  co_await Kill(popup, true);
  co_return popup->Result().Value;
}

}  // namespace Common::VideoAdService
