#pragma once
#include <array>
#include <optional>

#include "Features.h"

/// What a level asks of a plain player, who takes any card that fits.
struct Difficulty {
  double Wins;               ///< the share of random deals that the stack is long enough for
  double Closeness;          ///< 0: the game only gives deals that are won; 1: also those that are lost by a few cards
  double OneStar, TwoStars;  ///< the shares of wins that bring no more than that
};
Difficulty DifficultyOf(int level, const Features& features);

/// The numbers that fit a board to its difficulty.
struct Balance {
  int Stack = 0;                       ///< with the card on the tray
  int BoundStack = 0, BoundBoard = 0;  ///< by which the game chooses its deals
  std::array<double, 3> StarLimits{};
  std::array<double, 3> StarChances{};  ///< of a random deal: to end with at least one, two and three stars
};
/// None where the board can't be made so: it locks itself up, or takes too long a stack or too short a one.
std::optional<Balance> FindBalance(const Board& board, const Difficulty& wanted, Dice& dice);
Balance BalanceOfMadeDeal(const Board& board, Dice& dice);
