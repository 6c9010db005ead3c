// Seconds: 240
#include "base/LogCapture.h"
#include "farm/glade/states/RootGladeStateImplementation.h"
#include "map/harvest/api/DailyHarvest.h"
#include "map/harvest/api/Harvest.h"
#include "tests/Goods.h"
#include "tests/PassPlayer.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

namespace {

TEST_CASE("the lessons lead from the badge through the free side, and with the next pass to the premium side") {
  PassPlayer game(PassPlayer::Sides::Free);
  auto wallet = Goods::Of(game);
  game.Resolve<Common::Tutorial::MapLessonsSwitch>()->IsOn = true;
  game.Resolve<FarmerPassNotifier>()->ConfigUpdated();
  CHECK(game.CollectAll("pass_lesson") == "prompt MissionsEnergyPopup MilestonesRewardsPopup prompt prompt ");
  CHECK(game.Pass().MissionPointsViewedFreemium == 50);
  CHECK(Goods::Of(game) == wallet + Goods::In(game, "farmer_pass", "/milestones/0/FREE"));
  game.ShowTrail();
  game.DrawPictures("pass_free_trail");
  game.Popup().RewardsTab().SetScrollPositionToDoor();
  game.DrawPictures("pass_free_door");
  game.Close();
  game.Play(2);
  CHECK(game.IsOnMap());

  game.Services.Skip(14);
  game.PlayUntil("the next pass", [&] { return game.Trail().IsPremiumValid(); }, 90);
  CHECK(game.CollectAll("pass_premium_lesson") == "prompt prompt ");
  game.Close();
  game.Play(2);
  CHECK(game.IsOnMap());
}

TEST_CASE("on the way to the map the badge shows new progress once and rings, and a milestone opens the popup") {
  PassPlayer game(PassPlayer::Sides::Free);
  auto missions = game.Missions();
  game.Advance(missions[0], 3);
  game.Advance(missions[1], 7);
  game.Advance(missions[2], 1);
  game.FrameSeconds = 1 / 30.;  // on a slow device the badge is asked before it runs
  game.ArriveFromLevel();
  game.WaitFor("MissionsProgress");
  game.Play(0.75);
  CHECK(game.Reads("7/20"));
  game.DrawPictures("pass_progress");
  game.WaitForMap();
  game.PlayUntil("the bell", [&] { return game.Sees("_bellView"); }, 4);
  CHECK(game.Resolve<IMissionsDataProvider>()->GetMissionsWithProgressToShow().empty());

  game.Advance(missions[1], 13);
  game.ArriveFromLevel();
  CHECK(game.CollectAll() == "MilestonesRewardsPopup ");
  game.Close();
  game.Play(1);
  CHECK(!game.Sees("_bellView"));
}

TEST_CASE("the missions end before the pass, which then collects the completed ones on the idle map") {
  PassPlayer game(PassPlayer::Sides::Free);
  game.Services.Skip(13.85);
  game.Play(2);
  game.Advance(game.Missions()[2], 100);
  game.ArriveFromLevel();
  game.WaitForMap();
  game.Play(2);
  REQUIRE(!game.Sees("MissionsPopup"));
  game.Services.Skip(0.1);
  game.WaitFor("MissionsPopup");
  game.Play(0.85);
  CHECK(game.Popup().MissionsTab().ActiveCells().size() == 1);
  CHECK(!game.Reads("Missions end in"));
  game.DrawPictures("pass_ended_missions");
  CHECK(game.CollectAll() == "");
  CHECK(game.Pass().MissionPointsBalance == 30);
  game.DrawPictures("pass_ended_missions_paid");
  game.Close();
  game.Play(3);
  CHECK(game.IsOnMap());
  game.DrawPictures("pass_ended_missions_map");
  game.Touch(*game.Find("MissionsBadge/_badgeButton"));
  game.CollectAll();
  CHECK(game.Reads("New missions are on their way"));
  game.DrawPictures("pass_last_hours");
  game.ShowTrail();
  game.DrawPictures("pass_last_hours_trail");
}

TEST_CASE("a pass that has ended behind its popup sells no ticket, and one that is paid so late opens the next") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.SkipMilestoneLesson();
  game.Open();
  game.CollectAll();
  game.Services.Skip(14.01);
  game.Play(2);
  game.TouchPart("_getGoldenTicketButtons_0");
  game.Play(2);
  CHECK(!game.Sees("DynamicPurchasePopup"));
  game.Give(RewardSkuId::GoldenTicket, 1);
  CHECK(game.Pass().GoldenTicketAmount == 0);
  game.Close();
  game.PlayUntil("the next pass", [&] { return game.Pass().GoldenTicketAmount == 1; });
}

