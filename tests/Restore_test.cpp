// Seconds: 40
// Also on a slow network
#include "events/pass/api/IFarmerPassFacade.h"
#include "events/pass/api/IMilestones.h"
#include "localservices/Backend.h"
#include "localservices/Bonuses.h"
#include "map/harvest/api/Harvest.h"
#include "session/bonuses/api/IBonusService.h"
#include "tests/Goods.h"
#include "tests/SupportPlayer.h"

/// The support writes restores, and the game fetches its bonuses.
static void GiveRestores(SupportPlayer& game, std::initializer_list<const char*> restores) {
  using LocalServices::Json;
  LocalServices::Request request;
  LocalServices::Call call(request, game.Services.Inside().Store, game.Services.Now());
  call.UserId = game.Unsynced().UserID;
  for (auto data : restores) {
    GiveBonus(call, {{"bonusTypeId", 212}, {"skuUnits", Json::array()}, {"additionalData", Json::parse(data)}});
  }
  game.Resolve<IBonusService>()->FetchBonuses();
}

static void CollectRestore(SupportPlayer& game, const char* picture) {
  game.WaitFor("HelvanPopup", 2);
  game.WritePictures(picture);
  game.PressBack();
  for (int taps = 0; taps < 2; ++taps) game.Tap("_takeRewardButton");
  Engine::Link<Engine::Node> letter = game.Find("HelvanPopup");
  game.PlayUntil("the letter's end", [&] { return !letter; });
}

TEST_CASE("a restore waits through a restart until it is collected, and pays once") {
  TestFolder folder;
  std::int64_t credits = 0, gift = 0;
  {
    SupportPlayer game(folder.Path, {.Level = 8, .Give = {"restore"}});
    game.WaitFor("HelvanPopup", 0.3);
    game.WritePictures("restore_closed");
    game.Play(0.6);
    game.WritePictures("restore_opening");
    credits = game.Player().Credits;
    gift = NumberIn(game, "bonuses", "/restore/additionalData/credits/addCredits");
  }
  {
    SupportPlayer game(folder.Path, {});
    game.Services.Faults.push_back({.Path = "bonus-frontend/v3/bonus/collect", .Count = LocalServices::Fault::kAlways});
    LogCapture failedCollect;
    CollectRestore(game, "restore");
    game.WaitForMap();
    CHECK(game.Events("gift_to_many", "\"add_credits\":" + std::to_string(gift)).size() == 1);
  }
  SupportPlayer game(folder.Path, {});
  game.WaitForLogin();
  game.Play(2);
  CHECK(game.IsOnMap());
  CHECK(game.Player().Credits == credits + gift);
}

TEST_CASE("restores come one after the other; a silent one and an unreadable one show nothing") {
  SupportPlayer game({}, {.Level = 8, .Flags = {{"WinStreak", false}}});  // whose lesson would hold the map
  game.WaitForLogin();
  auto harvest = game.Resolve<Features::Harvest::IHarvestTimerController>();
  harvest->ResetHarvestTimer();
  auto undos = game.Player().FreeUndo;
  GiveRestores(
      game,
      {R"({"credits":{"setCredits":1000},"helpingHandLevels":3})", R"({"helpingHandLevels":"all"})",
       R"({"credits":{"addCredits":500},"turboHarvest":{"add":2},"vip":{"addExtra":5},"cropMaster":{"addExtraPicks":1},
                          "inGames":{"addUndos":3,"addWilds":1,"addPlus5":1,"addFreeLevels":2},"boosters":{"wildDrop":2,"suicide":1}})",
       R"({"setToProgressionLevel":70,"messageText":{"customMessageBody":"We found your farm behind the barn."}})"});
  CollectRestore(game, "restore_many");
  CHECK(game.Player().Credits == 1500);
  CHECK(game.Player().SupportNumberOfHelpingHands == 3);
  CHECK(game.Player().FreeUndo == undos + 3);
  CHECK(harvest->IsHarvestReady());

  CollectRestore(game, "restore_message");
  game.WaitForMap();
  CHECK(GetLatestLevel(game.Player(), game.Player()).Number() == 70);
  CHECK(game.Stone(game.CurrentLevel()));
  CHECK(game.Events("gift_to_many").size() == 3);
}

TEST_CASE("a restore moves the player along the farmer pass's trail, and its popup pays the milestones") {
  SupportPlayer game({}, {.Level = 12, .Flags = {{"FarmerPass", true}}});
  game.WaitForLogin();
  game.PlayUntil("the trail", [&] { return game.Resolve<Features::Missions::IFarmerPassFacade>()->IsMyTrailReady(); });
  game.WaitForMap();
  GiveRestores(game, {R"({"farmerPass":{"setMilestone":2},"messageText":{"customMessageBody":"Walk on."}})"});
  CollectRestore(game, "restore_pass");
  auto second = game.Resolve<Features::Missions::IMilestonesDataProvider>()->GetMilestone(0, 1);
  CHECK(game.Player().FarmerPassData->MissionPointsBalance == second->Target);
  game.WaitFor("MilestonesRewardsPopup");
}
