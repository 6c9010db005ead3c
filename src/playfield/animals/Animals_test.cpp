#include "base/LogCapture.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "ecs/components/Statistics.h"
#include "playfield/animals/AnimalFixture.h"
#include "playfield/animals/FrogStrategySystems.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using namespace Data::Frog;
using enum CardAddonType;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
constexpr auto kFive = CardFaceType::FIVE, kSix = CardFaceType::SIX, kKing = CardFaceType::KING;

struct AnimalLevel : AnimalFixture {
  explicit AnimalLevel(Data::LevelPropertyBase deal) : AnimalFixture(std::move(deal)) {
    Start({CoreFeature, StarsFeature, StreakFeature, RewardFeature, UndoFeature, CornerWildCardFeature, FrogFeature,
           MouseFeature, SquirrelFeature, SamsTreatFeature});
  }
  /// The credits that the animal has sent flying since the last look.
  static int TakePrize(PlayFieldEntity& animal) {
    if (!animal.hasTransactionParticlesReward()) return 0;
    int credits = int(animal.transactionParticlesReward().Value->Amount);
    animal.RemoveTransactionParticlesReward();
    return credits;
  }
  PlayFieldEntity& Frog() { return *World().frogEntity(); }
  int Seat() {
    auto* lily = World().GetGroup(M::FrogSittingOnCard).First();
    return lily ? lily->CreationIndex() : -1;
  }
};

Data::LevelPropertyBase OnFives(std::vector<CardProperty> board) {
  Data::LevelPropertyBase deal;
  deal.Playfield = std::move(board);
  deal.Stack.assign(12, MakeCard(kFive));
  return deal;
}

/// Sixes side by side, as attractive as given. The frog begins on the first.
Data::LevelPropertyBase Pond(std::vector<int> qualities, FrogStrategyType strategy, int goal) {
  auto deal = OnFives({});
  for (int quality : qualities) {
    deal.Playfield.push_back(
        MakeCardWith(deal.Playfield.empty() ? FROG : LILY, {200 * deal.Playfield.size(), 0}, kSix));
    deal.Playfield.back().FrogQuality = quality;
  }
  deal.FrogProperty = {.StrategyType = strategy,
                       .PrizeType = FrogPrizeType::MEDIUM,
                       .ThresholdJumpPointsMin = goal,
                       .ThresholdJumpPointsMax = goal};
  return deal;
}
}  // namespace

TEST_CASE("the frog blocks its card, gets ready at its goal and jumps with the next move") {
  AnimalLevel level(Pond({1, 2, 3}, FrogStrategyType::SEQUENCE, 7));
  CHECK(!level.BoardCard(0).isAvailableToPlay());
  for (int draws = 0; draws < 3; ++draws) level.Draw();
  CHECK(level.Frog().frogPoints().Current == 7);
  CHECK(level.Frog().frogState().Value == FrogState::ReadyToJump);
  CHECK(level.Seat() == 0);
  level.Draw();
  CHECK(level.Seat() == 1);
  CHECK(level.BoardCard(0).isAvailableToPlay());
  CHECK(level.Frog().frogPoints().Current == 0);
  CHECK(level.Frog().frogJumpsCount().Value == 1);
}

TEST_CASE("a frog that jumps after five more cards goes back with the last move") {
  AnimalLevel level(Pond({1, 2, 3}, FrogStrategyType::SEQUENCE, 7));
  level.Draw();
  level.Draw();
  auto before = DescribeForUndo(level.World());
  level.Draw();
  level.World().ReplacePlayFieldUnfold(Data::PlayFieldUnfoldState::DealPlus5);
  level.Tick();
  level.World().RemovePlayFieldUnfold();
  level.Tick();
  CHECK(level.Seat() == 1);
  level.Undo();
  level.Tick();
  CHECK(DescribeForUndo(level.World()) == before);
}

TEST_CASE("the frog's strategy chooses the lily") {
  struct Row {
    FrogStrategyType Strategy;
    std::vector<int> Qualities;
    int Target;
  };
  using enum FrogStrategyType;
  for (auto& row : {Row{SEQUENCE, {2, 1, 4, 3}, 3},
                    {SEQUENCE, {3, 2, 1}, 1},
                    {SEQUENCE, {2, 3, 2}, 2},
                    {RANDOM_WEIGHT, {1, 0, 5, 0}, 2},
                    {RANDOM_WEIGHT, {1, 0, 0, 0}, 3},
                    {RANDOM, {1, 1}, 1}}) {
    AnimalLevel level(Pond(row.Qualities, row.Strategy, 3));
    level.Draw();
    level.Draw();
    CHECK(level.Seat() == row.Target);
  }
}

TEST_CASE("a jump that is undone again and again goes to one lily three times at most") {
  AnimalLevel level(Pond({1, 1000, 1}, FrogStrategyType::RANDOM_WEIGHT, 3));
  level.Draw();
  int inARow = 0;
  for (int repeat = 0; repeat < 30; ++repeat) {
    level.Draw();
    inARow = level.Seat() == 1 ? inARow + 1 : 0;
    CHECK(inARow <= 3);
    level.Undo();
  }
}

