/*
 * Runs the level reward popup from looking up the offer to paying it. OnOpen stores the offer and
 * a new id, OnShow reports the impression with them, and OnClose collects with the same pair. The
 * collect button and the back key both lead to OnClose.
 */
#include "store/retention/recognition/RecognitionState.h"

#include "common/localization/Localization.h"
#include "common/rewards/Sku.h"
#include "common/texts/UpperCaseGuid.h"
#include "presentation/rewards/RewardOrder.h"
#include "store/retention/RetentionTerms.h"

namespace Features::Recognition {

void RecognitionPopupView::Describe(Fields<RecognitionPopupView>& f) {
  f.Base<UIWindow>();
  f("_rewardsView", &RecognitionPopupView::RewardsView);
  f("_rewardDescription", &RecognitionPopupView::RewardDescription);
}

Task<> RecognitionState::OnOpen(CancellationToken token) {
  if (_recognition->IsFeatureAvailable()) _currentReward = _recognition->GetCurrentReward();
  // Also covers a feature that is switched off, as _currentReward is then left empty. No window
  // has been opened yet.
  if (!_currentReward.IsRewardExist()) co_return GoToPreviousState();

  _guid = Common::NewUpperCaseGuid();
  auto description = co_await Common::GetTranslation(Common::Localization::RecognitionPopup::RecognitionDescription,
                                                     {std::int64_t(_currentReward.CurrentLevel.Number())});
  co_await OpenWindow(RecognitionPopupKey, Payload(), token);
  View().RewardDescription->Set(description);
  View().RewardsView->SetRewardFormatConverter(_formats);
  co_await View().RewardsView->Show(Common::GetSortedRewards(_currentReward.Rewards), token);
  // Connected only after the rewards have been shown, so an earlier tap on the button collects
  // nothing.
  OnTap(View().RewardsView->TakeRewardsButtonClicked, &RecognitionState::OnClose);
}

Task<> RecognitionState::OnShow(CancellationToken) {
  co_await View().Show();
  _recognition->SendImpressionEvent(_currentReward.CurrentLevel, _guid);
}

Task<> RecognitionState::OnClose() {
  auto rewards = View().RewardsView;
  co_await rewards->TakeRewards(GetCancellationToken());
  _recognition->CollectRecognitionReward(_currentReward, _guid);
  auto* coins = rewards->GetParticlesStartPositionBySkuId(Common::SkuId::Credits);
  // Not awaited: the coins get the popup's parent, and the state can leave while they fly.
  _particles->AnimateParticles({_currentReward.Rewards, Common::RewardSkuId::Credits, coins}, Payload()).Forget();
  GoToPreviousState();
}

}  // namespace Features::Recognition
