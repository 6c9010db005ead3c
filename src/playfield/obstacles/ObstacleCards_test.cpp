/*
 * Plays small deals with bombs, ropes, code breakers, value changers, reflection and surprise
 * cards, and reads the outcome from components of the world. Several cases undo a move as well,
 * because obstacles keep counters and links that must come back together with the cards. The last
 * case mixes obstacles on random boards and leaves the comparison to CheckUndoInRandomGame.
 */
#include <set>

#include "ecs/components/Finish.h"
#include "playfield/boosters/undo/UndoProof.h"
#include "playfield/obstacles/ObstacleFixture.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::CodeBreaker::DirectionType;
using enum CardFaceType;
using M = PlayFieldMatcher;

// Code breakers are numbered in the order of their group. In the result -1 stands for a value not
// yet broken, another number for the card that broke it. An index past the last breaker gives an
// empty list.
static std::vector<int> BrokenBy(ObstacleFixture& level, int index) {
  for (auto& codeBreaker : level.World().GetGroup(M::CodeBreaker)) {
    if (index-- == 0) return codeBreaker.codeBreakerElementBreakingCardsIds().Value;
  }
  return {};
}

TEST_CASE("a bomb counts the moves made while it lies free, and ends the level at zero") {
  ObstacleFixture level(
      MakeDeal({WithBomb(2, MakeCard(KING)), MakeCard(SIX, {0, -60}), WithBomb(2, MakeCard(SEVEN, {400, 0}))}));
  auto &covered = level.BoardCard(0), &open = level.BoardCard(2);
  level.Play({1});
  CHECK(covered.bomb().LeftMovesToExplode == 2);
  CHECK(open.bomb().LeftMovesToExplode == 1);
  level.Play({2});  // in the last moment
  CHECK(!open.hasBomb());
  level.Undo();
  CHECK(open.bomb().LeftMovesToExplode == 1);
  CHECK(covered.bomb().LeftMovesToExplode == 2);
  // The open bomb has one move left, so the level would end here if buying a wild counted as a
  // move. Drawing does count.
  level.BuyWild();
  CHECK(!level.World().isRequestFinish());
  level.Undo();
  level.Draw();
  CHECK(level.World().isBombFinish());
  // This is where the open bomb lies; the covered one still had a move left.
  CHECK(level.World().flyoutPosition().Position.x == 400);
  CHECK(open.isCardExplodeResistance());
}

TEST_CASE("tied cards wait for each other, leave together as one move and come back together") {
  auto deal = MakeDeal(
      {MakeCard(SEVEN, {-400, 0}), MakeCard(KING), MakeCard(SIX, {0, -60}), WithBomb(9, MakeCard(KING, {400, 0}))});
  Tie(deal, 0, 1);
  deal.Playfield[1].RopeLengthFactor = 1.5f;
  deal.Playfield[3].ConnectedCardIndex = 17;  // no such card
  ObstacleFixture level(deal);
  auto ropes = level.World().GetGroup(M::RopeCardIds);
  // Card 3 names a partner that is not in the deal, so only the pair 0 and 1 gets a rope.
  REQUIRE(ropes.Count() == 1);
  CHECK(ropes.First()->ropeLengthFactor().Value == 1.5f);
  CHECK(level.BoardCard(0).isUnplayableCard());
  level.Play({2, 0});
  // The king follows the seven to the tray although their values are not neighbours. The bomb
  // falls from 9 to 7: one for the six, one for the pair.
  CHECK(&level.Tray() == &level.BoardCard(1));
  CHECK(level.BoardCard(3).bomb().LeftMovesToExplode == 7);
  level.Undo();
  CHECK(&level.Tray() == &level.BoardCard(2));
  CHECK(level.BoardCard(0).isAvailableToPlay());
  CHECK(!level.BoardCard(1).hasPlayedCard());
}

