/*
 * Translates ad placements to names and back through one table, and keeps the player's ad counts
 * and the placement that was started last. The counts are stored by name, so changing a name in
 * the table cuts a placement off from the counts saved under the old one.
 */
#include "common/player/queries/VideoAdQueries.h"

namespace Common {

static constexpr std::pair<VideoAdPlacement, std::string_view> kPlacements[] = {
    {VideoAdPlacement::Cheat, "cheat"},
    {VideoAdPlacement::Harvest, "harvest"},
    {VideoAdPlacement::LevelStart, "level_start"},
    {VideoAdPlacement::CropMaster, "crop_master"},
    {VideoAdPlacement::Store, "store"}};

std::string_view GetName(VideoAdPlacement placement) {
  for (auto& [each, name] : kPlacements) {
    if (each == placement) return name;
  }
  return {};
}
VideoAdPlacement ToVideoAdPlacement(std::string_view name) {
  for (auto& [placement, each] : kPlacements) {
    if (each == name) return placement;
  }
  return VideoAdPlacement::None;
}
// A placement without an entry counts as 0, and the lookup adds none.
int GetPlacementCapAmount(const VideoAdPlayerData& data, VideoAdPlacement placement) {
  auto found = data.VideoPerDayAmounts.find(std::string(GetName(placement)));
  return found == data.VideoPerDayAmounts.end() ? 0 : found->second;
}
void SaveStartedPlacement(VideoAdPlayerData& data, VideoAdPlacement placement, const ITimeService& time) {
  data.StartedPlacement = placement;
  data.StartedPlacementTimestamp = std::int64_t(time.GetCurrentTime());
}
// None with time 0 is the state without a started placement; both are reset together.
void ResetStartedPlacement(VideoAdPlayerData& data) {
  data.StartedPlacement = VideoAdPlacement::None;
  data.StartedPlacementTimestamp = 0;
}

}  // namespace Common
