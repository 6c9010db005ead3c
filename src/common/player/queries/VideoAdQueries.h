#pragma once
#include "common/player/records/VideoAdRecords.h"
#include "common/time/ITimeService.h"

// Videos for rewards: the names of their placements, and how many were watched.

namespace Common {

/// The name that records and the advertising SDK use; empty for None.
std::string_view GetName(VideoAdPlacement placement);
VideoAdPlacement ToVideoAdPlacement(std::string_view name);
/// How many were watched today.
int GetPlacementCapAmount(const VideoAdPlayerData& data, VideoAdPlacement placement);
/// Below 0 when the cap was lowered meanwhile.
inline int GetAdsLeftForPlacement(const VideoAdPlayerData& data, VideoAdPlacement placement, int cap) {
  return cap - GetPlacementCapAmount(data, placement);
}
void SaveStartedPlacement(VideoAdPlayerData& data, VideoAdPlacement placement, const ITimeService& time);
void ResetStartedPlacement(VideoAdPlayerData& data);

}  // namespace Common