TEST_CASE("the popup follows a daily harvest, which is paid once") {
  using namespace Features::Harvest;
  PassPlayer game(PassPlayer::Sides::Free, {}, {{"MyFarm", true}});
  game.PlayUntil("the farm", [&] { return game.Resolve<IDailyHarvestFarm>()->IsSeasonRunning(); });
  game.Player().FarmHarvestMultiplier = 0.25;
  game.Services.Skip(0.1);
  game.Play(2);
  game.Tap("_goldHarvestButton");
  game.WaitFor("HarvestDailyBonusPopup");
  game.Play(1.5);
  game.Tap("_collectButton");
  game.WaitFor("MissionsPopup");
  auto credits = game.Player().Credits;
  game.CollectAll();
  game.Close();
  game.Play(2);
  CHECK(game.IsOnMap());
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("in the glade the popup pays the trail, announces the doors and sells the ticket") {
  PassPlayer game(PassPlayer::Sides::Both, {}, {{"GoldenGladeFeature", true}});
  auto waitForGlade = [&] {
    game.PlayUntil("the idle glade", &PassPlayer::IsIn<Features::GoldenGlade::CoreGladeState>);
    game.Play(1);
  };
  game.WaitFor("GladeLobbyBadge");
  game.Play(1);
  game.Tap("GladeLobbyBadge/_badgeButton");
  waitForGlade();
  game.Missions()[0]->RewardsList.push_back(std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 100));
  game.CompleteMissions();
  game.Touch(*game.Find("MissionsBadge/_badgeButton"));
  CHECK(game.CollectAll("pass_glade") ==
        "MissionsBonusRewardsPopup MilestonesRewardsPopup prompt MilestonesRewardsPopup ");
  game.TouchPart("_closeButton");
  waitForGlade();

  game.Give(RewardSkuId::MissionPoints, 2325);
  game.Touch(*game.Find("MissionsBadge/_badgeButton"));
  CHECK(game.CollectAll() == "MilestonesFinalRewardsPopup MissionsMysteryDoorPopup ");
  game.PressBack();
  game.ChooseTicket();
  game.Answer("Buy");
  CHECK(game.CollectAll() == "CongratsGoldenTicketPopup MilestonesRewardsPopup ");
  game.DrawPictures("pass_glade_golden");
  game.TouchPart("_closeButton");
  waitForGlade();
  CHECK(game.Pass().IsGoldenTrailActive);
}

TEST_CASE("a collection in which the game was closed goes on at the next start") {
  TestFolder folder;
  {
    PassPlayer game(PassPlayer::Sides::Free, folder.Path);
    game.Advance(game.Missions()[0], 3);
    game.Open();
    game.Play(1.5);
    REQUIRE(game.Pass().MissionPointsBalance == 0);
  }
  LevelPlayer game(folder.Path, {.Flags = {{"FarmerPass", true}}});
  game.PlayUntil("the popup's rest", [&] { return RootController::Instance() && PassPlayer::Rests(); }, 60);
  CHECK(game.Resolve<IRepository<FarmerPassData>>()->Get()->MissionPointsBalance == 30);
}

TEST_CASE("a popup in which something fails closes, and one that can't open is tried once a visit") {
  PassPlayer game(PassPlayer::Sides::Free);
  struct Failing : MissionsPopupListState {
    Task<> OnInitialize(CancellationToken) override { throw Error("broken"); }
  };
  game.Runner->Game()->Unbind<MissionsPopupListState>();
  game.Runner->Game()->Bind<Failing>().As<MissionsPopupListState>();
  LogCapture log;
  game.Open();
  game.WaitForMap();
  CHECK(!game.Sees("MissionsPopup"));

  static int tries;
  tries = 0;
  struct Closed : MissionsPopupState {
    Task<> OnInitialize(MissionsPopupRequestSource, CancellationToken) override {
      ++tries;
      throw Error("broken");
    }
  };
  game.Runner->Game()->Unbind<MissionsPopupState>();
  game.Runner->Game()->Bind<Closed>().As<MissionsPopupState>();
  game.CompleteMissions();
  game.ArriveFromLevel();
  game.WaitForMap();
  game.Play(3);
  CHECK(tries == 1);
  CHECK(game.Pass().MissionPointsBalance == 0);
}

}  // namespace
