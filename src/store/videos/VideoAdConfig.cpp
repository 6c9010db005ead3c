/*
 * Names the JSON fields of the video settings and finds the settings of one placement. The limits
 * and the service read caps, cooldowns and rewards through GetPlacementConfig, which gives a valid
 * reference even where the configuration has no entry.
 */
#include "store/videos/VideoAdConfig.h"

namespace Common::VideoAdService {

void VideoAdPlacementConfig::Describe(Fields<VideoAdPlacementConfig>& f) {
  f("cap", &VideoAdPlacementConfig::Cap);
  f("cooldown", &VideoAdPlacementConfig::Cooldown);
  f("rewards", &VideoAdPlacementConfig::Rewards);
}

void VideoAdPlacementConfigs::Describe(Fields<VideoAdPlacementConfigs>& f) {
  f("harvest", &VideoAdPlacementConfigs::Harvest);
  f("levelStart", &VideoAdPlacementConfigs::LevelStart);
  f("cropMaster", &VideoAdPlacementConfigs::CropMaster);
  f("store", &VideoAdPlacementConfigs::Store);
}

void VideoAdConfig::Describe(Fields<VideoAdConfig>& f) {
  f("totalCap", &VideoAdConfig::TotalCap);
  f("totalCooldown", &VideoAdConfig::TotalCooldown);
  f("placeConfigs", &VideoAdConfig::PlaceConfigs);
}

const VideoAdPlacementConfig& VideoAdConfig::GetPlacementConfig(VideoAdPlacement placement) const {
  // Static, because it is returned by reference. Its Cap of 0 closes the placement, since a count
  // of 0 already reaches it.
  static const VideoAdPlacementConfig kEmptyPlacementConfig;
  static constexpr std::pair<VideoAdPlacement, Ref<VideoAdPlacementConfig> VideoAdPlacementConfigs::*> kPlaces[] = {
      {VideoAdPlacement::Harvest, &VideoAdPlacementConfigs::Harvest},
      {VideoAdPlacement::LevelStart, &VideoAdPlacementConfigs::LevelStart},
      {VideoAdPlacement::CropMaster, &VideoAdPlacementConfigs::CropMaster},
      {VideoAdPlacement::Store, &VideoAdPlacementConfigs::Store}};
  for (auto [place, member] : kPlaces) {
    // The whole group or the one placement may be null; either way the search ends at the empty
    // settings.
    if (place == placement && PlaceConfigs && (*PlaceConfigs).*member) return *((*PlaceConfigs).*member);
  }
  return kEmptyPlacementConfig;
}

}  // namespace Common::VideoAdService
