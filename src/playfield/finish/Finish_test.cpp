#include "ecs/components/Finish.h"

#include <doctest/doctest.h>

#include "ecs/components/Boosters.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/finish/LevelEndSystems.h"

using namespace Features::Playfield;
using enum Data::Cards::CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

namespace {
struct EndingLevel : LevelFixture {
  explicit EndingLevel(int cards, int stack = 3) : LevelFixture(Deal(cards, stack)) {
    Installers::InstallLevelEndSystems(*Services);
    Start({CoreFeature, StarsFeature, FinishFeature, ProposeFinishLevelFeature});
  }
  static Data::LevelPropertyBase Deal(int cards, int stack) {
    Data::LevelPropertyBase deal;
    for (int i = 0; i < cards; ++i) deal.Playfield.push_back(MakeCard(i % 2 ? SEVEN : SIX, {i * 200, 0}));
    deal.Stack.assign(size_t(stack), MakeCard(FIVE));
    return deal;
  }
};
}  // namespace

TEST_CASE("a level ends when no board card is left, and the rest of the stack counts") {
  EndingLevel level(2);
  level.Tap(level.BoardCard(0));
  CHECK(!level.World().isRequestFinish());
  level.Tap(level.BoardCard(1));
  CHECK(level.World().isRequestFinish());
  CHECK(Extensions::IsWon(level.World()));
  CHECK(level.World().starPoints().Value == 20 + 30 + 2 * 200 + 300);
  CHECK(level.World().starsGained().Value == 3);
}

TEST_CASE("running out of cards ends nothing, and counts once") {
  EndingLevel level(30, 2);
  CHECK(!level.World().isProposeLoose());
  level.Draw();
  CHECK(level.World().isProposeLoose());
  CHECK(level.World().playfieldCardsAfterOutOfMovesTriggeredCount().Value == 30);
  level.Tap(level.BoardCard(0));
  CHECK(level.World().isProposeLoose());
  CHECK(level.World().playfieldCardsAfterOutOfMovesTriggeredCount().Value == 30);
  CHECK(!level.World().isRequestFinish());
}

TEST_CASE("a cleared board has a star, and bought help lifts to the next one") {
  struct Row {
    float Earned;
    int Wilds, Stars;
  };
  // 30 cards: the stars need 300, 600 and 720 points; clearing the board brings nothing here.
  for (auto [earned, wilds, stars] :
       {Row{0, 0, 1}, Row{340, 0, 1}, Row{340, 1, 1}, Row{350, 1, 2}, Row{660, 0, 2}, Row{660, 1, 3}}) {
    CAPTURE(earned);
    CAPTURE(wilds);
    EndingLevel level(30, 1);
    auto rules = LevelFixture::StarRules::Default();
    rules.ScoreForWinning = 0;
    level.Rules->ChangeValue(rules);
    level.World().ReplaceStarPoints(earned);
    level.World().ReplaceUsedCornerWildCardCount(wilds);
    level.World().isPlayfieldCleared(true);
    level.World().isRequestFinish(true);
    level.Tick();
    CHECK(level.World().starsGained().Value == stars);
    CHECK(level.World().starPoints().Value >= earned);
  }
}
