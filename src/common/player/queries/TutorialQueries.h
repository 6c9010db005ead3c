#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"

namespace Common {

/// To change them: a player who has none yet gets them.
inline TutorialFlags& FlagsOf(ITutorialDataPart& tutorials) {
  if (!tutorials.TutorialFlags) tutorials.TutorialFlags = std::make_shared<TutorialFlags>();
  return *tutorials.TutorialFlags;
}

}  // namespace Common
