// Seconds: 50
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/ui/Image.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/flow/LevelSceneController.h"
#include "tests/LevelPlayer.h"

// Costs, the level-start popup and the inventory in the whole game, with the local services.

using namespace Features::LevelCost;

namespace {
struct MapVisitor : LevelPlayer {
  explicit MapVisitor(const LocalServices::Options& options) : LevelPlayer(options) {
    WaitForMap();
    Play(2);
  }
  Features::Map::Data::LevelCost::LevelCostByMode Prices() const {
    return Resolve<Features::Modes::IModesFacade>()->GetLevelModeCost(CurrentLevel());
  }
  void TapAndWait(std::string_view path) {
    Tap(path);
    Play(1);
  }
};
}  // namespace

TEST_CASE("a stone leads through the popup into a level of the chosen mode, with its power-up") {
  MapVisitor game({.Level = 27});
  auto& player = game.Player();
  player.TutorialFlags->TutorialMode2InfoComplete = true;
  auto credits = player.Credits;
  game.TapStone(game.CurrentLevel());
  game.Play(2);
  game.WritePictures("map_level_start_classic");
  game.TapAndWait("_plusButton");
  game.TapAndWait("ModePowerUpsLevelProposalView/Panel/_firstPowerUpView/_powerUpBtn");
  game.WritePictures("map_level_start_silver");
  auto price = game.Prices().LevelStartCost;
  game.WaitForLevel();

  CHECK(player.Credits == credits - price);
  CHECK(player.PowerUpRemoveCardsAtStart == 2);
  CHECK(game.Resolve<Features::Playfield::Data::StartLevelConfig>()->PowerUpRemoveCardsAtStart);
  CHECK(game.Find("_plus5View/_spriteRenderer")->Get<Engine::Image>()->Picture().Name() == "back_card_mode_2");
}

TEST_CASE("a level that fails to start gives back its price and its power-up") {
  using Features::Playfield::LevelSceneController;
  MapVisitor game({.Level = 27});
  auto& player = game.Player();
  player.TutorialFlags->TutorialMode2InfoComplete = true;
  game.Runner->Game()->Unbind<LevelSceneController>();
  game.Runner->Game()->Bind<LevelSceneController>(
      [](InjectContext&) -> Ref<LevelSceneController> { throw Error("broken"); });
  game.TapStone(game.CurrentLevel());
  game.Play(2);
  auto before = std::pair(player.Credits, player.PowerUpRemoveCardsAtStart);
  game.TapAndWait("_plusButton");
  game.TapAndWait("ModePowerUpsLevelProposalView/Panel/_firstPowerUpView/_powerUpBtn");
  LogCapture log;
  game.TapAndWait("_playBtn");
  game.Press("OK");
  game.WaitForMap();
  CHECK(!log.Lines(LogLevel::Error).empty());
  CHECK(std::pair(player.Credits, player.PowerUpRemoveCardsAtStart) == before);
}

TEST_CASE("a player who can't pay is shown the shop and stays on the map") {
  MapVisitor game({.Level = 12});
  auto tooFew = game.Player().Credits = game.Prices().LevelStartCost - 1;
  game.TapStone(game.CurrentLevel());
  game.Play(2);
  game.WritePictures("map_level_start_plain");
  game.TapAndWait("_playBtn");
  game.PlayUntil("the shop", [&] { return game.Find("StorePopup") != nullptr; });
  game.Play(2);
  Engine::Click(*game.Find("StorePopup")->FindBelow("_closeButton"));
  game.WaitForMap();
  CHECK(game.Player().Credits == tooFew);
}

TEST_CASE("the inventory shows what the player has and sells the power-ups that are open") {
  MapVisitor game({.Level = 45});
  auto credits = game.Player().Credits;
  game.Tap("PlayerMarker");
  game.Play(1);
  game.WritePictures("inventory");
  CHECK(game.Find("_levelText")->Get<Engine::Text>()->Get() == "Level 45");
  game.TapAndWait("_powerUps_3/_powerUpBtn");
  CHECK(!game.Find("PowerUpPurchasePopup"));

  game.TapAndWait("_powerUps_2/_powerUpBtn");
  game.TapAndWait("_buyButton");
  CHECK(game.Player().Credits == credits - Features::PowerUps::GetPowerUpByFullPackCost(game.Prices().WildDropCost, 3));
  CHECK(game.Find("_powerUps_2")->GetBelow<Engine::Text>()->Get() == "6");
  game.TapAndWait("PlayerInventoryPopup/_window/_closeButton");
  CHECK(game.IsOnMap());
}

TEST_CASE("the services have costs for a later map and for the glades") {
  MapVisitor game({.Level = 400});
  CHECK(game.Player().MapIndex > 0);
  auto modes = game.Resolve<Features::Modes::IModesFacade>();
  CHECK(game.Prices().LevelStartCost > 0);

  auto loading = UpdateGladeLevelCost(RootController::Instance()->Children(),
                                      Factory<GetGladeLevelCostDataController>(game.Runner->Game()), 1, {});
  game.Play(1);
  REQUIRE(RunToEnd(std::move(loading)));
  CHECK(modes->GetGladeLevelModeCost({12, 14}).LevelStartCost > 0);
  CHECK(!modes->GetGladeRowPrizes({12, 14}).empty());
}
