/*
 * Plays a board once with a simple player and counts how many stack cards that takes. Play repeats
 * one move: cards that leave by themselves go first, then a fitting card is taken or a stack card
 * is turned, and then open bombs and changers advance. The caller's board stays as it is; _left
 * holds one bit for each card still there, and what is free is worked out from it afresh. All
 * chance comes from the dice passed in, so the order of the rolls decides the game.
 */
#include "TrialGame.h"

#include <cmath>
#include <numeric>

namespace {

constexpr int kWild = 52, kBlack = 53;  // what else can lie on the tray, after the 52 values; red follows black

// The game's default scores.
constexpr int kCardPoints = 20, kRunPoints = 10, kLeftCardPoints = 200, kWinPoints = 300, kMostWildFactor = 3;
constexpr int PointsOf(Streak streak) { return 100 * (LengthOf(streak) - 1); }

constexpr int kWildReach = 12;  // a streak's wild card comes within so many draws

// A plain player: takes any card that fits, bombs before others, and draws when none fits.
class Game {
 public:
  Game(const Board& board, Dice& dice, bool anyFaceFits = false)
      : _board(board),
        _dice(dice),
        _anyFaceFits(anyFaceFits),
        _cards(board.Cards),
        _locks(board.Locks),
        _left(~Mask(0) >> (64 - _cards.size())) {
    std::iota(_deck.begin(), _deck.end(), 0);
    // A surprise is unwrapped first, since only the kind that comes out tells whether the card
    // needs a value.
    for (auto& card : _cards) {
      if (card.Is == Kind::Surprise) Unwrap(card);
      if (card.Value < 0 && HasFace(card.Is)) card.Value = Draw();
    }
    TurnStackCard();
  }

  Trial Play() {
    for (int draws = 0, needed = 0;;) {
      Settle();
      if (!_left) return {needed, draws - _given, _points};
      Mask open = Playable();
      if (int chosen = Choose(open); chosen >= 0) {
        Take(chosen);
      } else {
        if (!open || _tray == kWild || draws > 120) return {kNever};
        TurnStackCard();
        // Cards won later cannot help an earlier draw, so the highest count is kept: after 4 draws
        // needed is 4, and if 2 cards are then won, the fifth gives 5 - 2 = 3 and needed stays 4.
        needed = std::max(needed, ++draws - _given);
      }
      // The mask is from before the move, so a bomb that this move has just uncovered does not
      // count down yet.
      if (Tick(open)) return {kExploded};
    }
  }

 private:
  int Choose(Mask open) {
    Mask fitting = 0, urgent = 0;
    Each(open, [&](int i) {
      if (!Fits(_cards[i])) return;
      fitting |= Bit(i);
      if (Kind is = _cards[i].Is; is == Kind::Bomb || is == Kind::Lily || is == Kind::Nut) urgent |= Bit(i);
    });
    if (urgent) fitting = urgent;
    if (!fitting) return -1;
    // Drops the lowest bit as often as rolled: binary 10110 with a roll of 2 leaves 10000, which
    // is card 4. A single candidate costs no roll.
    for (int skip = std::has_single_bit(fitting) ? 0 : _dice(std::popcount(fitting)); skip; --skip)
      fitting &= fitting - 1;
    return std::countr_zero(fitting);
  }
  void TurnStackCard() {
    _run = _inStreak = 0;
    _tray2 = -1;
    _wildFactor = 1;
    // The count goes down before the test, so a rolled 0 brings the wild card with the next draw
    // and 11 with the twelfth.
    if (_wildsWon && --_drawsToWild < 0) {
      _tray = kWild;
      --_wildsWon;
      _drawsToWild = _dice(kWildReach);
    } else {
      _tray = _turned < _board.Stack.size() ? _board.Stack[_turned++] : Draw();
    }
  }
  void Score(const Card& card) {
    _points += _wildFactor * kCardPoints + kRunPoints * _run++;
    if (_board.Streaks.empty()) return;
    int color = card.Is == Kind::Color ? card.Amount : ColorOf(card.Value);
    _streakColor = !_inStreak++ || color == _streakColor ? color : 0;
    Streak streak = _board.Streaks[_streaks % _board.Streaks.size()];
    if (_inStreak < LengthOf(streak)) return;
    _inStreak = 0;
    ++_streaks;
    _points += PointsOf(streak);
    int count = _streakColor ? 2 : 1;  // cards of one colour bring twice as much
    // A won wild card is counted as given too, because Play counts the turning of it as a draw.
    if (streak == Streak::Card || streak == Streak::Wild) _given += count;
    if (streak == Streak::Wild) {
      _wildsWon += count;
      _drawsToWild = _dice(kWildReach);
    }
  }
  int Count(Kind kind) const {
    int n = 0;
    Each(_left, [&](int i) { n += _cards[i].Is == kind; });
    return n;
  }
  void Unwrap(Card& card) {
    constexpr int kEach = 3;  // pleasant and unpleasant surprises
    card.Is = kSurprises[card.Amount == AnySurprise  ? _dice(2 * kEach)
                         : card.Amount == Pleasant   ? _dice(kEach)
                         : card.Amount == Unpleasant ? kEach + _dice(kEach)
                                                     : card.Amount - FirstFixed];
    // Amount told which surprise it was until here; left as it is, Tick would read it as a bomb's
    // moves and Settle as cards to add.
    card.Amount = card.Is == Kind::Bomb ? kSurpriseBombMoves : 1;
  }

