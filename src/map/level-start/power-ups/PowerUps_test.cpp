#include <doctest/doctest.h>

#include "map/level-start/LevelStartFixture.h"
#include "map/level-start/api/LevelStartFlags.h"
#include "map/level-start/power-ups/PowerUpRecommendationController.h"
#include "map/level-start/power-ups/RefundPowerUpController.h"
#include "playfield/data/LevelProperty.h"

using namespace Common;
using namespace Features::PowerUps;
using Features::LevelStartFixture;
using Features::Playfield::Data::LevelPropertyBase;
using enum PowerUpsType;

TEST_CASE("packs above 1000 are rounded down to thousands") {
  for (auto [one, size, pack] : {std::tuple{300, 3, 900}, {350, 3, 1000}, {250, 4, 1000}, {999, 3, 2000}}) {
    CHECK(GetPowerUpByFullPackCost(one, size) == pack);
  }
}

TEST_CASE("the store is told where a pack could not be paid") {
  using PowerUpPurchaseOrigin::LEVEL_START_POPUP, PowerUpPurchaseOrigin::PROFILE_POPUP;
  using enum GameMapType;
  const std::tuple<PowerUpPurchaseOrigin, GameMapType, PowerUpsType, int> cases[] = {
      {LEVEL_START_POPUP, MAP_PROGRESSION, RemoveCardsAtStart, 40},
      {LEVEL_START_POPUP, MAP_GLADE, WildDrop, 48},
      {LEVEL_START_POPUP, MASTERS_LEAGUE, RemoveValueChanger, 87},
      {LEVEL_START_POPUP, MAP_BENEFITS_ARENA, RemoveCodeBreaker, 109},
      {PROFILE_POPUP, MAP_PROGRESSION, RemoveCardsAtStart, 58},
      {PROFILE_POPUP, MAP_VIP, RemoveSuicide, 68},
      {PROFILE_POPUP, MAP_GLADE, WildDrop, 1},
      {LEVEL_START_POPUP, MAP_PROGRESSION, Undefined, 1}};
  for (auto [origin, map, type, source] : cases) {
    CHECK(int(GetForOutOfCreditsOnPowerUpPurchase(origin, map, type)) == source);
  }
}

TEST_CASE("the initial stock is granted once and never lowers a balance") {
  LevelStartFixture game;
  auto& player = game.Player();
  CHECK(player.PowerUpWildDrop == 3);
  player.PowerUpWildDrop = 9;       // bought
  player.PowerUpRemoveSuicide = 0;  // used

  PowerUpsConfigData config;
  config.Windmill.InitialAmount = 5;
  config.SliceCard.InitialAmount = 1;
  game.PowerUpsConfig->ChangeValue(config);
  game.PowerUpsConfig->ChangeValue(config);
  CHECK(player.PowerUpWildDrop == 9);
  CHECK(player.PowerUpRemoveSuicide == 0);
  CHECK(player.PowerUpClearPlayables == 5);
  CHECK(player.PowerUpRemoveCardsAtStart == 3);

  player.TutorialPowerUpWildDropShown = true;
  config.Windmill.InitialAmount = 8;
  game.PowerUpsConfig->ChangeValue(config);
  CHECK(player.PowerUpClearPlayables == 5);
}

TEST_CASE("power-ups and their tutorials come with their levels") {
  LevelStartFixture game;
  auto powerUps = game.Get<IPowerUpsController>();
  game.MoveTo(21);
  CHECK(!powerUps->CanUsePowerUpsFeature({}));
  game.SwitchOn(FeaturesID::PowerUpFeature);
  CHECK(powerUps->CanUsePowerUpsFeature({}));
  game.MoveTo(20);
  CHECK(!powerUps->CanUsePowerUpsFeature({}));

  for (auto [level, type, isDue] : {std::tuple{29, ClearPlayables, false},
                                    {30, ClearPlayables, true},
                                    {31, ClearPlayables, false},
                                    {40, WildDrop, false},
                                    {60, WildDrop, true}}) {
    game.MoveTo(level);
    CHECK(powerUps->IsEnabledTutorial(type) == isDue);
  }
}

