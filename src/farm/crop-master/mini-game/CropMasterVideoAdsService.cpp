/*
 * Decides whether a rewarded video may be offered for extra picks, and turns a completed video
 * into those picks. An offer passes a chain of checks, from the game's record through the video
 * service to the slots that are left, and a successful one stores its reward in _reward. Showing
 * the video depends on that stored reward, so the offer has to come first.
 */
#include "farm/crop-master/mini-game/CropMasterVideoAdsService.h"

#include <fmt/format.h>

namespace Features::CropMaster {

using namespace Common::VideoAdService;
constexpr auto kPlacement = Common::VideoAdPlacement::CropMaster;

// Without a matching reward this gives 0, which the caller treats as no offer.
static int GetExtraPicks(const Common::RewardsDto& rewards) {
  auto* picks = FindReward(rewards, Common::SkuId::CropMasterExtraPicks);
  return picks ? int(picks->Amount) : 0;
}

bool CropMasterVideoAdsService::EnterVideoAdPlacementState() {
  auto refuse = [](const std::string& why) {
    GetLogger<CropMasterVideoAdsService>()->Information("EnterVideoAdPlacementState. There is no video ad because " +
                                                        why);
    return false;
  };
  auto game = _use.Facade->MiniGameData();
  if (game.VideoAdsWatched) return refuse("it's already watched.");
  auto availability = _use.Videos->IsRewardedVideoAvailable(kPlacement);
  // The impression is sent with its availability even when there is no video to show, but not once
  // the game's video has been watched.
  _use.Analytics->SendPlacementImpressionEvent(kPlacement, availability);
  if (availability != VideoAdAvailability::Available) {
    return refuse("it's unavailable in underlying service. Availability = " + ToText(availability));
  }
  auto rewards = _use.Videos->GetPlacementRewards(kPlacement);
  int picks = GetExtraPicks(rewards);
  if (picks <= 0) return refuse("there is no configured rewards.");
  // A reward has to fit as a whole: with 2 slots remaining and a reward of 3 picks there is no
  // offer.
  if (game.GetRemainingSlots() < picks) {
    return refuse(
        fmt::format("there is no more slots. Remaining slots = {}, Reward = {}", game.GetRemainingSlots(), picks));
  }
  GetLogger<CropMasterVideoAdsService>()->Information(
      fmt::format("EnterVideoAdPlacementState. There is video ad with extra picks amount = {}", picks));
  _reward = std::move(rewards);
  return true;
}

Task<CropMasterShowVideoAdResult> CropMasterVideoAdsService::ShowVideoAd(CancellationToken token) {
  if (!_reward) throw InvalidOperation("There is no reward.");
  auto result = co_await _use.Videos->ShowRewardedVideo(kPlacement, token);
  if (result == VideoAdShowResult::Completed) {
    _use.Analytics->SendBonusEvent(kPlacement, *_reward);
    // The picks go to the facade only after a completed show. Their number comes from the reward
    // stored with the offer, so the player gets what was checked against the slots.
    _use.Facade->OnVideoAdsWatched({Common::RewardSkuId::CropMasterExtraPicks, GetExtraPicks(*_reward)});
    co_return CropMasterShowVideoAdResult::Rewarded;
  }
  // Availability is asked again after the show, because it decides whether the caller may leave
  // its video button up.
  bool hasAnother = _use.Videos->IsRewardedVideoAvailable(kPlacement) == VideoAdAvailability::Available;
  co_return hasAnother ? CropMasterShowVideoAdResult::ClosedCouldBeRestarted
                       : CropMasterShowVideoAdResult::FailedAndNoVideo;
}

void CropMasterVideoAdsService::OnTutorialVideoAdsCompleted() {
  Update(*_use.Tutorials, [](auto& tutorials) { tutorials.TutorialFlags->TutorialVideoAdCropMasterShown = true; });
}

}  // namespace Features::CropMaster
