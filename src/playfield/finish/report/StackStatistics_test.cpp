/*
 * Plays a tiny deal through BoosterFixture and checks two counters of the stack after draws and
 * undos, with the two systems that compute them bound before the level starts.
 */
#include <doctest/doctest.h>

#include "playfield/boosters/BoosterFixture.h"
#include "playfield/core/Counters.h"
#include "playfield/finish/report/StackStatisticsSystems.h"

using namespace Features::Playfield;
using enum Data::Cards::CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

TEST_CASE("the stack's playable share and longest dry run follow draws and undos") {
  Data::LevelPropertyBase deal;
  deal.Playfield = {MakeCard(SIX)};
  for (auto face : {FIVE, KING, TWO, SEVEN, NINE}) deal.Stack.push_back(MakeCard(face));
  BoosterFixture level(deal);
  Common::Ecs::Installer::BindEcsSystems<Events::UpdateOpenedStackCardStatusSystem,
                                         Events::CalculateUnplayableCardSequenceSystem>(*level.Services);
  level.Start({CoreFeature, UndoFeature, PlayfieldEventFeature});
  auto figures = [&world = level.World()] {
    return std::pair(Extensions::Counted(world, PlayFieldMatcher::PercentageOfPlayableCardsInStack),
                     Extensions::Counted(world, PlayFieldMatcher::HighestUnplayableCardsInRow));
  };
  level.Tap(level.BoardCard(0));
  level.Undo();
  CHECK(figures() == std::pair(100, 0));
  for (int i = 0; i < 4; ++i) level.Draw();
  // Five cards are open, the first one and four drawn. FIVE and SEVEN go with the SIX on the
  // board, so 2 of 5 make 40, and KING and TWO are the run of 2.
  CHECK(figures() == std::pair(40, 2));
  level.Undo();
  // NINE goes back, which leaves 2 of 4.
  CHECK(figures() == std::pair(50, 2));
}
