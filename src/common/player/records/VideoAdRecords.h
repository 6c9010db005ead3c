/*
 * Tracks watched video ads in maps with a key per entry and in single values beside them; nothing
 * here keeps the two in step.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

enum class VideoAdPlacement { None = -1, Cheat, Harvest, LevelStart, CropMaster, Store };

struct VideoAdPlayerData : JsonData {
  std::map<std::string, double> LastVideoTimestamps;
  double LastVideoTimestamp = 0;
  std::map<std::string, std::int32_t> VideoPerDayAmounts;
  std::int32_t VideoPerDayAmount = 0;
  double LastUpdateTime = 0;
  bool PersonalizedVideoAdEnabled = false, ConsentWasOpenedNoActions = false, ConsentPopupWasShown = false,
       ConsentWasAccepted = false, PreparationPopupWasAccepted = false;
  std::int32_t LastPreparationPopupWheelIndex = 0, LastConsentPopupWheelIndex = 0, CommonLuckyWheelCounter = 0;
  // Set to None by name because empty braces would give 0, which is Cheat.
  VideoAdPlacement StartedPlacement = VideoAdPlacement::None;
  // An integer, unlike the double timestamps above.
  std::int64_t StartedPlacementTimestamp = 0;
  static void Describe(Fields<VideoAdPlayerData>& f);
};

}  // namespace Common
