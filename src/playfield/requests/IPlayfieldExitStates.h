#pragma once
#include "common/player/records/CropRecords.h"
#include "framework/states/StackedControllerInfo.h"

namespace Features::Playfield {

/// Where the game goes after a level. Levels don't know what they were started from; the screen that starts one says it
/// with one of these. Star counts are those of the level.
struct IPlayfieldExitStates {
  virtual ~IPlayfieldExitStates() = default;
  /// Leaves the level without playing on.
  virtual StackEntry ExitToPreviousRootState() = 0;
  /// Follows a win; the stars are those before it.
  virtual StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index, int oldStarsCount) = 0;
  /// Follows a loss.
  virtual StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index) = 0;
  virtual StackEntry ExitToPlayNextLevel(const Common::CropArrayIndex& index, int oldStarsCount, int newStarsCount) = 0;
};

}  // namespace Features::Playfield
