/*
 * Checks where the window goes on boards larger than the screen: sideways on wide ones, page by
 * page on tall ones. The tests build a deal, play cards by their index in it and compare the
 * scroll target with figures that follow from the card positions. Undo is checked along the way,
 * since it has to bring back the window and the page counts too.
 */
#include "playfield/data/PlayfieldStates.h"
#include "playfield/obstacles/ObstacleFixture.h"

using namespace Features::Playfield;
using enum Data::Cards::CardFaceType;
using M = PlayFieldMatcher;

// The place the window is bound for. Where it stands now is scrollPlayfieldPosition, which can lag
// behind.
static glm::vec2 WindowOf(ObstacleFixture& level) { return level.World().scrollPlayfieldRecentPosition().Value; }

TEST_CASE("a wide board starts at its end nearer to the origin, one screen away from there") {
  struct Case {
    float From, To;
    int Direction;
    float End;
  };
  constexpr float kHalfCard = (180 - 3.1f) / 2;
  // The target lies 984 inside the near edge: -1000 + 984 = -16 and 1000 - 984 = 16. When both
  // edges are equally far from the origin the right one is taken: 1500 - 984 = 516.
  for (auto [from, to, direction, end] : {Case{-1000, 3000, 1, -16}, {-3000, 1000, -1, 16}, {-1500, 1500, -1, 516}}) {
    ObstacleFixture level(MakeDeal({MakeCard(SIX, {from + kHalfCard, 0}), MakeCard(SIX, {to - kHalfCard, 0})}));
    CHECK(level.World().scrollDirection().Value == direction);
    CHECK(WindowOf(level).x == doctest::Approx(end).epsilon(0.001));
    CHECK(level.World().scrollPlayfieldPosition().Value.x == doctest::Approx(end - 2048 * float(direction)));
    CHECK(level.BoardCard(direction > 0 ? 0 : 1).isAvailableToPlay());
    CHECK(level.BoardCard(direction > 0 ? 1 : 0).isUnplayableCard());
  }
}

TEST_CASE("the window follows the near edge until the far end is in view, and goes back with an undo") {
  ObstacleFixture level(MakeDeal(
      {MakeCard(SIX, {-900, 0}), MakeCard(SEVEN, {0, 0}), MakeCard(EIGHT, {1000, 0}), MakeCard(NINE, {2000, 0})}));
  auto& world = level.World();
  auto first = WindowOf(level);
  world.ReplaceScrollPlayfieldPosition(first);  // dealt, and too slow to follow
  level.Play({0});
  // The near edge passes from the card at -900 to the one at 0. Playing card 1 would move it 1000
  // further, but the far edge stops the window first.
  CHECK(WindowOf(level).x == doctest::Approx(first.x + 900));
  CHECK(!world.isScrollEnded());
  level.Undo();
  CHECK(WindowOf(level) == first);
  level.Play({0, 1});
  CHECK(world.isScrollEnded());
  CHECK(!level.BoardCard(3).isUnplayableCard());
  auto last = WindowOf(level);
  level.Play({2});
  CHECK(WindowOf(level) == last);
}

TEST_CASE("a ladder is climbed when the lowest cards of its page have left, and an undo leads down again") {
  // The faces run from six to ten, so each card can go on the one before it, beginning on a five.
  ObstacleFixture level(MakeDeal({MakeCard(SEVEN), MakeCard(SIX, {0, -60}), MakeCard(EIGHT, {400, 0}),
                                  MakeCard(NINE, {0, 1190}), MakeCard(TEN, {0, 2380})}));
  auto& world = level.World();
  auto climbed = world.GetGroup(M::AllOf(M::LadderPage, M::Collected));
  CHECK(world.GetGroup(M::LadderPage).Count() == 3);
  // Card 1 lies on card 0, so only cards 0 and 2 are at the bottom of a pile on this page.
  CHECK(world.leftLaddersOnCurrentPage().LeftLadders == 2);
  CHECK(!level.BoardCard(3).isVisibleCardView());
  level.Play({1, 0});
  CHECK(WindowOf(level).y == 0);
  level.Play({2});
  CHECK(WindowOf(level).y == 1190);
  CHECK(world.leftLaddersOnCurrentPage().LeftLadders == 1);
  CHECK(climbed.Count() == 1);
  level.Undo();
  level.Tick();
  CHECK(WindowOf(level).y == 0);
  CHECK(level.BoardCard(3).isUnplayableCard());
  CHECK(climbed.IsEmpty());
  level.Play({2, 3, 4});
  CHECK(world.isPlayfieldCleared());
}

TEST_CASE("a ladder is climbed again after an undo, wherever on their pages its cards lie") {
  struct Row {
    std::vector<float> Heights;
    int Pages;
  };
  // In the last two rows 1590 is 400 from the page middle at 1190, beyond the reach of 350, so the
  // count stops at 1.
  for (auto& row : {Row{{400, 1190, 2380}, 3}, Row{{400, 1590, 2380}, 1}, Row{{0, 1590, 2380}, 1}}) {
    std::vector<Data::Cards::CardProperty> board;
    for (float height : row.Heights) board.push_back(MakeCard(SIX, {0, height}));
    ObstacleFixture level(MakeDeal(board));
    CAPTURE(row.Heights[1]);
    for (int card : {0, 1}) {
      int pages = level.World().leftPagesOnLadderScroll().LeftPages;
      if (card == 0) CHECK(pages == row.Pages);
      level.Play({card});
      CHECK(WindowOf(level).y == 1190 * float(card + 1));
      level.Undo();
      level.Tick();
      CHECK(WindowOf(level).y == 1190 * float(card));
      CHECK(level.World().leftPagesOnLadderScroll().LeftPages == pages);
      level.Play({card});
      CHECK(WindowOf(level).y == 1190 * float(card + 1));
      // The next card is a six like the one just played, so a five has to be drawn for it to go
      // on.
      level.Draw();
    }
    level.Play({2});
    CHECK(level.World().isPlayfieldCleared());
  }
}
