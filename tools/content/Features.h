#pragma once
#include <utility>

#include "Board.h"

/// What makes a level more than plain cards, and when players meet it.
struct FeatureRow {
  Kind What;
  int First;           // the level that introduces it
  int Least, Most;     // how many such cards, pairs or faces
  const char* Record;  // its name in the tutorial file
  int Lesson;          // the place of its deal there
  bool Free = false;   // the first card lies open at the start
  bool Mixes = false;  // may join another feature in one level
};
inline constexpr FeatureRow kFeatures[] = {
    {Kind::Wild, 13, 1, 1, "WildCard", -1},
    {Kind::AddCards, 18, 1, 2, "", -1, false, true},
    {Kind::Changer, 24, 2, 4, "ValueChanger", -1, true, true},
    {Kind::Rope, 31, 1, 3, "ConnectedCards", 3},
    {Kind::Bomb, 39, 1, 2, "Suicide", -1, true, true},
    {Kind::Big, 48, 1, 3, "BigCard", 0},
    {Kind::Color, 57, 2, 3, "ColorCard", 1, true, true},
    {Kind::Scroll, 67, 0, 0, "Scrolling", -1},
    {Kind::Code, 73, 1, 3, "CodeBreaker", -1},
    {Kind::Squirrel, 90, 2, 4, "Squirrel", 4},
    {Kind::Mouse, 103, 1, 2, "Mouse", 8},
    {Kind::Bones, 117, 0, 0, "ZavAndBones", 5, false, true},
    {Kind::Ladder, 132, 0, 0, "Ladder", 2},
    {Kind::Frog, 148, 1, 3, "Frog", 6},
    {Kind::Reflection, 165, 1, 2, "Reflection", 10, true},
    {Kind::Surprise, 183, 2, 4, "SurpriseCard", 7},
};
/// The levels at which the power-ups that remove a feature open. Each has that feature: the power-up is offered only
/// before such a level, and explained only before this one.
inline constexpr std::pair<int, Kind> kRemoverLevels[] = {{54, Kind::Changer}, {74, Kind::Code}, {94, Kind::Bomb}};
/// The first three levels of a feature show its simplest form.
constexpr bool IsKnown(const FeatureRow& row, int level) { return level - row.First > 4; }
using Features = std::vector<FeatureRow>;

/// Makes special cards of plain ones; false when this board has no good place for them. A feature that is not new
/// to the player comes in all its forms.
bool Place(Board& board, const FeatureRow& row, Dice& dice, bool isKnown = false);