TEST_CASE("a played card breaks one value, in the first code breaker that is free") {
  auto big = MakeCard(SIX, {-300, 0});
  big.CardSuit = CardSuitType::HEARTS;
  big.CardFace2 = NINE;
  big.CardSuit2 = CardSuitType::SPADES;
  auto deal = MakeDeal({big, MakeCard(SEVEN), MakeCard(EIGHT, {400, 0}), MakeCard(NINE, {800, 0})});
  CardValue sixOfSpades{.CardSuit = CardSuitType::SPADES, .CardFace = SIX},
      black{.CardColor = CardSuitColorType::BLACK};
  // The breaker at 200 locks what lies to its right, the other breaker included. The one at 600
  // locks the nine at 800.
  deal.CodeBreakers = {{DirectionType::RIGHT, {600, 0}, {black}},
                       {DirectionType::RIGHT, {200, 0}, {black, sixOfSpades}}};
  ObstacleFixture level(deal);
  level.Play({0});
  // The six of one half and the spade of the other together match the six of spades. Black would
  // fit the nine of spades too, but stays for the next card.
  CHECK(BrokenBy(level, 1) == std::vector{-1, 0});
  CHECK(level.BoardCard(2).isUnplayableCard());
  level.Play({1});
  CHECK(BrokenBy(level, 0) == std::vector{-1});  // it lay behind the other one
  CHECK(level.BoardCard(2).isAvailableToPlay());
  CHECK(level.BoardCard(3).isUnplayableCard());
  level.Undo();
  CHECK(BrokenBy(level, 1) == std::vector{-1, 0});
  CHECK(level.BoardCard(2).isUnplayableCard());
  level.Play({1, 2, 3});
  CHECK(level.World().isPlayfieldCleared());
  CHECK(!level.World().isCodeBreakerUnsolvable());
}

TEST_CASE("a level ends when only locked cards are left") {
  auto deal = MakeDeal({MakeCard(SEVEN, {-400, 0}), MakeCard(SIX, {400, 0})});
  // The deal has no king and the seven is locked, so the board has nothing to play once the six
  // has left.
  deal.CodeBreakers = {{DirectionType::LEFT, {0, 0}, {{.CardFace = KING}}}};
  ObstacleFixture level(deal);
  level.Play({1});
  CHECK(level.World().isCodeBreakerUnsolvable());
  CHECK(level.World().isRequestFinish());
}

TEST_CASE("open value changers step with every move, also on a rope, and step back with its undo") {
  using enum CardChangerType;
  auto deal =
      MakeDeal({WithChanger(FACE_INC, MakeCard(KING, {-800, 0})), WithChanger(FACE_DEC, MakeCard(ACE, {-400, 0})),
                WithChanger(FACE_INC, MakeCard(TEN)), MakeCard(TWO, {0, -60}),
                WithChanger(SUIT_INC, MakeCard(TEN, {300, 0})), WithChanger(FACE_INC, MakeCard(TEN, {800, 0}))});
  Tie(deal, 1, 2);
  deal.CodeBreakers = {{DirectionType::RIGHT, {600, 0}, {{.CardFace = KING}}}};
  ObstacleFixture level(deal);
  auto faces = [&] {
    std::vector<CardFaceType> all;
    for (int i : {0, 1, 2, 4, 5}) all.push_back(level.BoardCard(i).classicCard().CardFace);
    return all;
  };
  auto dealt = faces();
  level.Draw();
  // King and ace step round the ends of the row, the ace even though its partner is still covered.
  // The covered ten and the one behind the code breaker stay. The ten at 300 changes its suit,
  // which this list does not show.
  CHECK(faces() == std::vector{ACE, KING, TEN, TEN, TEN});
  level.Undo();
  CHECK(faces() == dealt);
}

TEST_CASE("an open reflection card mirrors the classic card that has landed on the tray") {
  ObstacleFixture level(MakeDeal({With(CardAddonType::REFLECTION, MakeCard(NONE)), MakeCard(SIX, {400, 0})}));
  auto land = [&] {
    // The mark is set by hand: after Play alone the reflection still shows the five.
    level.Tray().isPlacedOnCurrentTrayPos(true);
    level.Tick();
    return level.BoardCard(0).reflectionCard().CardFace;
  };
  CHECK(land() == FIVE);
  level.Play({1});
  CHECK(level.BoardCard(0).reflectionCard().CardFace == FIVE);
  CHECK(land() == SIX);
  level.BuyWild();
  CHECK(land() == NONE);
}

