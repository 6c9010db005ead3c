/*
 * Carries the reason for entering the glade, and what the glade needs to know about it, into the
 * root state of the glade. The static functions build the payload for each way in, and the two
 * queries sort those ways into groups. Fields that a way in does not set stay at -1.
 */
#pragma once
#include "common/player/records/CropRecords.h"
#include "framework/states/State.h"
#include "framework/states/StoredResources.h"

namespace Common {

enum class GoToGladeFlowType {
  Default,
  GoToGladeFromMap,
  ExitFromPlayfieldWithWin,
  ExitFromPlayfield,
  ExitFromPlayfieldWithWinAndRetry,
  ExitFromPlayfieldWithLoseAndRetry
};

struct RootGladeStatePayload {
  GoToGladeFlowType GoToGladeType = GoToGladeFlowType::Default;
  // It stays {-1, -1} unless the player comes from a win or a retry, so check the flow type before
  // using it as an index.
  CropGladeIndex OldCropGladeIndex{-1, -1};                ///< the level that the player comes from
  std::int32_t GladeMapIndex = -1, GladeScreenIndex = -1;  ///< -1: as the player's record has them

  static RootGladeStatePayload GoToGladeFromMap(std::int32_t gladeMapIndex, std::int32_t gladeScreenIndex) {
    return {GoToGladeFlowType::GoToGladeFromMap, {-1, -1}, gladeMapIndex, gladeScreenIndex};
  }
  // A plain exit names no level, and like the other exits it leaves map and page to the player's
  // record.
  static RootGladeStatePayload ExitFromPlayfield() { return {GoToGladeFlowType::ExitFromPlayfield}; }
  static RootGladeStatePayload ExitFromPlayfieldAfterWin(const CropGladeIndex& level) {
    return {GoToGladeFlowType::ExitFromPlayfieldWithWin, level};
  }
  static RootGladeStatePayload RetryAfterWin(const CropGladeIndex& level) {
    return {GoToGladeFlowType::ExitFromPlayfieldWithWinAndRetry, level};
  }
  // A retry after a loss is neither IsAfterWin nor IsFromMap, so code that branches on those two
  // must handle it separately.
  static RootGladeStatePayload RetryAfterLose(const CropGladeIndex& level) {
    return {GoToGladeFlowType::ExitFromPlayfieldWithLoseAndRetry, level};
  }

  bool IsAfterWin() const {
    return GoToGladeType == GoToGladeFlowType::ExitFromPlayfieldWithWin ||
           GoToGladeType == GoToGladeFlowType::ExitFromPlayfieldWithWinAndRetry;
  }
  // A default-constructed payload counts as coming from the map.
  bool IsFromMap() const {
    return GoToGladeType == GoToGladeFlowType::Default || GoToGladeType == GoToGladeFlowType::GoToGladeFromMap;
  }
};

class RootGladeState : public RootState<RootGladeStatePayload>,
                       public KeepResourcesAttribute<ContextType::Glade>,
                       public HoldResourceAttribute<ContextType::Playfield, DeviceTier::Tier2>,
                       public HoldResourceAttribute<ContextType::Map, DeviceTier::Tier2> {};

}  // namespace Common
