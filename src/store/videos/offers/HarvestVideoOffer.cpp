/*
 * Runs the video offer inside the harvest popup. InitVideoAdIfAvailable hides the offer, checks it
 * and sets up the turbo or the double variant, remembering its rewards. A click on either button
 * leads to ShowVideo, which awaits the video and then collects with those remembered rewards or
 * sets the offer up again.
 */
#include "store/videos/offers/HarvestVideoOffer.h"

#include "base/RaisedFlag.h"
#include "common/player/records/TutorialRecords.h"
#include "common/rewards/Sku.h"
#include "engine/scene/Link.h"

namespace Common::VideoAdService {

Task<> HarvestVideoOffer::OnInitialize(Features::Harvest::IHarvestPopup* popup, CancellationToken) {
  _popup = popup;
  auto& view = popup->HarvestPopupView();
  Listen(view.TurboHarvestVideoAdView().ShowVideoAdButtonClick, &HarvestVideoOffer::ShowVideo);
  Listen(view.DoubleHarvestVideoAdView().ShowVideoAdButtonClick, &HarvestVideoOffer::ShowVideo);
  Listen(_use.Online->StatusChanged, [this](bool) {
    // Not during a video: a refresh would replace the remembered rewards that the running video is
    // about to grant.
    if (!_isVideoShown) InitVideoAdIfAvailable().Forget();
  });
  auto availability = co_await InitVideoAdIfAvailable();
  _use.Analytics->SendPlacementImpressionEvent(VideoAdPlacement::Harvest, availability);
}

Task<VideoAdAvailability> HarvestVideoOffer::InitVideoAdIfAvailable() {
  Engine::Link view = _popup->HarvestPopupView();
  // Hidden first, so each early return below leaves no stale offer on screen.
  view->HideVideoAd();
  auto availability = _use.Videos->IsRewardedVideoAvailable(VideoAdPlacement::Harvest);
  if (availability != VideoAdAvailability::Available || !_use.Online->IsOnline()) co_return availability;

  _videoAdRewards = _use.Videos->GetPlacementRewards(VideoAdPlacement::Harvest);
  // Of two rewards the harvest grants only the turbo, so only that is offered.
  if (auto* turbo = FindReward(_videoAdRewards, SkuId::TurboHarvest)) {
    co_await view->SetupTurboHarvestVideoAd(turbo->Duration);
  } else if (FindReward(_videoAdRewards, SkuId::DoubleHarvest)) {
    auto hint = co_await _popup->GetDoubleHarvestHintText();
    view->SetupDoubleHarvestVideoAd(hint);
    auto& offer = view->DoubleHarvestVideoAdView();
    auto flags = _use.Tutorials->Get()->TutorialFlags;
    // Missing flags count as a tutorial not yet shown, so the tutorial animation plays.
    flags && flags->TutorialVideoAdHarvestShown2 ? offer.PlayVideoButtonRegularAnimation()
                                                 : offer.PlayVideoButtonTutorialAnimation();
  }
  co_return availability;
}

Task<> HarvestVideoOffer::ShowVideo() {
  // Ignores clicks once the popup has been answered, and a second click while a video is running.
  if (_popup->IsAnswered() || _isVideoShown) co_return;
  auto token = GetCancellationToken();
  VideoAdShowResult result;
  {
    // The inner block ends the flag's life before the result is handled, and also when the await
    // throws, so the offer can't stay locked.
    RaisedFlag shown(_isVideoShown);
    result = co_await _use.Videos->ShowRewardedVideo(VideoAdPlacement::Harvest, token);
  }
  // The popup may have ended during the video, so a cancelled token stops here, before the popup
  // is used again.
  token.ThrowIfCancelled();
  if (result == VideoAdShowResult::Completed) {
    // Passes on a copy, which a later refresh of the member can't change.
    _popup->CollectWith(std::make_shared<RewardsDto>(_videoAdRewards));
  } else if (result == VideoAdShowResult::Failed || result == VideoAdShowResult::Canceled) {
    co_await InitVideoAdIfAvailable();
  }
}

}  // namespace Common::VideoAdService
