/*
 * Decides whether a placement may offer a rewarded video, and runs the show. The answer passes
 * through flag, limits, rewards and adapter in turn, and a completed show is counted back into the
 * limits. Nothing is on offer until OnMarlockInitialize has been called.
 */
#include "store/videos/RewardedVideoService.h"

#include "common/player/queries/VideoAdQueries.h"
#include "store/videos/api/VideoAdFlags.h"

namespace Common::VideoAdService {

VideoAdAvailability RewardedVideoService::IsRewardedVideoAvailable(VideoAdPlacement placement) const {
  using enum VideoAdAvailability;
  if (!_isInitialized || !_use.Flags->IsActiveFeature(FeaturesID::VideoAd)) return UnavailableFeature;
  if (!_use.Limits->IsLimitsNotReachedFor(placement)) return UnavailableLimited;
  if (GetPlacementRewards(placement).Rewards.empty()) return UnavailablePlacementRewards;
  return _use.Adapter->IsRewardedVideoAvailable(placement) ? Available : UnavailableVideo;
}

Task<VideoAdShowResult> RewardedVideoService::ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) {
  // The click is told before the adapter answers, so a show that is refused as Busy has its click
  // too.
  _use.Notifier->PlacementClick(placement);
  auto result = co_await _use.Adapter->ShowRewardedVideo(placement, token);
  if (result == VideoAdShowResult::Completed) _use.Limits->UpdateWatchedVideosFor(placement);
  if (result == VideoAdShowResult::Busy) _use.Notifier->Error(placement, "Video already requested");
  co_return result;
}

RewardsDto RewardedVideoService::GetPlacementRewards(VideoAdPlacement placement) const {
  return RewardsDto(_use.Config->CurrentValue()->GetPlacementConfig(placement).Rewards);
}

void RewardedVideoService::OnMarlockInitialize(const MarlockVideoAdSettings&) {
  _isInitialized = true;
  auto record = _use.Record->Get();
  if (record->StartedPlacement == VideoAdPlacement::None) return;
  // The report comes before the reset, which clears the placement; a second call then finds None
  // and returns early.
  _use.Notifier->UnfinishedVideo(record->StartedPlacement, record->StartedPlacementTimestamp);
  Update(*_use.Record, ResetStartedPlacement);
  _use.Save->RequestSave();
}

}  // namespace Common::VideoAdService
