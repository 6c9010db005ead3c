#pragma once
#include <array>

#include "Board.h"

// A quick model of the rules, to fit stacks and star limits to boards: the real ones would take hours for all levels.
// tests/Levels_test.cpp holds it against them.

inline constexpr int kGames = 240;  // trial games behind every stack size
inline constexpr int kNever = 999, kExploded = 1000;

/// A game with a stack that never ends.
struct Trial {
  int Needed = kNever;  ///< stack cards that clear the board, besides those won on the way; kNever or kExploded
  int Spent = 0;        ///< by how many the stack is shorter at the end
  int Points = 0;       ///< for the stars, of cards and streaks

  /// The points of a game with so long a stack, the card on the tray not counted.
  int PointsOfWin(int stack) const;
};
using Trials = std::array<Trial, kGames>;

/// A plain player, who takes any card that fits, plays a random deal, or the one that was made by hand.
Trial PlayOnce(const Board& board, Dice& dice, bool anyFaceFits = false);
/// The same many times, the shortest game first.
Trials PlayAll(const Board& board, Dice& dice);
/// The points of which star limits are shares.
int FullScoreOf(const Board& board);
