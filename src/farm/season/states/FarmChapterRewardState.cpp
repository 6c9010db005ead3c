#include "farm/season/states/FarmChapterRewardState.h"

#include "base/WhenAll.h"
#include "common/player/repositories/IStoredRecord.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "farm/season/popups/SeasonalTemplates.h"
#include "farm/season/scene/FarmMusicController.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Farm {

void FarmChapterRewardState::TakeRecord(const SeasonProgress& progress) {
  auto& chapter = *progress.CurrentChapter;
  _record = _use.Record->Get();
  // The last chapter stays the current one after its claim, and a season comes again.
  _hasUnacquired = _record && (_record->SeasonId != progress.SeasonId || _record->ChapterId != chapter.ChapterId ||
                               _record->RecompletionLoopCount != progress.RecompletionLoopCount ||
                               chapter.State != Common::FarmChapterState::ClaimReward);
  if (_hasUnacquired) return;
  _record = FarmPrizes::UnclaimedRewardOf(progress);
  _use.Record->Update(_record);
}

Task<> FarmChapterRewardState::OnOpen(CancellationToken token) {
  namespace Names = FarmAddressablesNames;
  if (auto progress = GetPlayedSeason(*_use.Stored)) TakeRecord(*progress);
  if (!_record) co_return Complete(BackToDistribution());

  _use.Canvas->Hide().Forget();
  auto key = co_await SeasonalOr(Assets(), "Reward", Names::GetChapterRewardPopupAssetsMask(_record->SeasonId),
                                 Names::ChapterRewardPopupFallbackAssetsKey, token);
  co_await OpenWindow(key, _use.Canvas->OwnerLink(), token);
  _rewards = _use.Prizes->Convert(_record->CompleteRewards);
  View().SetGiftBoxSkin(_record->RecompletionLoopCount);
  View().RewardsView().SetRewardFormatConverter(_use.Formats);
  FadeMusicTo(0.2f);
  OnTap(View().RewardsView().TakeRewardsButtonClicked, &FarmChapterRewardState::OnConfirmButtonClicked);
  FarmAnalytics().SendFarmRewardChapterPopupImpression(
      {_record->ChapterId, _record->TotalTasks, _record->CompleteRewards});
}

Task<> FarmChapterRewardState::OnShow(CancellationToken token) {
  auto gift = _use.ProgressBar->GetGiftViewPosition();
  _use.ProgressBar->HideGiftView(token);
  co_await View().Present(_rewards, _record->ChapterId, gift, token);
  auto* harvest = View().RewardsView().GetRewardTransformBySkuId(Common::SkuId::FarmHarvestMultiplier);
  co_await Common::Tutorial::HoweverItEnds(
      Children().RunToDispose(_use.Lesson, {FarmLesson::DailyHarvestChapterReward, harvest}, {.Token = token}), token);
  View().RewardsView().SetInteractable(_canBeClaimed = true);
}

Task<> FarmChapterRewardState::OnConfirmButtonClicked() {
  if (!std::exchange(_canBeClaimed, false)) return {};
  return _hasUnacquired ? OnSuccess({}, GetCancellationToken()) : SendRequestWithHandle({});
}

Task<ClaimRewardsPackage> FarmChapterRewardState::SendRequest(CancellationToken token) {
  View().MoveFaderBelowRoot();
  if (!TryStore(*_use.Record)) co_return ClaimRewardsPackage::OfNoResponse("The disk doesn't take the prize's record.");
  co_return co_await _use.Progress->ClaimChapterRewards(std::move(token));
}

Task<> FarmChapterRewardState::OnSuccess(ClaimRewardsPackage, CancellationToken token) {
  if (!co_await _use.Prizes->WaitForSync(token)) co_return CloseFarm();
  if (_use.Prizes->GrantOnce(_rewards, _record->Receipt)) {
    FarmAnalytics().SendFarmChapterBonus(_record->ChapterId, _record->CompleteRewards, _record->BiEventSourceUuid);
  }
  _use.Record->Update(nullptr);
  co_await View().ClaimRewards(token);

  auto* credits = View().RewardsView().GetParticlesStartPositionBySkuId(Common::SkuId::Credits);
  _use.Particles->AnimateParticles({_rewards, Common::RewardSkuId::Credits, credits}).Forget();
  _use.ProgressBar->Update({}).Forget();
  co_await WhenAll(TaskList(View().Hide(), _use.Canvas->Show()));
  GoToPreviousState();
}

Task<bool> FarmChapterRewardState::OnNoResponse(Outcome package, CancellationToken token) {
  View().MoveFaderAboveRoot();
  return FarmNetworkStateBase::OnNoResponse(std::move(package), std::move(token));
}

Task<bool> FarmChapterRewardState::OnError(Outcome package, CancellationToken token) {
  View().MoveFaderAboveRoot();
  return FarmNetworkStateBase::OnError(std::move(package), std::move(token));
}

void FarmChapterRewardState::FadeMusicTo(float volume) {
  for (auto* channel : kFarmMusicChannels) _use.Audio->FadeToVolume(true, channel, volume, {1, 1}, {}).Forget();
}

Task<> FarmChapterRewardState::OnStop(bool isForced) {
  if (HasWindow() && !isForced) FadeMusicTo(1);
  return FarmNetworkStateBase::OnStop(isForced);
}

}  // namespace Features::Farm
