#include "Features.h"

#include <array>
#include <cmath>

// The widest gaps between groups of cards, from left to right, each widened to take a lock. None when there are too
// few.
static std::vector<double> MakeGaps(std::vector<Card>& cards, int count) {
  constexpr double kLockRoom = 210, kEdge = 990;
  int fewestCards = count > 1 ? 4 : 6;  // in a group
  std::vector<std::pair<double, double>> spans;
  for (auto& card : cards) spans.push_back(Width({card}));
  std::ranges::sort(spans);
  struct Gap {
    double Width, At;
    int CardsBefore;
  };
  std::vector<Gap> found, chosen;
  double right = spans[0].second;
  for (int i = 1; i < int(spans.size()); right = std::max(right, spans[i++].second)) {
    double width = spans[i].first - right;
    if (width >= 0 && i >= fewestCards && int(spans.size()) - i >= fewestCards)
      found.push_back({width, right + width / 2, i});
  }
  std::ranges::sort(found, {}, [](const Gap& gap) { return std::pair(-gap.Width, gap.CardsBefore); });
  for (auto& gap : found) {
    auto isNear = [&](const Gap& other) { return std::abs(other.CardsBefore - gap.CardsBefore) < fewestCards; };
    if (int(chosen.size()) < count && std::ranges::none_of(chosen, isNear)) chosen.push_back(gap);
  }
  if (int(chosen.size()) < count) return {};

  auto widened = [&](double x) {
    double moved = x;
    for (auto& gap : chosen) moved += std::max(0., kLockRoom - gap.Width) / 2 * ((x > gap.At) - (x < gap.At));
    return moved;
  };
  for (auto& card : cards) card.X = widened(card.X);
  if (auto [low, high] = Width(cards); low < -kEdge || high > kEdge) return {};
  std::vector<double> places;
  for (auto& gap : chosen) places.push_back(widened(gap.At));
  std::ranges::sort(places);
  return places;
}

// Every value of a code has a key card, which lies before its lock and behind all others. A card breaks the first value
// that it fits, so no key fits an earlier one.
static bool PlaceCode(Board& board, int values, Dice& dice, bool isKnown) {
  auto places = MakeGaps(board.Cards, isKnown ? 1 + dice(2) : 1);
  if (places.empty()) return false;
  bool holdsLeft = dice(2) == 0;
  if (holdsLeft) std::ranges::reverse(places);
  for (double x : places) {
    Lock lock{x, holdsLeft, {}};
    std::vector<Card*> keys;
    for (auto& card : board.Cards) {
      if (!lock.Holds(card) && (board.Locks.empty() || board.Locks.back().Holds(card))) keys.push_back(&card);
    }
    dice.Shuffle(keys);
    lock.Code.resize(values);
    for (auto& value : lock.Code) value.Asks = isKnown ? CodeValue::Asked(dice(4)) : CodeValue::Face;
    std::ranges::sort(lock.Code, {}, &CodeValue::Asks);
    for (int i = 0; i < values; ++i) {
      int key = keys[i]->Value = lock.Code[i].Key = dice(52);
      if (std::any_of(lock.Code.begin(), lock.Code.begin() + i, [key](auto& earlier) { return earlier.Fits(key); }))
        return false;
    }
    board.Locks.push_back(lock);
  }
  return true;
}

/// A nut belongs to the squirrel that is clearly the nearest.
static bool HasEachSquirrelANut(const std::vector<Card>& cards) {
  auto distance = [](const Card& a, const Card& b) { return std::hypot(a.X - b.X, a.Y - b.Y); };
  auto owns = [&](const Card& squirrel, const Card& nut) {
    return nut.Is == Kind::Nut && std::ranges::none_of(cards, [&](const Card& other) {
             return other.Is == Kind::Squirrel && &other != &squirrel &&
                    distance(other, nut) < distance(squirrel, nut) + 1;
           });
  };
  return std::ranges::all_of(cards, [&](const Card& card) {
    return card.Is != Kind::Squirrel || std::ranges::any_of(cards, [&](const Card& nut) { return owns(card, nut); });
  });
}

bool Place(Board& board, const FeatureRow& row, Dice& dice, bool isKnown) {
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
  if (row.What == Kind::Bones) {
    constexpr double kDogsBar = -870, kWindow = 2048;  // the bar's right edge on the narrowest screen
    auto [left, right] = Width(cards);
    if (left < kDogsBar && right - left <= kWindow) return false;
    board.Bones = true;
  }
  if (row.What == Kind::Code) return PlaceCode(board, count, dice, isKnown);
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
      if (mouse || !n || (n == 2 && dice(2))) {  // three nuts are enough for two squirrels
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
    if (what == Kind::Surprise)
      cards[i].Amount = isKnown && dice(2) ? dice(FirstFixed + int(std::size(kSurprises))) : AnySurprise;
    if (what == Kind::Big) cards[i].Value2 = dice(52), board.Pile();
  }
  return row.What != Kind::Squirrel || HasEachSquirrelANut(cards);
}
