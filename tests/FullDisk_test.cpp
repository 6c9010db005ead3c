// Seconds: 60
#include "base/FullDisk.h"

#include "base/Files.h"
#include "base/LogCapture.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"
#include "tests/ShopPlayer.h"

namespace {
struct Unsaved : AccountPlayer {
  using AccountPlayer::AccountPlayer;
  void CloseNotice() {
    PlayUntil("the notice", [this] { return Reads("Progress cannot be saved"); }, 60);
    Tap("Alert/Window/Buttons/OK");
  }
};
}  // namespace

TEST_CASE("a full disk ends neither the start nor the game, and the player is told") {
  TestFolder device;
  bool isNew = false;
  SUBCASE("a new player") { isNew = true; }
  SUBCASE("one who comes back") {
    AccountPlayer game(device.Path, {.Level = 30});
    game.Settle();
  }
  LogCapture log;
  Unsaved game(device.Path, {.Level = isNew ? 30 : 0});
  FullDisk full;
  game.CloseNotice();
  game.WaitForLevel();
  game.PlayLevel();
}

TEST_CASE("a purchase that fails for a full disk says why, also when nothing has been saved since") {
  LogCapture log;
  ShopPlayer game;
  game.OpenShop();
  FullDisk full;
  game.Services.Faults.push_back({"transaction-service"});  // their store lies on the same disk
  Engine::Click(*game.Shop().ViewOf(0).Owner().FindBelow("_buyButton"));
  game.PlayUntil("the message", [&] { return game.Reads("you have not been charged"); });
  game.PlayUntil("the reason", [&] { return game.Reads("Progress cannot be saved"); }, 5);
}

TEST_CASE("a message that something can't be done leads to the notice of a full disk") {
  LogCapture log;
  ShopPlayer game;
  game.OpenShop();
  game.Services.IsReachable = false;
  game.Play(6);
  {
    FullDisk full;
    Engine::Click(*game.Shop().ViewOf(0).Owner().FindBelow("_buyButton"));
    game.PlayUntil("the reason", [&] { return game.Reads("Progress cannot be saved"); }, 5);
  }
  if (PictureTest::WantedPictures()) game.WritePictures("full_disk_offline");
  for (int message = 0; message < 2; ++message) {  // the notice, and what the shop had said before it
    REQUIRE(game.Sees("Alert"));
    game.PressBack();
    game.Play(0.5);
  }
  CHECK(!game.Sees("Alert"));
  game.CloseShop();
}

TEST_CASE("a gift that comes while the disk is full is paid once it isn't, and only once") {
  TestFolder device;
  std::int64_t credits = 0;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    credits = game.Player().Credits;
  }
  LocalServices::Options options{.Link = "farm://gift?af_coupon_code=WELCOME"};
  auto obstacle = device.Path / "files/Save/PlayerData.unfinished";
  bool isFullForAll = false;
  SUBCASE("full for all") { isFullForAll = true; }
  SUBCASE("full for the player's record") { std::filesystem::create_directories(obstacle); }
  {
    LogCapture log;
    Unsaved game(device.Path, options);
    std::optional<FullDisk> full;
    if (isFullForAll) full.emplace();
    game.CloseNotice();
    game.Play(30);
    CHECK(game.Calls("coupons/collect") == !isFullForAll);
    CHECK(game.Player().Credits == credits + (isFullForAll ? 0 : NumberIn(game, "gift_codes", "/WELCOME/quantity")));
  }
  std::filesystem::remove(obstacle);
  for (int run = 0; run < 2; ++run) {
    LogCapture log;  // the second time the code is refused
    AccountPlayer game(device.Path, options);
    game.Play(30);
    CHECK(game.Player().Credits == credits + NumberIn(game, "gift_codes", "/WELCOME/quantity"));
  }
}

TEST_CASE("a payment that is granted but not confirmed yet waits for a disk that has room, and pays nothing more") {
  TestFolder device, killed;
  std::int64_t credits = 0;
  {
    ShopPlayer game(device.Path);
    game.OpenShop();
    game.Buy(0);
    auto saves = game.Resolve<IRequestSaveNotifier>()->SaveRequested.Subscribe([&](bool) {
      if (game.Player().AdditionalFields.contains("GrantedPurchases") && std::filesystem::is_empty(killed.Path))
        CopyAsKilled(device, killed);
    });
    game.WaitFor("SuccessStorePopup");
    credits = game.Player().Credits;
  }
  auto payments = killed.Path / "files/store/purchases.json";
  for (bool isFull : {true, false}) {
    CAPTURE(isFull);
    LogCapture log;
    ShopPlayer game(ShopPlayer::NotWaiting(), killed.Path, {});
    std::optional<FullDisk> full;
    if (isFull) full.emplace();
    game.PlayUntil("the record", [&] {
      auto container = game.Runner->Game();
      return container && container->Has<IRepository<PlayerData>>() && game.Resolve<IRepository<PlayerData>>()->Get();
    });
    Update(*game.Resolve<IRepository<PlayerData>>(), [](auto& player) { ++player.FreeUndo; });
    game.Resolve<IRequestSaveNotifier>()->RequestSave(true);  // which tells that the disk is full
    game.Play(40);
    CHECK(game.Player().Credits == credits);
    CHECK(Files::Read(payments).value_or("").contains("pack1") == isFull);
  }
}