  int Draw() {  // every card of a deck once, then the next deck
    if (!_inDeck) _inDeck = 52;
    // The drawn card moves behind the undrawn ones, so _deck keeps all 52 values and the next
    // round needs only _inDeck set back.
    std::swap(_deck[_dice(_inDeck)], _deck[_inDeck - 1]);
    return _deck[--_inDeck];
  }
  Mask Uncovered()
      const {  // and within the window, which shows a wide board from its left end and a tall one from below
    double x = 1e9;
    int page = kNever;
    Each(_left, [&](int i) {
      x = std::min(x, _cards[i].X);
      page = std::min(page, PageOf(_cards[i]));
    });
    Mask free = 0;
    Each(_left, [&](int i) {
      const Card& card = _cards[i];
      bool locked = !_locks.empty() && _locks[0].Holds(card);
      if (!locked && !(_board.Over[i] & _left) && card.X < x + 1850 && PageOf(card) == page) free |= Bit(i);
    });
    return free;
  }
  Mask Playable() const {
    Mask free = Uncovered(), open = 0;
    Each(free, [&](int i) {
      const Card& card = _cards[i];
      // Mice and squirrels are never taken by the player; Settle removes them. Partners open only
      // when both are free, as Take removes both.
      bool held = card.Is == Kind::Squirrel || card.Is == Kind::Mouse || (card.Is == Kind::Frog && Count(Kind::Lily)) ||
                  (card.Partner >= 0 && !(free & Bit(card.Partner)));
      if (!held) open |= Bit(i);
    });
    return open;
  }
  bool Fits(const Card& card) const {
    if (_anyFaceFits || _tray == kWild) return true;
    if (card.Is == Kind::Color) return _tray >= kBlack || ColorOf(_tray) == card.Amount;
    if (_tray >= kBlack) return ColorOf(card.Value) == _tray - kBlack + 1;
    // Suits lie 13 apart, so the remainder compares ranks alone and wraps around: 12 and 13 are
    // neighbours, and so are 0 and 51. A negative value is near nothing.
    auto near = [](int a, int b) { return a >= 0 && b >= 0 && ((a + 1 - b) % 13 == 0 || (a - 1 - b) % 13 == 0); };
    return near(card.Value, _tray) || near(card.Value2, _tray) || near(card.Value, _tray2) || near(card.Value2, _tray2);
  }