TEST_CASE("only a power-up that was paid acts in the level") {
  LevelStartFixture game;
  game.Player().PowerUpWildDrop = 0;
  for (auto type : {WildDrop, RemoveSuicide, RemoveSuicide})
    game.Get<ISelectPowerUpsForLevelProposal>()->SelectPowerUp(type);
  Features::Playfield::Data::StartLevelConfig start;
  game.Get<IPowerUpsController>()->UseSelectedPowerUps(start);
  CHECK(!start.PowerUpWildDrop);
  CHECK(start.PowerUpRemoveSuicide);
  CHECK(game.Player().PowerUpRemoveSuicide == 2);
}

TEST_CASE("every pack that is still whole is refunded, once") {
  LevelStartFixture game;
  auto& player = game.Player();
  player.Credits = 0;
  player.PowerUpWildDrop = 7;
  player.PowerUpClearPlayables = 2;
  auto refunds = game.Get<RefundPowerUpController>();
  refunds->SavePurchasedPowerUpForRefund({WildDrop, 3, 1000});
  refunds->SavePurchasedPowerUpForRefund({WildDrop, 3, 2000});
  refunds->SavePurchasedPowerUpForRefund({ClearPlayables, 3, 500});
  refunds->RefundAllBoughtPowerUps();
  player.PowerUpClearPlayables = 3;
  refunds->RefundAllBoughtPowerUps();
  CHECK(player.Credits == 3000);
  CHECK(player.PowerUpWildDrop == 1);
  CHECK(player.PowerUpClearPlayables == 3);
}

TEST_CASE("no pack of another farm is refunded") {
  LevelStartFixture game;
  auto refunds = game.Get<RefundPowerUpController>();
  refunds->SavePurchasedPowerUpForRefund({WildDrop, 3, 1000});
  game.Get<IRepository<PlayerData>>()->Update(std::make_shared<PlayerData>(game.Player()), UpdateReasonType::Remote);
  refunds->RefundAllBoughtPowerUps();
  CHECK(game.Player().PowerUpWildDrop == 3);
}

TEST_CASE("a level that was lost twice gets a recommendation") {
  auto flags = std::make_shared<FeatureList>();
  flags->Active.emplace_back(FeaturesID::PowerUpRecommendations);
  PowerUpRecommendationController advice(flags);
  const PlayedLevel level(GameLevelType::MainMap, {3, 1}), glade(GameLevelType::Glade, {3, 1});
  const PowerUpsSet offer{RemoveCardsAtStart, ClearPlayables, WildDrop};
  LevelPropertyBase deal;
  deal.Playfield.resize(54);

  advice.LevelLose(level);
  CHECK(advice.GetRecommendedPowerUp(offer, deal, level) == Undefined);
  advice.LevelLose(level);
  CHECK(advice.GetRecommendedPowerUp(offer, deal, glade) == Undefined);
  CHECK(advice.GetRecommendedPowerUp(offer, deal, level) == WildDrop);
  deal.Playfield.resize(55);
  CHECK(advice.GetRecommendedPowerUp(offer, deal, level) == ClearPlayables);
  deal.RestoredBoneRewards = std::make_shared<BoneRewardsProperty>();
  deal.RestoredBoneRewards->Rewards.Add(std::make_shared<BoneRewardsElementProperty>());
  CHECK(advice.GetRecommendedPowerUp(offer, deal, level) == WildDrop);
  CHECK(advice.GetRecommendedPowerUp({RemoveSuicide, ClearPlayables, WildDrop}, deal, level) == RemoveSuicide);

  advice.ResetLevelLoseProgress(level);
  advice.LevelLose(level);
  CHECK(advice.GetRecommendedPowerUp(offer, deal, level) == Undefined);
}
