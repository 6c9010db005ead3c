/*
 * Checks what played cards are worth: points, the stars won with them, and credits. The cases
 * start just the core and the feature in question, tap through a row of open cards and compare the
 * totals after each tap, or ask the star functions directly.
 */
#include <doctest/doctest.h>

#include "ecs/components/Finish.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/core/Stars.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::Stars::StarLogicConfiguration;
using enum CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

namespace {
/// Far enough apart to be open.
Data::LevelPropertyBase Row(const std::vector<CardFaceType>& faces) {
  Data::LevelPropertyBase deal;
  for (auto face : faces) {
    auto card = MakeCard(face, {200 * int(deal.Playfield.size()), 0});
    // In these rows NONE stands for a wild card.
    if (face == NONE) card.ExtraType = CardExtraType::WILD;
    deal.Playfield.push_back(card);
  }
  deal.Stack = {MakeCard(FIVE)};
  return deal;
}
}  // namespace

TEST_CASE("cards score more the longer the run, and double after a wild card") {
  LevelFixture level(Row({SIX, SEVEN, EIGHT, NONE, TWO, NONE, FOUR, NONE, NONE, KING}));
  level.Start({CoreFeature, StarsFeature});
  std::vector<float> points;
  for (int i = 0; i < 10; ++i) {
    float before = Extensions::StarPoints(level.World());
    level.Tap(level.BoardCard(i));
    points.push_back(Extensions::StarPoints(level.World()) - before);
  }
  // A wild card can't lie on another, so the last ones stay.
  CHECK(points == std::vector<float>{20, 30, 40, 0, 40 + 30, 0, 60 + 40, 0, 0, 60 + 50});
}

TEST_CASE("stars are won by shares of the full score") {
  LevelFixture level(Row(std::vector(30, SIX)));
  level.Start({CoreFeature, StarsFeature});
  auto& world = level.World();
  // The full score is 30 cards at 20 points, 600. The default limits 0.5, 1 and 1.2 make 300, 600
  // and 720 of it.
  CHECK(Extensions::GetPointsForStar(world, 1) == 300);
  CHECK(Extensions::GetPointsForStar(world, 2) == 600);
  CHECK(Extensions::GetPointsForStar(world, 3) == 720);
  struct Score {
    float Points;
    int Stars;
  };
  for (auto [points, stars] : {Score{299, 0}, Score{300, 1}, Score{600, 2}, Score{719, 2}, Score{720, 3}}) {
    CAPTURE(points);
    CHECK(Extensions::GetCurrentStarsCount(world, points) == stars);
  }
  world.ReplaceStarLimits(0.5f, 0.5f, 0.5f);
  // With three equal limits, exactly 300 points win one star and a single point more wins all
  // three.
  CHECK(Extensions::GetCurrentStarsCount(world, 300) == 1);
  CHECK(Extensions::GetCurrentStarsCount(world, 301) == 3);

  StarLogicConfiguration dearer;
  dearer.ScoreForPlayedCardBase = 40;
  level.Rules->ChangeValue(dearer);  // also while the level runs
  // 30 cards at the new 40 points.
  CHECK(Extensions::GetEstimatedStarPercentBase(world) == 1200);
}

TEST_CASE("the limits come from the first list that has three") {
  struct Limits {
    std::vector<float> Manual, Given;
    float First;
  };
  // The manual list goes first, then the given one, then the default with 0.5. A list that is too
  // short is passed over whole, not filled up from the next.
  for (auto& [manual, given, first] :
       {Limits{{}, {}, 0.5f}, Limits{{}, {0.3f, 0.6f, 1}, 0.3f}, Limits{{0.2f, 0.4f, 1}, {0.3f, 0.6f, 1}, 0.2f},
        Limits{{0.2f}, {0.3f, 0.6f, 1}, 0.3f}, Limits{{0.2f, 0.4f}, {0.1f}, 0.5f}}) {
    auto deal = Row({});
    deal.StarLimitsManual = manual;
    deal.StarLimits = given;
    LevelFixture level(deal);
    level.Start({CoreFeature, StarsFeature});
    CHECK(Extensions::GetStarLimit(level.World(), 1) == first);
  }
}

TEST_CASE("played cards bring credits, once") {
  LevelFixture level(Row({SIX, NONE, SEVEN, EIGHT, NINE}));
  level.Start({CoreFeature, RewardFeature});
  std::vector<int> credits;
  for (int i = 0; i < 5; ++i) {
    level.Tap(level.BoardCard(i));
    credits.push_back(level.Purse->Granted[Common::RewardSkuId::Credits]);
  }
  // The steps are 5, 0, 8, 10 and 12: the wild card brings nothing and doesn't count in the run,
  // so the SEVEN is paid as its second card.
  CHECK(credits == std::vector{5, 5, 13, 23, 35});
  // Another tick must not pay the same requests again.
  level.Tick();
  CHECK(Extensions::PlayedPlayfieldCardReward(level.World()) == 35);
  CHECK(Extensions::StreakTreasureReward(level.World()) == 0);
}
