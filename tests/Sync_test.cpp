// Seconds: 150
// Also on a slow network
#include <fstream>

#include "base/LogCapture.h"
#include "common/encoding/Encoders.h"
#include "common/session/Session.h"
#include "session/sync/SyncService.h"
#include "tests/AccountPlayer.h"
#include "tests/StateTest.h"

TEST_CASE("a change is uploaded once with the next save, and again where the upload failed") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  int before = game.Uploads();
  CHECK(before >= 1);
  game.Save();
  CHECK(game.Uploads() == before);
  game.Earn(100);
  CHECK(game.Uploads() == before + 1);

  game.Services.Faults.push_back({.Path = kSyncRecord, .Status = 400, .Body = "{}"});
  game.Earn(100);
  game.Play(4);  // until it is refused
  game.Save();
  game.Play(4);
  game.Save();
  CHECK(game.Uploads() == before + 3);
}

TEST_CASE("nothing is uploaded after an unknown hint, nor while a download waits; the next session goes on") {
  AccountPlayer game({.Level = 12});
  auto hint = [&](std::string name) {
    game.Services.Faults = {{.Path = kSyncStart, .Status = 200, .Body = R"({"data":{"hint":")" + name + "\"}}"}};
  };
  auto newSession = [&] {
    game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
    game.Play(1);
  };
  hint("no_sync");
  game.Settle();
  game.Earn(1);
  CHECK(game.Uploads() == 0);
  newSession();
  REQUIRE(game.Uploads() == 1);
  auto uploaded = game.Player().Credits;

  game.Tap("SocialButtons/_facebookButton");  // a popup keeps the download waiting
  game.Play(1);
  hint("USE_CLOUD");
  newSession();
  Update(*game.Resolve<IRepository<PlayerData>>(), [](PlayerData& player) { player.Credits = 5; },
         {UpdateReasonType::Common, SyncBehaviourType::SyncImmediately});
  game.Save();
  CHECK(game.Uploads() == 1);
  SUBCASE("it is applied on the map") {}
  SUBCASE("it is given up with the next session that fails, as another device may have gone on") {
    game.Services.Faults = {{.Path = kSyncStart}};
    newSession();
    game.Input.KeyDown(Engine::Key::Back);
    game.Play(3);
    CHECK(!game.FindButton("Got it"));
    CHECK(game.Player().Credits == 5);
    CHECK(game.Resolve<ISyncService>()->MayReplaceRecord());
    return;
  }
  game.Input.KeyDown(Engine::Key::Back);
  game.Press("Got it");
  game.WaitForMap();
  CHECK(game.Player().Credits == uploaded);
}

TEST_CASE("a session whose start or first upload has failed begins again, and the progress is uploaded") {
  for (auto* call : {kSyncStart, kSyncRecord}) {
    CAPTURE(call);
    AccountPlayer game({.Level = 12});
    game.Services.Faults.push_back({.Path = call, .Status = 500});
    game.Settle();
    CHECK(game.Calls("variations/queue"));  // a new player's events don't wait for it
    int before = game.Uploads();
    game.Play(Sync::SyncService::kSecondsUntilNextTry);
    game.Earn(100);
    CHECK(game.Uploads() > before);

    bool hasLoginFailed = false;
    auto told = game.Resolve<ISyncServiceNotifier>()->StartSessionFailed.Subscribe([&] { hasLoginFailed = true; });
    game.Services.Faults = {{.Path = kSyncStart, .Status = 500}};
    game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
    game.Play(1);
    CHECK(game.Services.Faults[0].Count == 0);
    CHECK(!hasLoginFailed);  // it would sign a connected player out
  }
}

TEST_CASE("what was played offline is uploaded when the network is back, and gifts come again") {
  TestFolder device;
  AccountPlayer(device.Path, {.Level = 12}).Settle();
  AccountPlayer game(device.Path, {.Faults = {"offline"}, .Link = "farm://gift?af_coupon_code=WELCOME"});
  game.Settle();
  game.Earn(100);
  game.Services.IsReachable = true;
  game.PlayUntil("the gift", [&] { return game.Find("GiftCouponPopup"); }, 120);
  game.Play(1);
  CHECK(game.Uploads() > 0);
}

TEST_CASE("a question that comes during a level names what is won there") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  game.WaitForLevel();
  game.Services.Faults = {{.Path = kSyncStart, .Status = 200, .Body = R"({"data":{"hint":"SYNC_POPUP"}})"}};
  game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  game.Play(1);
  game.World().isPlayfieldCleared(true);
  game.World().isRequestFinish(true);
  game.PlayUntil("the question", [&] {
    if (auto* next = game.FindButton("Next")) Engine::Click(next->Owner());
    if (!game.FindButton("Use cloud")) game.PressBack();
    return game.FindButton("Use cloud");
  });
  CHECK(game.Reads("Level: 13"));
}

TEST_CASE("a sync service that refuses every token is not called without end") {
  AccountPlayer game({.Level = 12});
  game.Services.Faults.push_back(
      {.Path = "brm-sync-service", .Count = Fault::kAlways, .Status = 401, .Body = R"({"resultCode":-1106})"});
  game.Services.Faults.push_back(
      {.Path = "bonus-frontend", .Count = Fault::kAlways, .Status = 401, .Body = R"({"resultCode":-1106})"});
  game.WaitForMap();
  game.Play(15);
  auto calls = game.Calls(kSyncStart) + game.Calls("bonus-frontend");
  CHECK(calls < 30);
  game.Play(20);
  CHECK(game.Calls(kSyncStart) + game.Calls("bonus-frontend") == calls);
}

