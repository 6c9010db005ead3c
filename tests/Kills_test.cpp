// Seconds: 60
#include "common/player/records/DiceRecords.h"
#include "map/level-start/api/PowerUps.h"
#include "presentation/windows/loaders/LoaderViews.h"
#include "session/gift-coupons/GiftCouponsService.h"
#include "tests/AccountPlayer.h"
#include "tests/DicePlayer.h"
#include "tests/Goods.h"

// What the player has won or paid is counted once, whenever the game is killed.

TEST_CASE("a level is won with its last card, whenever the game ends after that") {
  TestFolder device, killed;
  CropLevelIndex won;
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    won = game.CurrentLevel();
    game.WaitForLevel();
    game.World().isPlayfieldCleared(true);
    game.World().isRequestFinish(true);
    game.Play(0.5);
    REQUIRE(!game.FindButton("Next"));
    CopyAsKilled(device, killed);
    credits = game.Player().Credits;
  }
  for (auto* folder : {&killed, &device}) {
    CAPTURE(folder == &killed);
    AccountPlayer game(folder->Path);
    game.WaitForMap();
    CHECK(game.Level(won)->NumWon == 1);
    CHECK(game.LatestLevel() == 13);
    CHECK(game.Player().Credits == credits);
  }
}

TEST_CASE("a level that the player hasn't seen yet costs nothing when the game is killed") {
  TestFolder device, killed, killedAgain;
  std::int64_t credits = 0, slices = 0;
  {
    AccountPlayer game(device.Path, {.Level = 32});
    game.Settle();
    credits = game.Player().Credits;
    slices = game.Player().PowerUpRemoveCardsAtStart;
    REQUIRE(slices > 0);
    game.TapStone(game.CurrentLevel());
    game.PlayUntil("its popup", [&] { return game.Find("_playBtn"); });
    game.Resolve<Features::PowerUps::ISelectPowerUpsForLevelProposal>()->SelectPowerUp(
        Features::PowerUps::PowerUpsType::RemoveCardsAtStart);
    game.PlayUntil("the price", [&] {
      if (auto* play = game.Find("_playBtn"); play && play->Get<Engine::Button>()->CanBeUsed()) Engine::Click(*play);
      return game.Player().Credits < credits;
    });
    CHECK(game.Player().PowerUpRemoveCardsAtStart == slices - 1);
    while (!game.LevelRunner() || game.Screen.Scene.Root().GetBelow<ElasticLoaderView>()) {  // the last moment counts
      game.Resolve<IRequestSaveNotifier>()->RequestSave();  // any feature may save at any time
      std::filesystem::remove_all(killed.Path);
      CopyAsKilled(device, killed);
      game.Play(game.FrameSeconds);
    }
  }
  for (auto* folder : {&killed, &killedAgain, &killed}) {
    AccountPlayer game(folder->Path);
    game.PlayUntil("the record", [] { return RootController::Instance() != nullptr; });
    if (std::filesystem::is_empty(killedAgain.Path)) CopyAsKilled(killed, killedAgain);
    game.WaitForMap();
    CHECK(game.Player().Credits == credits);
    CHECK(game.Player().PowerUpRemoveCardsAtStart == slices);
    CHECK(game.Level(game.CurrentLevel())->NumStarted == 0);
  }
}

TEST_CASE("energy that has become dice is spent, also when the game is killed in that level") {
  TestFolder device, killed;
  std::int64_t left = 0;
  {
    DicePlayer game(device.Path);
    game.WaitForBadge();
    game.SkipDiceLessons();
    game.Dice().Energy = game.Quest().EventConfig->BarSize - 1;
    game.WaitForLevel();
    int dice = game.Progress().DiceBalance;
    for (int moves = 0; game.Progress().DiceBalance == dice; ++moves) {
      REQUIRE(moves < 100);
      game.MakeMove();
    }
    game.Play(0.1);
    left = game.Dice().Energy;
    CopyAsKilled(device, killed);
  }
  DicePlayer game(killed.Path);
  game.WaitForBadge();
  CHECK(game.Dice().Energy == left);
}

TEST_CASE("a gift that the services have handed out is paid, even if gifts are switched off by then") {
  TestFolder device, killed;
  std::int64_t credits = 0;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    credits = game.Player().Credits;
  }
  {
    AccountPlayer game(device.Path, {.Link = "farm://gift?af_coupon_code=WELCOME"});
    game.PlayUntil("the game", [] { return RootController::Instance() != nullptr; });
    bool isCollected = false;
    auto coupons = game.Resolve<IRepository<GiftCoupons::GiftCouponsData>>();
    auto updates = coupons->OnUpdated.Subscribe([&](auto&) {
      if (coupons->Get()->CollectedCoupon && !std::exchange(isCollected, true)) CopyAsKilled(device, killed);
    });
    game.PlayUntil("the coupon", [&] { return isCollected; }, 60);
  }
  AccountPlayer game(killed.Path, {.Flags = {{"CouponsService", false}}});
  game.PlayUntil("the gift", [&] { return game.Find("GiftCouponPopup"); }, 60);
  CHECK(game.Player().Credits == credits + NumberIn(game, "gift_codes", "/WELCOME/quantity"));
}
