#pragma once
#include "base/Object.h"

namespace Common {
struct RegularMissionDto;
}

namespace Features::Playfield {

/// Bound by the missions, and asked before the player ends a level whose stack has run out.
struct IInterruptedMissionProvider {
  virtual ~IInterruptedMissionProvider() = default;
  /// The mission whose progress would be lost with the level; none when there is none.
  virtual Ref<const Common::RegularMissionDto> GetAnyLevelMissionInterrupted() const = 0;
};

}  // namespace Features::Playfield