  void Take(int i) {
    const Card& card = _cards[i];
    _left &= ~Bit(i);
    Score(card);
    _tray = card.Is == Kind::Color ? kBlack + card.Amount - 1 : card.Value;
    _tray2 = card.Value2;
    if (!_locks.empty()) BreakValue(card.Value);
    // This card's bit is already cleared, so the partner's own call does not come back to it.
    if (card.Partner >= 0 && _left & Bit(card.Partner)) Take(card.Partner);
  }
  void BreakValue(int value) {
    auto& code = _locks[0].Code;
    if (auto at = std::ranges::find_if(code, [value](auto& asked) { return asked.Fits(value); }); at != code.end())
      code.erase(at);
    if (code.empty()) _locks.erase(_locks.begin());
  }
  void Settle() {  // some cards leave the board by themselves once they are free
    // A card that leaves can uncover others, so the passes go on until one removes nothing.
    for (Mask before = 0; before != _left;) {
      before = _left;
      Each(Uncovered(), [&](int i) {
        Card& card = _cards[i];
        if (card.Is == Kind::Reflection && card.Value < 0) card.Value = _tray < kWild ? _tray : _dice(52);
        if (card.Is == Kind::Wild) {
          _tray = kWild;
          _tray2 = -1;
          _wildFactor = std::min(_wildFactor + 1, kMostWildFactor);
        }
        if (card.Is == Kind::AddCards) _given += card.Amount;
        // Both counts are taken anew for each mouse: with 2 mice and 1 cheese left, one mouse
        // goes, and then 1 < 1 keeps the other.
        bool fed = card.Is == Kind::Mouse ? Count(Kind::Cheese) < Count(Kind::Mouse)
                                          : card.Is == Kind::Squirrel && !Count(Kind::Nut);
        if (fed || card.Is == Kind::Wild || card.Is == Kind::AddCards || card.Is == Kind::Cheese) _left &= ~Bit(i);
      });
    }
  }
  bool Tick(Mask open) {  // after every move; true when a bomb goes off
    bool exploded = false;
    Each(open & _left, [&](int i) {
      Card& card = _cards[i];
      if (card.Is == Kind::Bomb && --card.Amount == 0) exploded = !_anyFaceFits;
      // Keeps the suit and turns the rank: 25 with an Amount of 1 becomes 13, and 0 with -1
      // becomes 12; the added 13 keeps the remainder from going negative.
      if (card.Is == Kind::Changer) card.Value = card.Value / 13 * 13 + (card.Value + card.Amount + 13) % 13;
    });
    return exploded;
  }

  const Board& _board;
  Dice& _dice;
  bool _anyFaceFits;
  std::vector<Card> _cards;
  std::vector<Lock> _locks;  // those that are left, with what is left of their codes
  Mask _left;
  std::array<int, 52> _deck;
  int _inDeck = 52, _tray = 0, _tray2 = -1;
  std::size_t _turned = 0;                          // cards of a stack that was made by hand
  int _given = 0, _wildsWon = 0, _drawsToWild = 0;  // what the stack gains
  int _points = 0, _run = 0, _wildFactor = 1;
  std::size_t _streaks = 0;
  int _inStreak = 0, _streakColor = 0;
};

}  // namespace

// Uses Spent, not Needed, because cards won late are still in the stack at the end: 20 cards with
// 15 spent bring 5 * 200 + 300 on top of Points.
int Trial::PointsOfWin(int stack) const { return Points + kLeftCardPoints * (stack - Spent) + kWinPoints; }

Trial PlayOnce(const Board& board, Dice& dice, bool anyFaceFits) { return Game(board, dice, anyFaceFits).Play(); }

Trials PlayAll(const Board& board, Dice& dice) {
  Trials games;
  for (auto& game : games) game = PlayOnce(board, dice);
  // kNever and kExploded are larger than any real count and end up last, so the Needed at index
  // 119 is the stack that is enough for half of the 240 games.
  std::ranges::sort(games, {}, &Trial::Needed);
  return games;
}

int FullScoreOf(const Board& board) {
  return kCardPoints * int(std::ssize(board.Cards) - std::ranges::count(board.Cards, Kind::Wild, &Card::Is));
}
