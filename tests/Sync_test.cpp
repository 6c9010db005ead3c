// Seconds: 150
#include "session/sync/api/Sync.h"

#include <fstream>

#include "base/LogCapture.h"
#include "common/encoding/Encoders.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/SaveNotifier.h"
#include "tests/MapPlayer.h"

namespace {
using LocalServices::Fault;
constexpr auto kStart = "brm-sync-service/public/v1/legacy/startSession";
constexpr auto kRecord = "brm-sync-service/public/v3/legacy/playerData";

struct SyncPlayer : LevelPlayer {
  using LevelPlayer::LevelPlayer;
  PlayerData& Player() const { return *Resolve<IRepository<PlayerData>>()->Get(); }
  int Uploads() { return Services.Noted().CountCalls(std::string("POST ") + kRecord); }
  void Save() {
    Resolve<IRequestSaveNotifier>()->RequestSave();
    Play(1);
  }
  void Earn(int credits) {
    Ref<IReward> reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, credits);
    Resolve<IFinanceProcessor>()->Process(reward, SkuChangeSource::Cheats);
    Save();
  }
  void Settle() {
    WaitForMap();
    Play(2);
    Save();
  }
};
}  // namespace

TEST_CASE("a change is uploaded once with the next save, and again where the upload failed") {
  SyncPlayer game({.Level = 12});
  game.Settle();
  int before = game.Uploads();
  CHECK(before >= 1);
  game.Save();
  CHECK(game.Uploads() == before);
  game.Earn(100);
  CHECK(game.Uploads() == before + 1);

  game.Services.Faults.push_back({.Path = kRecord, .Status = 409, .Body = "{}"});
  game.Earn(100);
  game.Save();
  game.Save();
  CHECK(game.Uploads() == before + 3);
}

TEST_CASE("a sync service that refuses every token is not called without end") {
  SyncPlayer game({.Level = 12});
  game.Services.Faults.push_back(
      {.Path = "brm-sync-service", .Count = Fault::kAlways, .Status = 401, .Body = R"({"resultCode":-1106})"});
  game.Services.Faults.push_back(
      {.Path = "bonus-frontend", .Count = Fault::kAlways, .Status = 401, .Body = R"({"resultCode":-1106})"});
  game.WaitForMap();
  game.Play(5);
  auto calls = game.Services.Noted().CountCalls(kStart) + game.Services.Noted().CountCalls("bonus-frontend");
  CHECK(calls < 30);
  game.Play(20);
  CHECK(game.Services.Noted().CountCalls(kStart) + game.Services.Noted().CountCalls("bonus-frontend") == calls);
}

TEST_CASE("a lost save never replaces the server's copy, and only a whole download replaces the device's") {
  TestFolder device;
  std::int64_t credits;
  {
    SyncPlayer game(device.Path, {.Level = 12});
    game.Settle();
    game.Earn(777);
    credits = game.Player().Credits;
  }
  for (auto* name : {"PlayerData", "PlayerData.previous"}) std::ofstream(device.Path / "files/Save" / name) << "x";
  {
    LogCapture damage;
    SyncPlayer offline(device.Path, {.Faults = {"offline"}});  // the next run finds a sound, new record
    offline.Play(10);
    offline.Save();
  }

  SyncPlayer game(device.Path);
  game.PlayUntil("the question", [&] { return game.FindButton("Use cloud"); });
  game.Play(1);
  game.WritePictures("sync_conflict");
  game.Input.KeyDown(Engine::Key::Back);
  auto packed = [](const char* text) { return R"({"data":")" + BrmEncoder::EncodeDirectly(text) + R"("})"; };
  for (auto failure : {Fault{.Status = 404, .Body = "{}"}, Fault{.Status = 200, .Body = "{}"},
                       Fault{.Status = 200, .Body = packed("{}")}, Fault{.Status = 200, .Body = packed("{\"Cred")}}) {
    CAPTURE(failure.Body);
    failure.Path = kRecord;
    game.Services.Faults = {failure};
    game.Press("Use cloud");
    game.Play(2);
    game.Earn(1);
    CHECK(game.Resolve<ISyncService>()->NeedShowSyncPopup());
  }
  CHECK(game.Uploads() == 0);

  game.Press("Use cloud");
  game.Settle();
  CHECK(GetLatestLevel(game.Player(), game.Player()).Number() == 12);
  CHECK(game.Player().Credits == credits);
}