TEST_CASE("a recorded game names the frog's lilies until it is used up") {
  auto deal = Pond({1, 1, 1}, FrogStrategyType::RANDOM, 3);
  deal.Playfield[2].UID = 7;
  AnimalLevel level(deal);
  Frog::Strategies::SimulatorLogLilyCardSelector selector;
  selector.SetFrogLillyCardsToJump({deal.Playfield[2]});
  for (int expected : {2, 1}) {
    CHECK(selector.GetLilyCardEntityFromRandom({&level.BoardCard(1), &level.BoardCard(2)}, 0).CreationIndex() ==
          expected);
  }
}

TEST_CASE("an animal leaves with the move that frees it, comes back with its undo, and pays once") {
  auto under = MakeCard(kKing, {0, 0});
  under.ShowFront = true;
  struct Row {
    Data::LevelPropertyBase Deal;
    int Move, Prize;
  };
  const Row rows[] = {
      {Pond({1, 1}, FrogStrategyType::SEQUENCE, 9), 1, 100},
      {OnFives({under, MakeCardWith(SQUIRREL, {0, 50}), MakeCardWith(NUT, {400, 0}, kSix)}), 2, 50},
      {OnFives({under, MakeCardWith(MOUSE, {0, 50}), MakeCardWith(CHEESE, {400, 0}), MakeCard(kSix, {400, 50})}), 3,
       50}};
  for (auto& row : rows) {
    CAPTURE(row.Move);
    AnimalLevel level(row.Deal);
    auto& animal = level.World().isFrog() ? level.Frog() : level.BoardCard(1);
    auto isHeld = [&] { return level.BoardCard(0).isBlockCard() || level.BoardCard(0).isUnplayableCard(); };
    for (int prize : {row.Prize, 0}) {
      CHECK(isHeld());
      level.Play(row.Move);
      CHECK(!isHeld());
      CHECK(level.TakePrize(animal) == prize);
      level.Undo();
    }
    CHECK(Extensions::Counted(level.World(), M::MouseWinCheeseCount) == 0);
  }
}

TEST_CASE(
    "mice take the nearest cheese that is left, nuts go to the nearest squirrel, and each kind shares one prize") {
  AnimalLevel level(OnFives({MakeCardWith(MOUSE, {0, 0}), MakeCardWith(MOUSE, {2000, 0}),
                             MakeCardWith(CHEESE, {600, 0}), MakeCardWith(CHEESE, {300, 0}), MakeCard(kKing, {600, 0}),
                             MakeCard(kKing, {300, 0}), MakeCardWith(SQUIRREL, {0, 900}),
                             MakeCardWith(SQUIRREL, {800, 900}), MakeCardWith(NUT, {400, 900}, kKing),
                             MakeCardWith(NUT, {600, 900}, kKing), MakeCardWith(NUT, {1000, 900}, kKing)}));
  for (auto [prey, hunter] : {std::pair(3, 0), {2, 1}, {8, 6}, {9, 7}, {10, 7}}) {
    CHECK(level.BoardCard(prey).unblockStep().IndexEntityWithBlockCard == hunter);
    CHECK(level.BoardCard(hunter).reward().Value == 25);
  }
  CHECK(level.BoardCard(7).leftBlockCardSteps().Value == 2);
}

TEST_CASE("a hunter without prey is left out, so that the level can be won") {
  for (auto hunter : {MOUSE, SQUIRREL}) {
    LogCapture log;
    AnimalLevel level(OnFives({MakeCard(kSix), MakeCardWith(hunter, {0, 50})}));
    CHECK(log.Lines(LogLevel::Error).size() == 1);
    CHECK(level.BoardCard(0).isAvailableToPlay());
    CHECK(level.TakePrize(level.BoardCard(1)) == 0);
  }
}

TEST_CASE("bones collect the rewards from the bottom up, but none that an earlier play has collected") {
  auto deal = BoardOfAllAnimals(0);
  deal.RestoredBoneRewards->Rewards[0]->Collected = true;
  AnimalLevel level(deal);
  for (auto [bones, expected] : {std::pair(2, "---"), {6, "-xx"}, {5, "-x-"}, {0, "---"}}) {
    level.World().ReplaceBonesCollectedCount(bones);
    level.Tick();
    std::string collected;
    for (auto& reward : level.World().GetGroup(M::BonesReward)) collected += reward.isCollected() ? 'x' : '-';
    CHECK(collected == expected);
  }
}

TEST_CASE("among the animals every undo brings back what was before the move") {
  int undos = 0, frogsGone = 0, huntersGone = 0;
  for (int seed = 0; seed < 24; ++seed) {
    AnimalLevel level(BoardOfAllAnimals(seed));
    undos += CheckUndoInRandomGame(level, seed, 120);
    frogsGone += level.Frog().frogState().Value == FrogState::Removed;
    huntersGone += level.BoardCard(27).isHiddenCard() + level.BoardCard(28).isHiddenCard();
  }
  CHECK(undos > 200);
  CHECK(frogsGone > 5);
  CHECK(huntersGone > 10);
}
