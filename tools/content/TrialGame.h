#pragma once
#include <array>

#include "Board.h"

inline constexpr int kGames = 240;  // trial games behind every stack size
inline constexpr int kNever = 999, kExploded = 1000;

/// How many stack cards clear the board when a plain player, who takes the first card that fits, plays a random deal;
/// kNever or kExploded when none do.
int PlayOnce(const Board& board, Dice& dice, bool anyFaceFits = false);
/// The same for many deals, the shortest game first.
std::array<int, kGames> PlayAll(const Board& board, Dice& dice);
