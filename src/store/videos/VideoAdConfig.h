#pragma once
#include "base/Fields.h"
#include "common/data/JsonData.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/rewards/RewardRecords.h"

namespace Common::VideoAdService {

struct VideoAdPlacementConfig : JsonData {
  std::int32_t Cap = 0;  ///< videos a day
  double Cooldown = 0;   ///< minutes
  RewardMap Rewards;
  static void Describe(Fields<VideoAdPlacementConfig>& f);
};

struct VideoAdPlacementConfigs : JsonData {
  Ref<VideoAdPlacementConfig> Harvest, LevelStart, CropMaster, Store;
  static void Describe(Fields<VideoAdPlacementConfigs>& f);
};

/// The default allows no video at all.
struct VideoAdConfig : SegmentedConfig {
  static constexpr auto ConfigId = "video_ads";
  std::int32_t TotalCap = 0;       ///< videos a day, at all placements
  std::int32_t TotalCooldown = 0;  ///< minutes
  Ref<VideoAdPlacementConfigs> PlaceConfigs;

  /// An empty one for a placement without its own.
  const VideoAdPlacementConfig& GetPlacementConfig(VideoAdPlacement placement) const;
  static void Describe(Fields<VideoAdConfig>& f);
};

}  // namespace Common::VideoAdService
