#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <random>
#include <string>
#include <vector>

/// The same throws on every machine, which the standard distributions don't promise.
struct Dice {
  std::mt19937_64 Source;
  explicit Dice(std::uint64_t seed = 0) : Source(seed) {}
  int operator()(int end) { return int(Source() >> 33) % end; }
  template <class T>
  void Shuffle(std::vector<T>& v) {
    for (int i = int(v.size()); i > 1; --i) std::swap(v[i - 1], v[(*this)(i)]);
  }
};

enum class Kind {
  // cards with a face
  Plain,
  Changer,
  Bomb,
  Nut,
  Lily,
  Frog,
  Surprise,
  Big,
  // cards without a face
  Squirrel,
  Mouse,
  Cheese,
  Reflection,
  Wild,
  AddCards,
  Color,
  // what else a board can have
  Rope,
  Scroll,
  Code,
  Bones,
  Ladder
};
constexpr bool HasFace(Kind kind) { return kind < Kind::Squirrel; }

struct Card {
  double X = 0, Y = 0, Angle = 0;  // board units from the window's middle, y upwards; degrees
  Kind Is = Kind::Plain;
  int Amount = 0;    // moves of a bomb, cards that are added, step of a value changer, 1 black or 2 red, a Surprise
  int Partner = -1;  // tied to this card by a rope
  int Value = -1;    // suit * 13 + face where the level fixes it; else every game draws one
  int Value2 = -1;   // of a big card
};

/// What a surprise card turns into: its Amount.
enum Surprise { AnySurprise, Pleasant, Unpleasant, FirstFixed };  // from FirstFixed on, one of kSurprises
inline constexpr Kind kSurprises[] = {Kind::Wild,    Kind::AddCards, Kind::Color,
                                      Kind::Changer, Kind::Bomb,     Kind::Reflection};
inline constexpr int kSurpriseBombMoves = 17;

constexpr int ColorOf(int value) { return value / 13 % 3 ? 2 : 1; }  // clubs and spades are black

/// One value of a code: what it has in common with its key card.
struct CodeValue {
  enum Asked { FaceAndSuit, Face, Suit, Color } Asks = Face;
  int Key = 0;  // a card's value
  bool AsksFace() const { return Asks == FaceAndSuit || Asks == Face; }
  bool AsksSuit() const { return Asks == FaceAndSuit || Asks == Suit; }
  bool Fits(int value) const {
    return value >= 0 && (!AsksFace() || value % 13 == Key % 13) && (!AsksSuit() || value / 13 == Key / 13) &&
           (Asks != Color || ColorOf(value) == ColorOf(Key));
  }
};

struct Lock {  // a code breaker: the cards on one side wait until its values were played on the other
  double X = 0;
  bool HoldsLeft = false;
  std::vector<CodeValue> Code;
  bool Holds(const Card& card) const { return HoldsLeft ? card.X < X : card.X > X; }
};

/// What so many cards in a row bring.
enum class Streak { Card, FewCoins, Coins, ManyCoins, Wild };
constexpr int LengthOf(Streak streak) { return streak == Streak::Card ? 5 : streak == Streak::Wild ? 6 : 4; }
using Streaks = std::vector<Streak>;  // one after the other; the last leads back to the first
inline const Streaks kFirstStreaks{Streak::Card,  Streak::FewCoins, Streak::Card,
                                   Streak::Coins, Streak::Wild,     Streak::ManyCoins};

struct Shape {
  std::string Name;
  std::vector<Card> Cards;  // a later card lies above an earlier one
  ::Streaks Streaks = kFirstStreaks;
  int Effort = 0;  // stack cards that an even game takes
  // Only a deal that is made by hand, whose cards have their values, has the rest.
  int Level = 0;           // 0 for a lesson
  std::string Lesson;      // the record of the feature that it teaches; empty for a level
  std::vector<int> Stack;  // values; the first one lies on the tray
  bool Bones = false;
  bool IsMadeByHand() const { return !Stack.empty(); }
};

using Mask = std::uint64_t;  // a set of board cards, at most 64
constexpr Mask Bit(int i) { return Mask(1) << i; }
template <class F>
void Each(Mask set, F f) {
  for (; set; set &= set - 1) f(std::countr_zero(set));
}

struct Board : Shape {
  explicit Board(Shape shape = {}) : Shape(std::move(shape)) { Pile(); }
  void Pile();               // again after cards moved or grew
  std::vector<Mask> Over;    // the cards that lie on a card
  std::vector<Mask> Buried;  // these, those on them, and so on
  std::vector<Lock> Locks;   // each lies behind the one before
};

inline constexpr double kPageHeight = 1190;  // of a ladder
inline int PageOf(const Card& card) { return int(card.Y / kPageHeight + 0.5); }
/// Left and right change places.
void Mirror(std::vector<Card>& cards);
/// Whether their outlines meet, so that one covers the other.
bool Touch(const Card& a, const Card& b);
/// The lowest and the highest x of their outlines.
std::pair<double, double> SpanOf(const std::vector<Card>& cards);