TEST_CASE("a session's start that fails doesn't keep purchases waiting") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  LogCapture log;
  auto fails = game.Resolve<IRepository<UnsyncedData>>()->OnUpdated.Subscribe([](auto&) { throw Error("broken"); });
  game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  game.PlayUntil("the failure", [&] { return !log.Lines(LogLevel::Error).empty(); });
  CHECK(!game.Resolve<ISyncService>()->MayReplaceRecord());
}

TEST_CASE("purchases don't wait for ever for a sync service that never answers") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  game.Services.Faults = {{.Path = kSyncStart, .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 9'000'000}};
  game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  for (bool waits : {true, false, true, false}) {
    game.PlayUntil("the end of a try", [&] { return game.Resolve<ISyncService>()->MayReplaceRecord() == waits; }, 500);
  }
}

TEST_CASE("a lost save never replaces the server's copy, and only a whole download replaces the device's") {
  TestFolder device;
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    game.Earn(777);
    credits = game.Player().Credits;
  }
  for (auto* name : {"PlayerData", "PlayerData.previous"}) std::ofstream(device.Path / "files/Save" / name) << "x";
  {
    LogCapture damage;
    AccountPlayer offline(device.Path, {.Faults = {"offline"}});  // the next run finds a sound, new record
    offline.Play(10);
    offline.Save();
  }

  AccountPlayer game(device.Path);
  game.AwaitButton("Use cloud");
  auto shown = std::to_string(credits);
  shown.insert(shown.size() - 3, ",");
  CHECK(game.Find("_cloudMetaInfoText")->Get<Engine::Text>()->Get() == "Level: 12\nCredits: " + shown + "\n");
  game.Input.KeyDown(Engine::Key::Back);
  auto packed = [](const char* text) { return R"({"data":")" + BrmEncoder::EncodeDirectly(text) + R"("})"; };
  for (auto failure : {Fault{.Status = 404, .Body = "{}"}, Fault{.Status = 200, .Body = "{}"},
                       Fault{.Status = 200, .Body = packed("{}")}, Fault{.Status = 200, .Body = packed("{\"Cred")}}) {
    CAPTURE(failure.Body);
    failure.Path = kSyncRecord;
    game.Services.Faults = {failure};
    game.Press("Use cloud");
    game.Press("OK");
    game.WaitForMap();  // the player can go on, and the choice stays open
    CHECK(game.Resolve<ISyncService>()->MayReplaceRecord());
    game.Earn(1);
    game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
    game.AwaitButton("Use cloud");
  }
  game.Services.Faults = {{.Path = kSyncRecord, .Is = Fault::Kind::Delay, .Delay = 400'000}};
  game.Press("Use cloud");
  game.Press("OK");
  game.PlayUntil("the next try", [&] { return game.FindButton("Use cloud"); }, 90);
  game.Services.IsReachable = false;
  game.Press("Use cloud");
  game.AwaitButton("OK");
  game.WritePictures("sync_postponed");
  game.Press("OK");
  game.WaitForMap();
  game.Services.IsReachable = true;
  game.AwaitButton("Use cloud");
  CHECK(game.Uploads() == 0);

  game.Press("Use cloud");
  game.Settle();
  CHECK(game.LatestLevel() == 12);
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("the green button keeps the farm that is further, and both say what is lost, purchases too") {
  struct Question : ISyncService {
    PlayerMetaData Device, Cloud;
    bool NeedShowSyncPopup() const override { return true; }
    bool NeedReloadMainGameSession() const override { return false; }
    bool MayReplaceRecord() const override { return true; }
    bool IsInStep() const override { return false; }
    void ApplyServerPlayerData() override {}
    void NotifyAccomplishSessionReloading() override {}
    Task<> InitiateStartSession() override { return {}; }
    std::pair<PlayerMetaData, PlayerMetaData> GetPlayerMeta() const override { return {Device, Cloud}; }
    Task<bool> SetChooseFromSyncPopup(bool) override { co_return true; }
  };
  auto question = std::make_shared<Question>();
  StateTest test([&](Container& container) {
    container.Unbind<ISyncService>();
    container.Bind(question).As<ISyncService>();
  });
  struct {
    int DeviceLevel, CloudLevel, DeviceCredits, DevicePurchases;
    bool IsDevice, IsCloud;
  } const cases[] = {{89, 39, 140'000, 1, true, false},
                     {39, 89, 900'000, 0, false, true},
                     {39, 39, 1, 0, false, true},
                     {39, 39, 100'000, 0, true, false},
                     {39, 89, 900'000, 1, false, false}};
  for (auto& [deviceLevel, cloudLevel, credits, purchases, isDevice, isCloud] : cases) {
    CAPTURE(deviceLevel);
    question->Device.Level = deviceLevel;
    question->Device.Credits = credits;
    question->Device.PurchaseCount = purchases;
    question->Cloud.Level = cloudLevel;
    question->Cloud.Credits = 100'000;
    test.Open<SyncState>();
    auto look = [&](const char* button) { return test.Find(button)->Get<Engine::Image>()->Picture().Name(); };
    CHECK((look("_useDeviceButton") == "button_green") == isDevice);
    CHECK((look("_useCloudButton") == "button_green") == isCloud);
    if (deviceLevel == 89) test.WritePictures("sync");
    CHECK(test.Reads("what you bought there") == (purchases > 0));
    CHECK(test.Reads("You go on at level " + std::to_string(cloudLevel + 1)));
  }
  question->Device.PurchaseCount = question->Cloud.PurchaseCount = 1;
  for (bool areTwoUsers : {false, true}) {  // whose purchases can't be the same
    auto device = test.Resolve<IRepository<UnsyncedData>>()->Get();
    device->PlayerDataUserId = areTwoUsers ? "another" : device->UserID;
    test.Open<SyncState>();
    CHECK(test.Reads("what you bought there") == areTwoUsers);
  }
}
