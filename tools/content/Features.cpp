#include "Features.h"

#include <cmath>

// The widest gaps between groups of cards, from left to right, each widened to take a lock. None when there are too
// few.
static std::vector<double> MakeGaps(std::vector<Card>& cards, int count) {
  constexpr double kLockRoom = 210, kEdge = 990;
  int fewestCards = count > 1 ? 4 : 6;  // in a group
  std::vector<std::pair<double, double>> spans;
  for (auto& card : cards) spans.push_back(SpanOf({card}));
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
  if (auto [low, high] = SpanOf(cards); low < -kEdge || high > kEdge) return {};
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

/// The dog's bones stand in a bar at the left.
static bool HasRoomForBones(const std::vector<Card>& cards) {
  constexpr double kDogsBar = -870;  // the bar's right edge on the narrowest screen
  return SpanOf(cards).first >= kDogsBar;
}

/// Makes special cards of plain ones, one after the other.
class SpecialCards {
 public:
  SpecialCards(Board& board, const FeatureRow& row, Dice& dice, bool isKnown)
      : _board(board), _cards(board.Cards), _row(row), _dice(dice), _isKnown(isKnown) {}

  /// False when no card is left that fits.
  bool MakeNext() {
    int i = Choose();
    if (i < 0) return false;
    auto& card = _cards[i];
    card.Is = KindOfChosen();
    card.Amount = ThrowAmount(card.Is);
    if (card.Is == Kind::Big) {
      card.Value2 = _dice(52);
      _board.Pile();
    }
    _made |= Bit(i);
    return true;
  }

 private:
  int Choose() {
    switch (_row.What) {
      case Kind::Rope: return ChooseTied();
      case Kind::Squirrel:
      case Kind::Mouse: return ChooseFood();
      case Kind::Frog: return ChooseLily();
      case Kind::Big: return Pick([this](int i) { return CanGrow(i); });
      default: return Pick([this](int i) { return IsFree(i) == (_row.Free && IsFirst()); });
    }
  }
  Kind KindOfChosen() const {
    switch (_row.What) {
      case Kind::Rope: return Kind::Plain;
      case Kind::Squirrel: return Kind::Nut;
      case Kind::Mouse: return Kind::Cheese;
      case Kind::Frog: return Kind::Lily;
      default: return _row.What;
    }
  }

  int ChooseTied() {
    int first = Pick([this](int i) { return IsFreeAtFirst(i); });
    if (first < 0) return -1;
    int second = Pick([&](int i) {
      double distance = std::hypot(_cards[first].X - _cards[i].X, _cards[first].Y - _cards[i].Y);
      return std::abs(distance - 450) < 250 && IsApart(i, Bit(first)) && IsFreeAtFirst(i);
    });
    if (second < 0) return -1;
    _cards[first].Partner = second;
    _cards[second].Partner = first;
    return second;
  }
  /// The animal sits on cards until its food, which lies elsewhere, is gone.
  int ChooseFood() {
    bool isMouse = _row.What == Kind::Mouse;
    bool isThird = std::popcount(_made) == 2;
    if (isMouse || IsFirst() || (isThird && _dice(2))) {  // three nuts are enough for two squirrels
      int animal = Pick([this](int i) { return IsFree(i) && CoversAny(i) && IsApart(i, _made); });
      if (animal < 0) return -1;
      _cards[animal].Is = _row.What;
      _animals |= Bit(animal);
    }
    return Pick([&](int i) {
      return IsApart(i, _animals) && (isMouse ? std::popcount(_board.Over[i]) == 1 : IsFreeAtFirst(i));
    });
  }
  /// No lily lies under another one, or the frog could sit on its only way out.
  int ChooseLily() {
    if (IsFirst()) {
      int frog = Pick([this](int i) { return IsFree(i); });
      if (frog < 0) return -1;
      _cards[frog].Is = Kind::Frog;
      _animals |= Bit(frog);
    }
    return Pick([this](int i) { return IsApart(i, _made | _animals) && IsFreeAtFirst(i); });
  }

  int ThrowAmount(Kind kind) {
    constexpr int kCardsToAdd[] = {1, 1, 2, 2, 2, 3, 3, 3, 4, 4, 5, 5, 6, 7, 8, 9};
    switch (kind) {
      case Kind::AddCards: return kCardsToAdd[_dice(16)];
      case Kind::Bomb: return 14 + _dice(8);
      case Kind::Changer: return _dice(2) * 2 - 1;
      default: break;
    }
    int amount = 1 + _dice(2);
    if (kind != Kind::Surprise) return amount;
    return _isKnown && _dice(2) ? _dice(FirstFixed + int(std::size(kSurprises))) : AnySurprise;
  }

  /// A plain card that fits, or -1.
  template <class F>
  int Pick(F fits) {
    std::vector<int> found;
    for (int i = 0; i < int(_cards.size()); ++i) {
      auto& card = _cards[i];
      if (card.Is == Kind::Plain && card.Partner < 0 && card.Value < 0 && fits(i)) found.push_back(i);
    }
    return found.empty() ? -1 : found[_dice(int(found.size()))];
  }

  bool IsFirst() const { return !_made; }
  bool IsFree(int i) const { return !_board.Over[i]; }
  bool IsFreeAtFirst(int i) const { return !IsFirst() || IsFree(i); }
  bool CoversAny(int i) const {
    return std::ranges::any_of(_board.Over, [i](Mask over) { return over & Bit(i); });
  }
  /// Neither lies somewhere under the other.
  bool IsApart(int i, Mask others) const {
    bool isApart = !(_board.Buried[i] & others);
    Each(others, [&](int j) { isApart = isApart && !(_board.Buried[j] & Bit(i)); });
    return isApart;
  }
  /// A big card covers what it covered before, and nothing else.
  bool CanGrow(int i) const {
    Card big{_cards[i].X, _cards[i].Y, _cards[i].Angle, Kind::Big};
    return std::ranges::all_of(_cards, [&](const Card& c) { return Touch(_cards[i], c) == Touch(big, c); });
  }

  Board& _board;
  std::vector<Card>& _cards;
  const FeatureRow& _row;
  Dice& _dice;
  const bool _isKnown;
  Mask _made = 0, _animals = 0;
};

bool Place(Board& board, const FeatureRow& row, Dice& dice, bool isKnown) {
  int count = row.Least + dice(row.Most - row.Least + 1);
  if (row.What == Kind::Code) return PlaceCode(board, count, dice, isKnown);
  if (row.What == Kind::Bones) {
    board.Bones = HasRoomForBones(board.Cards);
    return board.Bones;
  }
  SpecialCards cards(board, row, dice, isKnown);
  for (int i = 0; i < count; ++i) {
    if (!cards.MakeNext()) return false;
  }
  return row.What != Kind::Squirrel || HasEachSquirrelANut(board.Cards);
}
