#pragma once

class PlayFieldContext;

namespace Features::Playfield {

namespace Data::Streaks {
struct StreakElementProperty;
}

// Streaks are counted from 0. The level's list of them begins anew after its last.

namespace Extensions {

int StreaksCount(PlayFieldContext& playField);        ///< completed
int StreaksCountVisual(PlayFieldContext& playField);  ///< of these, as the meter shows it
/// None in a level without streaks.
const Data::Streaks::StreakElementProperty* GetStreakDataByStreakCount(PlayFieldContext& playField, int streak);
const Data::Streaks::StreakElementProperty* GetStreakDataByStreaksCountVisual(PlayFieldContext& playField);
const Data::Streaks::StreakElementProperty* GetStreakDataByNextStreaksCountVisual(PlayFieldContext& playField);
/// 2 when all its cards have one colour, else 1. Fails when no card belongs to it.
int GetStreakMultiplierByStreakCount(PlayFieldContext& playField, int streak);

}  // namespace Extensions
}  // namespace Features::Playfield
