#pragma once
#include "base/Fields.h"

// What the player gets for playing cards in a row.

namespace Features::Playfield::Data::Streaks {

enum class StreakType : int { NONE = -1, CARD, COINS_SMALL, COINS_MEDIUM, COINS_LARGE, WILD, COLOR_BLACK, COLOR_RED };
enum class StreakBoneType : int { OFF, ON };
enum class StreakFillerType : int { LOOP, RANDOM };

/// The dog's bones that come with a streak.
struct StreakBoneProperty {
  StreakBoneType Type{};
  std::int32_t Count = 0;
  static void Describe(Fields<StreakBoneProperty>& f);
};
struct StreakElementProperty {
  Streaks::StreakType StreakType = Streaks::StreakType::CARD;
  std::optional<StreakBoneProperty> BoneProperty;
  std::int32_t StarPoints = 0;
  static void Describe(Fields<StreakElementProperty>& f);
};
struct StreakProperty {
  std::vector<StreakElementProperty> StreakList;  ///< one after the other; the last leads back to the first
  static void Describe(Fields<StreakProperty>& f);
};

}  // namespace Features::Playfield::Data::Streaks
