#include "Features.h"

#include <array>
#include <cmath>

// Widens the gap between two groups of cards and locks one of them. The other one holds a key card for every face of
// the code.
static bool PlaceCode(Board& board, int faces, Dice& dice) {
  std::vector<std::pair<double, double>> spans;
  for (auto& card : board.Cards) spans.push_back(Width({card}));
  std::ranges::sort(spans);
  double right = spans[0].second, gap = -1, at = 0;
  for (int i = 1; i < int(spans.size()); right = std::max(right, spans[i++].second)) {
    if (double next = spans[i].first - right; next > gap && i > 5 && i + 5 < int(spans.size())) {
      gap = next, at = right + next / 2;
    }
  }
  auto [low, high] = Width(board.Cards);
  double missing = std::max(0., 210 - gap) / 2;
  if (gap < 0 || low - missing < -990 || high + missing > 990) return false;
  for (auto& card : board.Cards) card.X += card.X < at ? -missing : missing;
  board.Code = Lock{at, dice(2) == 0, {}};
  std::vector<Card*> keys;
  for (auto& card : board.Cards) {
    if (!board.Code.Holds(card)) {
      keys.push_back(&card);
    }
  }
  dice.Shuffle(keys);
  for (int i = 0; i < faces; ++i) board.Code.Faces.push_back((keys[i]->Value = dice(52)) % 13);
  return true;
}

bool Place(Board& board, const FeatureRow& row, Dice& dice) {
  auto& cards = board.Cards;
  auto pick = [&](auto fits) {  // a plain card, or -1
    std::vector<int> found;
    for (int i = 0; i < int(cards.size()); ++i) {
      if (cards[i].Is == Kind::Plain && cards[i].Partner < 0 && cards[i].Value < 0 && fits(i)) {
        found.push_back(i);
      }
    }
    return found.empty() ? -1 : found[dice(int(found.size()))];
  };
  auto free = [&](int i) { return !board.Over[i]; };
  auto covers = [&](int i) { return std::ranges::any_of(board.Over, [&](Mask over) { return over & Bit(i); }); };
  auto apart = [&](int i, Mask from) {  // neither lies somewhere under the other
    bool result = !(board.Buried[i] & from);
    Each(from, [&](int j) { result = result && !(board.Buried[j] & Bit(i)); });
    return result;
  };
  auto canGrow = [&](int i) {  // a big card covers what it covered before, and nothing else
    Card big{cards[i].X, cards[i].Y, cards[i].Angle, Kind::Big};
    auto same = [&](const Card& c) { return Touch(cards[i], c) == Touch(big, c); };
    return std::ranges::all_of(cards, same);
  };
  int count = row.Least + dice(row.Most - row.Least + 1);
  Mask hunters = 0, others = 0;
  if (row.What == Kind::Bones) board.Bones = true;
  if (row.What == Kind::Code) return PlaceCode(board, count, dice);
  for (int n = 0, i = 0; n < count; ++n, others |= Bit(i)) {
    auto freeAtFirst = [&](int k) { return n || free(k); };
    Kind what = row.What;
    if (what == Kind::Rope) {
      int a = pick(freeAtFirst);
      if (a < 0) return false;
      auto near = [&](int k) {
        return std::abs(std::hypot(cards[a].X - cards[k].X, cards[a].Y - cards[k].Y) - 450) < 250;
      };
      i = pick([&](int k) { return near(k) && apart(k, Bit(a)) && freeAtFirst(k); });
      if (i >= 0) cards[a].Partner = i, cards[i].Partner = a;
      what = Kind::Plain;
    } else if (what == Kind::Squirrel ||
               what == Kind::Mouse) {  // sits on cards until its food, which lies elsewhere, is gone
      bool mouse = what == Kind::Mouse;
      if (mouse || !n) {
        int hunter = pick([&](int k) { return free(k) && covers(k) && apart(k, others); });
        if (hunter < 0) return false;
        cards[hunter].Is = what, hunters |= Bit(hunter);
      }
      i = pick(
          [&](int k) { return apart(k, hunters) && (mouse ? std::popcount(board.Over[k]) == 1 : freeAtFirst(k)); });
      what = mouse ? Kind::Cheese : Kind::Nut;
    } else if (what == Kind::Frog) {  // no lily lies under another one, or the frog could sit on its only way out
      if (!n && (i = pick(free)) >= 0) cards[i].Is = what, others |= Bit(i);
      i = pick([&](int k) { return apart(k, others) && freeAtFirst(k); });
      what = Kind::Lily;
    } else {
      i = pick([&](int k) { return what == Kind::Big ? canGrow(k) : free(k) == (row.Free && !n); });
    }
    if (i < 0) return false;
    cards[i].Is = what;
    constexpr int kCardsToAdd[] = {1, 1, 2, 2, 2, 3, 3, 3, 4, 4, 5, 5, 6, 7, 8, 9};
    cards[i].Amount = what == Kind::AddCards  ? kCardsToAdd[dice(16)]
                      : what == Kind::Bomb    ? 14 + dice(8)
                      : what == Kind::Changer ? dice(2) * 2 - 1
                                              : 1 + dice(2);
    if (what == Kind::Big) cards[i].Value2 = dice(52), board.Pile();
  }
  return true;
}
