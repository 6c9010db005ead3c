// What the entity library costs beside plain arrays that do the same work in the same run. Fails when it is too much.
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <new>

#include "ecs/Collector.h"
#include "ecs/PlayField.h"
#include "ecs/components/Cards.h"

using namespace Common::Ecs;
using M = PlayFieldMatcher;
using Features::Playfield::Data::Cards::CardFaceType;
using Features::Playfield::Data::Cards::CardSuitType;

// Counts each call of the plain operator new in the process; the default array form ends up there
// too. Patience compares two readings of it.
static long gAllocations = 0;
void* operator new(std::size_t size) {
  ++gAllocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
// Both forms of delete are replaced along with new, since memory from malloc has to go back
// through free.
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {
/// Nanoseconds of one call in the best of nine runs: a busy machine disturbs some of them.
template <class F>
double TimeOf(int calls, F run) {
  // The number of calls is how many operations one run holds: Flags passes 2 * 1000 * 100 =
  // 200,000. Patience passes 1 and divides by its ticks later.
  double best = 1e18;
  for (int i = 0; i < 9; ++i) {
    auto start = std::chrono::steady_clock::now();
    run();
    best = std::min(best, std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count());
  }
  return best / calls;
}

int gMissed = 0;
// The limit is a ratio and not a time, so that it depends less on the machine: 200 ns beside a
// floor of 10 ns is 20 times and passes a limit of 25.
void Report(const char* what, double ours, double floor, double limit) {
  double ratio = ours / floor;
  gMissed += ratio > limit;
  std::printf("%-52s %8.1f ns, arrays %6.1f ns: %5.1f times (at most %.0f)%s\n", what, ours, floor, ratio, limit,
              ratio > limit ? "  MISSED" : "");
}

// ---- a flag, with one handler that hears of it
void Flags() {
  constexpr int kCards = 1000, kRounds = 100;
  long heard = 0;
  auto hear = [&](int card) {
    heard += card & 1;
    // Emits no instruction, but makes the compiler believe that the counter is read here, so it
    // cannot drop or merge the counting.
    asm volatile("" ::"r"(&heard) : "memory");
  };

  std::vector<unsigned char> flag(kCards), isCard(kCards, 1);
  // A dense list of members, with the place of each card in it, so that a card joins or leaves in
  // constant time.
  std::vector<int> place(kCards), members;
  double floor = TimeOf(2 * kCards * kRounds, [&] {
    for (int round = 0; round < kRounds; ++round) {
      for (int i = 0; i < kCards; ++i) {
        flag[i] = 1;
        if (!isCard[i]) continue;
        place[i] = int(members.size());
        members.push_back(i);
        hear(i);
      }
      for (int i = 0; i < kCards; ++i) {
        flag[i] = 0;
        if (!isCard[i]) continue;
        // The last member fills the gap. When card 0 leaves a list of 0 to 999, card 999 moves to
        // place 0 and its entry in place follows. Without that entry its own removal would hit the
        // wrong member.
        int last = members.back();
        members[place[i]] = last;
        place[last] = place[i];
        members.pop_back();
        hear(i);
      }
    }
  });

  PlayFieldContext context;
  auto tapped = context.GetGroup(M::AllOf(M::PlayfieldCard, M::Tap));
  // The subscription has to live as long as the measurement, or nobody would hear of the changes.
  auto subscription = tapped.OnAddedOrRemoved([&](PlayFieldEntity& card) { hear(card.CreationIndex()); });
  std::vector<PlayFieldEntity*> cards;
  for (int i = 0; i < kCards; ++i) {
    cards.push_back(&context.CreateEntity());
    // Set before the timing, so that from here on isTap alone decides whether a card is in the
    // group. Each of the two loops below therefore causes one change for each card.
    cards.back()->isPlayfieldCard(true);
  }
  double ours = TimeOf(2 * kCards * kRounds, [&] {
    for (int round = 0; round < kRounds; ++round) {
      for (auto* card : cards) card->isTap(true);
      for (auto* card : cards) card->isTap(false);
    }
  });
  Report("a flag set or cleared, one handler told", ours, floor, 25);
}

// ---- an entity of four kinds made and destroyed
void Entities() {
  constexpr int kCards = 1000, kRounds = 20;
  struct Card {
    int Order, Face, Suit, Id;
    bool IsOpened;
  };
  // Lives outside the timed work and keeps its capacity, so growing burdens only the first of the
  // nine runs, and the best one counts.
  std::vector<Card> made;
  double floor = TimeOf(kCards * kRounds, [&] {
    for (int round = 0; round < kRounds; ++round) {
      for (int i = 0; i < kCards; ++i) {
        made.push_back({i, i % 13, 0, i, true});
        asm volatile("" ::"r"(made.data()) : "memory");
      }
      while (!made.empty()) {
        made.pop_back();
        asm volatile("" ::"r"(made.data()) : "memory");
      }
    }
  });

  PlayFieldContext context;
  context.GetGroup(M::AllOf(M::StackCard, M::Opened));
  std::vector<PlayFieldEntity*> cards;
  double ours = TimeOf(kCards * kRounds, [&] {
    for (int round = 0; round < kRounds; ++round) {
      for (int i = 0; i < kCards; ++i) {
        auto& card = context.CreateEntity();
        card.AddStackCard(i);
        card.AddClassicCard(CardFaceType(i % 13), CardSuitType(0));
        card.AddTestId(i);
        card.isOpened(true);
        cards.push_back(&card);
      }
      for (auto* card : cards) context.Destroy(*card);
      cards.clear();
    }
  });
  Report("an entity of four kinds made and destroyed", ours, floor, 80);
}

// ---- a toy patience: 30 board cards in 5 rows of 6, each below the top row covered by two of the next, and 20 stock
// cards. A free board card one rank from the tray card is played, the first one first; else a stock card is drawn.
using Deal = std::array<std::uint8_t, 50>;
// The same number gives the same deal, so that both sides play equal games. The 1 keeps game 0
// from starting at zero, a state this generator never leaves; the first four numbers are dropped
// because a state with few bits set needs some steps to mix.
Deal DealOf(std::uint64_t number) {
  std::uint64_t state = number * 0x9E3779B97F4A7C15ull + 1;
  auto next = [&] {
    state ^= state << 13;
    state ^= state >> 7;
    return state ^= state << 17;
  };
  for (int i = 0; i < 4; ++i) next();
  Deal deal;
  for (auto& rank : deal) rank = next() % 13;
  return deal;
}
// Ranks form a ring of 13, so 0 and 12 are neighbours at distance 12. Equal ranks do not fit.
bool Fits(int a, int b) {
  int distance = std::abs(a - b);
  return distance == 1 || distance == 12;
}
struct Totals {
  long Wins = 0, Left = 0, Ticks = 0;
  bool operator==(const Totals&) const = default;
};

// The floor, and also the reference for the result: Game must reach the same totals, so a change
// of the rules has to be made in both.
Totals PlayOnArrays(int games) {
  Totals totals;
  for (int game = 0; game < games; ++game) {
    Deal deal = DealOf(std::uint64_t(game));
    std::uint8_t covers[30];
    bool played[30] = {};
    // Counts the unplayed cards that cover card i. Cards 24 to 29 are the last row and start free.
    for (int i = 0; i < 30; ++i) covers[i] = i < 24 ? 2 : 0;
    // Card 30 lies on the tray from the start, which leaves 19 cards to draw, 31 to 49.
    int tray = deal[30], next = 31, left = 30;
    for (;;) {
      ++totals.Ticks;
      int card = 0;
      while (card < 30 && (played[card] || covers[card] || !Fits(deal[card], tray))) ++card;
      if (card < 30) {
        played[card] = true;
        tray = deal[card];
        // Takes one cover from each of the two cards above. Card 13 (row 2, column 1) uncovers 7
        // and 6; at column 0 the row wraps, so card 12 uncovers 6 and 11.
        if (int row = card / 6, column = card % 6; row > 0) {
          --covers[(row - 1) * 6 + column];
          --covers[(row - 1) * 6 + (column + 5) % 6];
        }
        if (!--left) {
          ++totals.Wins;
          break;
        }
      } else if (next < 50) {
        tray = deal[next++];
      } else {
        // The tick in which nothing could be done has been counted already; Game::Play counts it
        // too.
        break;
      }
    }
    totals.Left += left;
  }
  return totals;
}

// Plays the rules of PlayOnArrays through entities, groups and a collector. One Game plays all
// deals, so the context and its groups are used again from game to game.
class Game {
 public:
  Game() {
    // Idle ones, half of them beside kinds that do change.
    std::array changing{M::PlayedCard, M::AvailableToPlay, M::TrayCard, M::Opened, M::Tap};
    for (int i = 0; i < 58; ++i) {
      // These collectors stand for handlers that watch but are never concerned. Play aborts when
      // one of them has caught something.
      _idle.push_back(std::make_unique<Collector>(
          _context, std::initializer_list<Trigger>{
                        M::AllOf(i % 2 ? Kind(changing[i % 5]) : Kind(200 + i), Kind(140 + i)).Added()}));
    }
  }

  void Play(const Deal& deal, Totals& totals) {
    Start(deal);
    // The order within a tick matters: Choose decides, Draw or PlayTapped acts on it, Open frees
    // cards by what was played, and MarkAvailable reads both the new tray card and the opened
    // cards for the next Choose.
    for (_left = 30;;) {
      ++totals.Ticks;
      bool acted = Choose();
      Draw();
      PlayTapped();
      Open();
      MarkAvailable();
      for (auto& collector : _idle) {
        if (!collector->IsEmpty()) std::abort();
      }
      // Left standing, it would make Draw take a stock card in the next tick even when a board
      // card is played.
      _context.isRequiredNextStackCard(false);
      if (!_left) ++totals.Wins;
      if (!_left || !acted) break;
    }
    totals.Left += _left;
  }

 private:
  void Start(const Deal& deal) {
    _context.Reset();
    _cards.clear();
    // The position in _cards is the card's number, and the lists of locks hold these numbers.
    for (int i = 0; i < 50; ++i) {
      auto& card = _context.CreateEntity();
      _cards.push_back(&card);
      card.AddClassicCard(CardFaceType(deal[i]), CardSuitType(0));
      if (i >= 30) {
        card.AddStackCard(i - 30);
        continue;
      }
      card.isPlayfieldCard(true);
      card.AddCardSortingOrder(i);
      int row = i / 6, column = i % 6;
      // Card 7 (row 1, column 1) is locked by 13 and 14, and locks 1 and 0. The two lists must
      // mirror each other: Open finds cards through the one and checks them through the other.
      if (row < 4) {
        _ids = {(row + 1) * 6 + column, (row + 1) * 6 + (column + 1) % 6};
        card.AddLockedByCards(_ids);
      } else {
        card.isOpened(true);
      }
      if (row > 0) {
        _ids = {(row - 1) * 6 + column, (row - 1) * 6 + (column + 5) % 6};
        card.AddLocksCards(_ids);
      }
    }
    // Has to come before MarkAvailable, which needs a tray card. Being marked as played also takes
    // card 30 out of _stock.
    PutOnTray(*_cards[30]);
    Open();
    MarkAvailable();
  }
  bool Choose() {
    PlayFieldEntity* first = nullptr;
    for (auto& card : _available) {
      // Searches for the lowest order instead of relying on the group's own, so that the choice
      // equals the scan from card 0 in PlayOnArrays.
      if (!first || card.cardSortingOrder().Value < first->cardSortingOrder().Value) first = &card;
    }
    if (first) {
      first->isTap(true);
    } else if (!_stock.IsEmpty()) {
      _context.isRequiredNextStackCard(true);
    }
    return first || !_stock.IsEmpty();
  }
  void Draw() {
    // First can be dereferenced here because Choose sets the flag only while the stock has a card.
    if (_context.isRequiredNextStackCard()) PutOnTray(*_stock.First());
  }
  void PlayTapped() {
    auto* card = _tapped.First();
    if (!card) return;
    PutOnTray(*card);
    card->isTap(false);
    --_left;
  }
  void PutOnTray(PlayFieldEntity& card) {
    card.AddPlayedCard(0, 0);
    // The old card gives up the flag before the new one gets it, so there are never two tray
    // cards.
    if (auto* tray = _context.trayCardEntity()) tray->isTrayCard(false);
    card.isTrayCard(true);
  }
  void Open() {
    if (_played.IsEmpty()) return;
    Collector::Taken taken(_played);
    for (auto* entity : taken.Entities()) {
      auto& card = static_cast<PlayFieldEntity&>(*entity);
      // Stock cards and the top row lock nothing.
      if (!card.isPlayfieldCard() || !card.hasLocksCards()) continue;
      for (int id : card.locksCards().EntitiesCreationIndex) {
        // Opens a card only when all that lock it are played: after 13 alone card 7 stays closed,
        // until 14 is played as well.
        _cards[id]->isOpened(std::ranges::all_of(_cards[id]->lockedByCards().EntitiesCreationIndex,
                                                 [&](int by) { return _cards[by]->hasPlayedCard(); }));
      }
    }
  }
  void MarkAvailable() {
    int tray = int(_context.trayCardEntity()->classicCard().CardFace);
    // Goes through the whole board, since a new tray card can change the answer for each card.
    // Setting this flag during the loop does not change _board, which asks only for PlayfieldCard.
    for (auto& card : _board) {
      card.isAvailableToPlay(card.isOpened() && !card.hasPlayedCard() && Fits(int(card.classicCard().CardFace), tray));
    }
  }

  // Must stay the first member: the groups and collectors below are made from it and have to be
  // destroyed before it.
  PlayFieldContext _context;
  PlayFieldGroup _available = _context.GetGroup(M::AllOf(M::PlayfieldCard, M::AvailableToPlay));
  PlayFieldGroup _stock = _context.GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard));
  PlayFieldGroup _tapped = _context.GetGroup(M::AllOf(M::Tap, M::AvailableToPlay));
  PlayFieldGroup _board = _context.GetGroup(M::PlayfieldCard);
  Collector _played{_context, {M::AllOf(M::PlayedCard).AddedOrRemoved()}};
  std::vector<std::unique_ptr<Collector>> _idle;
  std::vector<PlayFieldEntity*> _cards;
  // A member so that its capacity is used again; a new vector for each card would break the rule
  // of no allocations.
  std::vector<int> _ids;
  int _left = 0;
};

