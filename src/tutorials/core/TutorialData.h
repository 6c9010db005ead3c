#pragma once
#include <string>
#include <string_view>

#include "common/player/queries/LevelNumbers.h"

namespace Common::Tutorial {

/// The levels of the main map at which lessons come.
namespace TutorialLevelIndex {
inline const MainMapLevelNumber FirstStreakIntroLevel(3), LastForcedUndoLevel(11), LastForcedUndoAlwaysShowLevel(3),
    LastHighlightCardLevel(2), FirstStackIntroLevel(2), FirstWildIntroLevel(6), HarvestTutorialLevel(5),
    InventoryTutorialLevel(95);
}

/// Unturned, all arrows point to the left; the tail of the round one bends upwards.
namespace TutorialArrowKey {
inline constexpr auto RoundArrowKey = "tutorial_arrow", SemiStraightArrowKey = "tutorial_arrow_2",
                      StraightArrowKey = "tutorial_arrow_long";
inline std::string GetArrowSpriteKey(std::string_view arrowKey) {
  return "Common_Tutorial[" + std::string(arrowKey) + "]";
}
}  // namespace TutorialArrowKey

enum class TutorialHandAnimationType { Tap, Fade, FadeLong, Show };

}  // namespace Common::Tutorial