TEST_CASE("surprise cards become only what the player knows, and three unlucky ones turn one of the first two") {
  auto deal = MakeDeal({});
  for (int i = 0; i < 4; ++i) deal.Playfield.push_back(With(CardAddonType::SURPRISE, MakeCard(SIX, {0, i * -40})));
  deal.Playfield.push_back(MakeCard(KING, {0, -100}));
  deal.Playfield[3].SurpriseStrategy = SurpriseStrategy::FIXED;
  deal.Playfield[3].SurpriseType = SurpriseType::REFLECTION;
  // With a ratio of 0 the random cards come out unlucky, and a fixed reflection does not count as
  // luck, so one of the three is redrawn.
  deal.SurpriseCards.emplace().PositiveRatio = 0;
  ObstacleFixture level(deal);
  std::set<SurpriseType> seen;
  for (int game = 0; game < 30; ++game) {
    level.Restart();
    auto isPleasant = [&](int i) { return level.BoardCard(i).isExtraCard(); };
    CHECK(isPleasant(0) != isPleasant(1));
    CHECK(!isPleasant(2));
    CHECK(level.BoardCard(3).hasReflectionCard());
    for (size_t i = 0; i < 3; ++i) seen.insert(level.Deal->Playfield[i].SurpriseType);
  }
  using enum SurpriseType;
  CHECK(seen == std::set{WILD, ADD_CARDS, VALUE_CHANGER, SUICIDE});
}

TEST_CASE("with any obstacles, on a plain, wide or tall board, a move and its undo leave the world as it was") {
  int undos = 0, solved = 0, moved = 0;
  for (int seed = 1; seed <= 30; ++seed) {
    Random random(seed);
    bool isWide = seed % 3 == 1, isTall = seed % 3 == 2;
    auto deal = MakeDeal({});
    deal.Stack.resize(30, MakeCard(FIVE));
    for (int pile = 0; pile < 8; ++pile) {
      // A tall board has columns at -400, 0 and 400 on pages at 0, 1190 and 2380. A wide one has
      // piles from -800 to 2000, a plain one from -800 to 740.
      glm::vec2 foot =
          isTall ? glm::vec2(pile % 3 * 400 - 400, pile / 3 * 1190) : glm::vec2(pile * (isWide ? 400 : 220) - 800, 0);
      for (int row = 0; row < 3; ++row) {
        auto card = MakeCard(CardFaceType(int(FOUR) + random.Next(0, 3)), foot - glm::vec2(0, row * 60));
        int kind = random.Next(0, 8);
        if (kind == 0) card = WithBomb(random.Next(10, 30), card);
        if (kind == 1) card = WithChanger(CardChangerType(random.Next(1, 3)), card);
        if (kind == 2 && row < 2) card = With(CardAddonType::SURPRISE, card);
        deal.Playfield.push_back(card);
      }
    }
    // Cards 2 and 5 are the top cards of the first two piles and can't be surprise cards, so they
    // are always tied. Cards 9 and 13 lie deeper and may be.
    for (auto [first, second] : {std::pair(2, 5), {9, 13}}) {
      if (!deal.Playfield[size_t(first)].IsSurpriseCard() && !deal.Playfield[size_t(second)].IsSurpriseCard())
        Tie(deal, first, second);
    }
    deal.CodeBreakers = {{DirectionType::RIGHT, {190, 0}, {{.CardFace = FOUR}, {.CardSuit = CardSuitType::CLUBS}}}};
    ObstacleFixture level(deal);
    undos += CheckUndoInRandomGame(level, seed);
    solved += level.World().GetGroup(M::CodeBreaker).First()->isHiddenCard();
    moved += (isWide || isTall) && glm::length(level.World().scrollPlayfieldRecentPosition().Value) > 400;
  }
  // These floors keep the test from passing on games that hardly move, solve no code breaker or
  // never scroll.
  CHECK(undos > 300);
  CHECK(solved > 10);
  CHECK(moved > 5);
}