void Patience() {
  constexpr int kGames = 20000;
  Totals onArrays, played;
  double floor = TimeOf(1, [&] { onArrays = PlayOnArrays(kGames); });
  Game game;
  long allocations = 0;
  double ours = TimeOf(1, [&] {
    // Begun anew in each of the nine runs, so what is checked below is the last one. Earlier runs
    // may allocate while storage grows.
    played = {};
    allocations = gAllocations;
    for (int i = 0; i < kGames; ++i) game.Play(DealOf(std::uint64_t(i)), played);
    allocations = gAllocations - allocations;
  });
  Report("a tick of the toy patience", ours / double(played.Ticks), floor / double(onArrays.Ticks), 15);
  std::printf("  %ld won, %ld cards left, %ld ticks, %ld allocations\n", played.Wins, played.Left, played.Ticks,
              allocations);
  // Agreement alone would not show a change made to both sides; the fixed totals do. They hold for
  // these 20,000 deals and rules, and change with either.
  if (played != onArrays || played != Totals{44, 304241, 695654} || allocations) {
    std::printf("  WRONG: 44 won, 304241 left, 695654 ticks and no allocation were expected\n");
    ++gMissed;
  }
}
}  // namespace

int main() {
  Flags();
  Entities();
  Patience();
  return gMissed;
}
