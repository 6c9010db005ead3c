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
  CropGladeIndex OldCropGladeIndex{-1, -1};  ///< the level that the player comes from
  std::int32_t GladeMapIndex = -1, GladeScreenIndex = -1;
};

class RootGladeState : public RootState<RootGladeStatePayload>,
                       public KeepResources<ContextType::Glade>,
                       public HoldResource<ContextType::Playfield, DeviceTier::Tier2>,
                       public HoldResource<ContextType::Map, DeviceTier::Tier2> {};

}  // namespace Common
