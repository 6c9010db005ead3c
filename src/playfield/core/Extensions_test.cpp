/*
 * Checks where cards of the stack are placed and how the first extra card changes the player's
 * statistics. The first test uses a started level with 30 stack cards, more than fit side by side;
 * the second needs only a bare playfield, a player record and a config.
 */
#include <doctest/doctest.h>

#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "engine/scene/Node.h"
#include "playfield/core/ExtraCardStatistics.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/StartLevelConfig.h"

using namespace Features::Playfield;

TEST_CASE("the stack goes to the left until it is full") {
  Data::LevelPropertyBase deal;
  deal.Stack.assign(30, MakeCard(Data::Cards::CardFaceType::FIVE));
  LevelFixture level(deal);
  level.Start();
  Engine::Node table;
  auto& stack = table.Add("stack");
  stack.SetPosition({500, -300, 0});
  CHECK(Extensions::GetCardPositionInStack(3, stack, 20, 380) == glm::vec3(-60, 0, 0));
  CHECK(Extensions::GetCardPositionInStack(25, stack, 20, 380) == glm::vec3(-380, 0, 0));
  level.Draw();
  auto place = [&](int card) {
    return Extensions::GetStackCardPositionRelativeToStack(level.StackCard(card), level.World(), stack).x;
  };
  // Card 0 starts on the tray, so card 1 has the first place at 500 and card 2 is one step of 20
  // to the left. Card 29 stops at the limit, 500 - 380.
  CHECK(place(2) == 480);
  CHECK(place(29) == 120);
  // 340 is 17 steps of 20, and the 200 below is 10 steps: going from 10 to 18 adds only seven.
  CHECK(Extensions::GetCarrotCardPositionInStack(0, 18, 17, stack, 320).x == 500 - 340);
  CHECK(Extensions::GetCarrotCardPositionInStack(0, 10, 17, stack, 320).x == 500 - 200);
}

TEST_CASE("the first card bought in need counts, on the main map") {
  struct Row {
    Data::GameLevelType Type;
    int Starts, NotWon, Lost;
  };
  using enum Data::GameLevelType;
  // A second start still counts as not won at the first try, but not as lost on the first play.
  // Outside the main map neither counter moves.
  for (auto [type, starts, notWon, lost] : {Row{MainMap, 1, 1, 1}, Row{MainMap, 2, 1, 0}, Row{Glade, 1, 0, 0}}) {
    Common::PlayerData player;
    Common::ExpandCropsPlayed(player, player.LevelIndex);
    Common::GetPlayerLevelProperty(player, player.LevelIndex)->NumStarted = starts;
    PlayFieldContext world;
    Data::StartLevelConfig config;
    config.LevelType = type;
    // The second call must change nothing, so the expected counts are never above 1.
    for (int i = 0; i < 2; ++i) {
      Extensions::IncrementStatsLevelAlmostLostAndUsedExtra(world, config, player, player);
    }
    CHECK(world.isUsedAnyExtraCard());
    CHECK(player.ProgressLevelsNotWonOnFirstTryCounter == notWon);
    CHECK(player.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay == lost);
  }
}
