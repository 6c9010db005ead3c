#pragma once
#include "common/player/records/TutorialRecords.h"

namespace Features::WinStreak {

/// Helps a tester who is moved beyond the level at which the streak is taught.
inline void SkipWinStreakLessons(Common::TutorialFlags& shown) {
  shown.TutorialWinStreakFirstImpressionShown = shown.TutorialWinStreakAfterFirstWinShown = true;
  shown.TutorialWinStreakAfterCarrotWinShown = shown.TutorialWinStreakAfterFifthWinShown = true;
  shown.TutorialWinStreakCarrotCardShown = shown.TutorialWinStreakMeterShown = true;
  shown.TutorialWinStreakLevel1 = shown.TutorialWinStreakLevel2 = true;
}

}  // namespace Features::WinStreak
