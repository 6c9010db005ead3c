#include "Balance.h"

#include <cmath>
#include <stdexcept>

#include "TrialGame.h"

namespace {

constexpr double kFewestDraws = 0.35;  // stack cards for each board card: with fewer, the first ones decide the game
constexpr int kMostStackCards = 34;    // a longer stack bores, unless the board is larger still
constexpr double kMostDraws = 1.6;     // with more, most draws bring nothing
// Bounds that let no game pass, or every one. A win streak moves them a little, so the game's own -1 would not do.
constexpr int kNoGame = -99, kAnyGame = 99;

// Between these levels the game grows harder: fast at first, then slowly.
constexpr int kLastWithoutLosses = 14, kRisingLevels = 30, kSettledLevels = 90;
constexpr Difficulty kFirst{0.84, 0, 0.05, 0.3}, kRisen{0.56, 1, 0.3, 0.65};
constexpr Difficulty kUsual{0.44, 1, 0.3, 0.65}, kNewFeature{0.56, 0.1, 0.15, 0.5};

/// The points of the wins that leave no more than so many stack cards, the lowest first.
std::vector<int> PointsOfWins(const Trials& games, int stack, int mostLeft = kNever) {
  std::vector<int> points;
  for (auto& game : games) {
    if (game.Needed <= stack && stack - game.Spent <= mostLeft) points.push_back(game.PointsOfWin(stack));
  }
  std::ranges::sort(points);
  return points;
}

void SetStars(Balance& balance, const Board& board, const Trials& games, const std::array<double, 3>& limits) {
  auto wins = PointsOfWins(games, balance.Stack - 1);
  for (std::size_t star = 0; star < limits.size(); ++star) {
    balance.StarLimits[star] = std::floor(limits[star] / FullScoreOf(board) * 100) / 100;
    auto reached = star ? wins.end() - std::ranges::lower_bound(wins, limits[star]) : std::ssize(wins);
    balance.StarChances[star] = std::round(100. * double(reached) / kGames) / 100;
  }
}

}  // namespace

// After the fast rise it goes in waves of nine levels, which grow steeper over the first thousands. A new feature comes
// on easy levels.
Difficulty DifficultyOf(int level, const Features& features) {
  if (level < kRisingLevels) {
    double way = std::max(0., double(level - kLastWithoutLosses) / (kRisingLevels - kLastWithoutLosses));
    return {std::lerp(kFirst.Wins, kRisen.Wins, way), std::lerp(kFirst.Closeness, kRisen.Closeness, way),
            std::lerp(kFirst.OneStar, kRisen.OneStar, way), std::lerp(kFirst.TwoStars, kRisen.TwoStars, way)};
  }
  if (std::ranges::any_of(features, [&](auto& row) { return !IsKnown(row, level); })) return kNewFeature;
  Difficulty wanted = kUsual;
  double settled = std::min(1., double(level - kRisingLevels) / (kSettledLevels - kRisingLevels));
  wanted.Wins = std::lerp(kRisen.Wins, kUsual.Wins, settled);
  constexpr std::array wave{0.06, 0.02, -0.02, 0.04, -0.03, -0.05, 0.02, -0.04, -0.06};
  wanted.Wins += -0.04 * std::min(1., level / 2000.) + wave[level % 9] * (0.7 + 0.3 * std::min(1., level / 1000.));
  return wanted;
}

std::optional<Balance> FindBalance(const Board& board, const Difficulty& wanted, Dice& dice) {
  int cards = int(board.Cards.size());
  if (PlayOnce(board, dice, true).Needed >= kNever) return std::nullopt;  // cards that hold one another for ever
  auto games = PlayAll(board, dice);
  int stack = games[int(wanted.Wins * kGames)].Needed;
  if (stack < kFewestDraws * cards || stack > std::max(kMostStackCards, cards) || stack + 1 > kMostDraws * cards)
    return std::nullopt;
  if (games[kGames * 9 / 10].Needed == kExploded) return std::nullopt;  // a bomb is a threat, not the usual end

  Balance balance{stack + 1};
  balance.BoundStack = int(std::lerp(stack + 1, std::max(stack / 2, cards / 3), wanted.Closeness));
  balance.BoundBoard = wanted.Closeness ? int(wanted.Closeness * (cards / 6 + 0.5)) : kNoGame;
  auto wins = PointsOfWins(games, stack, balance.BoundStack + 1);
  if (wins.size() < kGames / 8) return std::nullopt;  // the game would search long for a close deal
  auto at = [&](double share) { return double(wins[std::size_t(share * double(wins.size()))]); };
  if (at(wanted.OneStar) == at(wanted.TwoStars)) return std::nullopt;
  SetStars(balance, board, games, {at(wanted.OneStar) / 2, at(wanted.OneStar), at(wanted.TwoStars)});
  return balance;
}

// A player who plays every card that fits gets three stars, also when the cards of a streak come between and must be
// drawn.
Balance BalanceOfMadeDeal(const Board& board, Dice& dice) {
  Balance balance{int(board.Stack.size()), kAnyGame, kAnyGame};
  auto games = PlayAll(board, dice);
  auto wins = PointsOfWins(games, balance.Stack - 1);
  if (wins.empty()) throw std::runtime_error(board.Name + " is never won");
  double most = 0.75 * wins.front();
  SetStars(balance, board, games, {most / 3, most * 2 / 3, most});
  return balance;
}
