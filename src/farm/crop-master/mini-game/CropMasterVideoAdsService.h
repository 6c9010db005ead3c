#pragma once
#include "common/player/records/TutorialRecords.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "store/videos/api/IVideoAdService.h"

namespace Features::CropMaster {

enum class CropMasterShowVideoAdResult {
  Rewarded,
  ClosedCouldBeRestarted,  ///< nothing was won, and there is another video
  FailedAndNoVideo,
};

/// Offers more picks for a video, once in a game. Each offer has a service of its own.
class CropMasterVideoAdsService : public Object {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<Common::VideoAdService::IVideoAdService> Videos;
    Ref<Common::VideoAdService::IVideoAdPlacementAnalytics> Analytics;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
  };
  explicit CropMasterVideoAdsService(Needs needs) : _use(std::move(needs)) {}

  /// Whether there is an offer now.
  bool EnterVideoAdPlacementState();
  /// May be called only after an offer.
  Task<CropMasterShowVideoAdResult> ShowVideoAd(CancellationToken token);

  bool WasTutorialShown() const { return _use.Tutorials->Get()->TutorialFlags->TutorialVideoAdCropMasterShown; }
  void OnTutorialImpression() {
    _use.Analytics->SendPlacementTutorialImpressionEvent(Common::VideoAdPlacement::CropMaster);
  }
  void OnTutorialVideoAdsCompleted();

 private:
  Needs _use;
  std::optional<Common::RewardsDto> _reward;  // of the last offer
};

}  // namespace Features::CropMaster
