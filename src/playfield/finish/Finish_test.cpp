#include "ecs/components/Finish.h"

#include <doctest/doctest.h>

#include "ecs/components/Boosters.h"
#include "ecs/components/MetaFeatures.h"
#include "ecs/components/Obstacles.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/finish/LevelEndSystems.h"

using namespace Features::Playfield;
using enum Data::Cards::CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

namespace {
struct EndingLevel : LevelFixture {
  explicit EndingLevel(int cards, int stack = 3, Data::StartLevelConfig config = {})
      : LevelFixture(Deal(cards, stack)) {
    *Config = std::move(config);
    Installers::InstallLevelEndSystems(*Services);
    Start({CoreFeature, StarsFeature, FinishFeature, ProposeFinishLevelFeature, RewardFeature});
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

TEST_CASE("the end of a level pays what play has left of its reward, once") {
  Data::StartLevelConfig config;
  config.CreditsMultiplierFactor = 2;
  EndingLevel level(1, 4, config);
  auto& world = level.World();
  level.StackCard(2).isExtraCard(true);   // counts double
  level.StackCard(3).isCarrotCard(true);  // so does this one
  auto& bones = world.CreateEntity();
  bones.AddBonesReward(Common::RewardType::UNDO, 3, 1);
  bones.isCollected(true);
  level.Tap(level.BoardCard(0));
  level.Tick();
  // 40 credits for the first unplayed card, 80 for the second, 120 for the third.
  CHECK(Extensions::UnplayedStackCardReward(world) == 40 + 2 * 80 + 2 * 120);
  CHECK(Extensions::CollectedCreditsReward(world) == 5 + 440);
  int left = 5000 - 5 - int(440 * 0.33f), cleared = Extensions::LevelClearedReward(world);
  CHECK(cleared >= left * 85 / 100 - 5);
  CHECK(cleared <= left * 95 / 100 + 5);
  CHECK(Extensions::DoubleCreditsReward(world) == 445 + cleared);
  CHECK(level.Purse->Granted[Common::RewardSkuId::Credits] == 2 * (445 + cleared));
  CHECK(level.Purse->Granted[Common::RewardSkuId::FreeUndo] == 3);
}

TEST_CASE("in a glade the board and the challenge are paid by themselves") {
  struct Row {
    bool IsCleared;
    int Done;
    int Least, Most;  // for the board
    int LeastForChallenge, MostForChallenge;
  };
  for (auto [isCleared, done, least, most, leastForChallenge, mostForChallenge] :
       {Row{true, 1, 2120, 2375, 2120, 2375}, Row{true, 0, 850, 950, 0, 0}, Row{false, 1, 0, 0, 1060, 1190},
        Row{false, 0, 0, 0, 0, 0}}) {
    Data::StartLevelConfig config;
    config.LevelType = Data::GameLevelType::Glade;
    EndingLevel level(1, 1, config);
    auto& world = level.World();
    auto rules = std::make_shared<Data::Challange::ChallengeProperty>();
    rules->CardValues.resize(1);
    world.ReplaceGoldenGladeChallengeRules(rules);
    world.ReplaceGoldenGladeChallengeProgressIndex(done);
    world.isPlayfieldCleared(isCleared);
    world.isRequestFinish(true);
    level.Tick();
    CHECK(Extensions::LevelClearedReward(world) >= least);
    CHECK(Extensions::LevelClearedReward(world) <= most);
    CHECK(Extensions::ChallengeCompletedReward(world) >= leastForChallenge);
    CHECK(Extensions::ChallengeCompletedReward(world) <= mostForChallenge);
  }
}
