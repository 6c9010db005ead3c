// Seconds: 240
#include "base/LogCapture.h"
#include "localservices/Backend.h"
#include "tests/Goods.h"
#include "tests/PassPlayer.h"
#include "tests/SlowPayment.h"

namespace {

std::string TextOf(const Engine::Node& top, std::string_view field) {
  return top.FindBelow(field)->Get<Engine::Text>()->Get();
}

std::string Impressions(PassPlayer& game) {
  std::string names;
  for (auto& event : game.SentEvents("impression")) {
    auto fields = LocalServices::Json::parse(event.Json);
    if (fields.value("feature_name", "") == "my_trail") names += fields.value("impression_name", "") + " ";
  }
  return names;
}

TEST_CASE("completed missions show their bonus, fill the meter, turn to the next ones, and are paid last") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.SkipMilestoneLesson();
  auto missions = game.Missions();
  for (auto [row, credits] : {std::pair{0, 100}, {2, 200}}) {
    missions[row]->RewardsList.push_back(std::make_shared<RewardWithAmount>(RewardSkuId::Credits, credits));
    game.Advance(missions[row], 100);
  }
  game.Advance(missions[1], 12);
  auto& firstRow = game.Resolve<IRepository<MissionsData>>()->Get()->RegularGroupData0->RegularMissionsRow;
  auto before = Goods::Of(game);

  game.Touch(*game.Find("MissionsBadge/_badgeButton"));
  game.WaitFor("MissionsPopup");
  game.Play(0.85);
  game.DrawPictures("pass_missions");
  game.Play(1.5);
  CHECK(TextOf(*game.Find("RewardViews_0"), "Count") == "300");
  CHECK(Goods::Of(game) == before);
  CHECK(game.CollectAll("pass_bonus") == "MissionsBonusRewardsPopup MilestonesRewardsPopup ");
  CHECK(Goods::Of(game) ==
        before + Goods(RewardSkuId::Credits, 300) + Goods::In(game, "farmer_pass", "/milestones/0/FREE"));
  CHECK(TextOf(game.Popup().Owner(), "_milestoneProgressField") == "10/65");
  CHECK(TextOf(game.Popup().Owner(), "_milestoneId") == "2");
  CHECK(game.Missions()[0] == firstRow[1]);
  CHECK(!game.Resolve<MissionsRecoveryHandler>()->IsRewardsCollectionInProgress());
  game.Play(2);
  game.DrawPictures("pass_trail");

  game.TouchPart("_missionsTabButtonTransform");
  game.Play(0.5);
  auto& cell = game.Popup().MissionsTab().ActiveCells()[0]->Owner();
  CHECK(cell.Find("_topItem")->Scale().x == 0);
  CHECK(cell.Find("_bottomItem")->Scale().x == 1);
  CHECK(TextOf(*cell.Find("_bottomItem"), "_progressField") == "0/10");
}

TEST_CASE("the rules, the tabs and the tooltips answer touches; the back key closes only the rules") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.Open();
  game.CollectAll();
  game.PressBack();
  game.TouchPart("_infoButton");
  game.Play(1);
  CHECK(game.Reads("second path"));
  game.DrawPictures("pass_rules");
  game.PressBack();
  CHECK(!game.Sees("MissionsInfoPopup"));
  for (auto [seconds, shown] : {std::pair{3725.5, "01:02:06"}, {3724.5, "01:02:04"}}) {
    game.Popup().UpdateMissionsTimer(seconds);
    CHECK(game.Reads(shown));
  }

  game.ShowTrail();
  auto explains = [&](const Engine::Node& target, const char* words, const char* picture) {
    CAPTURE(std::string(words));
    game.Touch(target);
    game.Play(0.4);
    CHECK(game.Reads(words));
    if (picture) game.DrawPictures(picture);
    game.Touch(target);
    game.Play(0.4);  // only closes
    CHECK(game.Popup().Foreground().Children().empty());
  };
  explains(game.Popup().Meter().Owner(), "Complete missions to earn", nullptr);
  explains(*game.Milestone(1).FindBelow("_milestoneIndexButton"), "Earn 115", "pass_tip_number");
  explains(*game.Milestone(1).Find("_premiumView"), "Get the golden ticket to collect", "pass_tip_ticket");
  explains(*game.Milestone(4).Find("_premiumView"), "Get the golden ticket to collect", "pass_tip_rewards");
  auto placeOf = [&trail = game.Popup().RewardsTab()](int index) {
    trail.SetScrollPositionToMilestone(index);
    return trail.Owner().Get<Engine::ScrollView>()->NormalizedPosition().x;
  };
  CHECK(placeOf(2) == doctest::Approx(0));
  CHECK(placeOf(3) < placeOf(4));
  CHECK(placeOf(15) == doctest::Approx(1));
  auto& door = game.Popup().RewardsTab().MysteryDoorView->Owner();
  auto rounds = Goods::In(game, "farmer_pass", "/milestones/14/FREE").Amount(RewardSkuId::FreeRoundsMode1);
  auto lastPrize = "x" + std::to_string(rounds);
  explains(*game.Milestone(14).Find("_freemiumView"), lastPrize.c_str(), nullptr);
  explains(*door.Find("_freemiumView"), "Reach the end of the path to find the mystery", "pass_tip_door");
  explains(*door.Find("_premiumView"), "to open the mystery doors", nullptr);

  game.Touch(*door.Find("_freemiumView"));
  game.Close();
  CHECK(Impressions(game) == "click_my_trail_info_button click_my_trail_reward_button ");
}

TEST_CASE("a purchase that is cancelled can be tried again, and the ticket is activated from the missions tab") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.Open();
  game.CollectAll();
  game.ShowTrail();
  game.TouchPart("_missionsTabButtonTransform");
  game.CollectAll();
  game.ChooseTicket();
  game.Answer("Cancel");
  game.WaitFor("AfterPurchaseFailedPopup");
  game.Play(1.5);
  game.Touch(game.Find("AfterPurchaseFailedPopup")->AllBelow<Engine::Button>().back()->Owner());
  game.Play(1.5);
  CHECK(game.Reads("4.99"));
  CHECK(game.Sees("Treasures"));
  game.DrawPictures("pass_ticket");

  game.TouchPart("_purchaseButton");
  game.TouchPart("_purchaseButton");
  game.WaitFor("Alert");
  PayImpatiently(game, [&] { game.Answer("Buy"); });
  CHECK(game.CollectAll() == "CongratsGoldenTicketPopup ");
  CHECK(game.Pass().IsGoldenTrailActive);
  CHECK(game.Pass().GoldenTicketAmount == 0);
  CHECK(!game.Sees("_lockView"));
  game.TouchPart("_missionsTabButtonTransform");
  game.PlayUntil("the missions", &PassPlayer::IsIn<MissionsPopupListState>);
  CHECK(!game.Sees("_getGoldenTicketButtons_0"));
  game.DrawPictures("pass_golden_missions");
  CHECK(Impressions(game) ==
        "click_my_trail_reward_button golden_ticket_purchase_pop_up purchase_popup click_golden_ticket_purchase "
        "click_golden_ticket_purchase collect_golden_ticket ");
}

TEST_CASE("without its product the ticket's sale can only be closed") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.Services.Faults.push_back(
      {.Path = "brm-payment-presentation-service", .Count = LocalServices::Fault::kAlways, .Status = 404});
  game.Open();
  game.CollectAll();
  LogCapture log;
  game.TouchPart("_getGoldenTicketButtons_0");
  game.WaitFor("DynamicPurchasePopup");
  game.Play(1.5);
  CHECK(!game.Find("_purchaseButton")->Get<Engine::Button>()->CanBeUsed());
  game.Touch(*game.Find("DynamicPurchasePopup")->FindBelow("_closeButton"));
  game.PlayUntil("the missions", &PassPlayer::IsIn<MissionsPopupListState>);
}

TEST_CASE("without its skin the sale goes back to the popup") {
  PassPlayer game(PassPlayer::Sides::Both);
  game.Open();
  game.CollectAll();
  std::filesystem::remove_all(Engine::Folders::Persistent() / "FeatureAssets");
  game.Services.Faults.push_back({.Path = "assets-service", .Count = LocalServices::Fault::kAlways, .Status = 404});
  LogCapture log;
  game.TouchPart("_getGoldenTicketButtons_0");
  game.PlayUntil("the missions", &PassPlayer::IsIn<MissionsPopupListState>);
  game.Play(1);
  CHECK(!game.Sees("DynamicPurchasePopup"));
  CHECK(Impressions(game) == "golden_ticket_purchase_pop_up purchase_popup ");
  game.Close();
}

TEST_CASE("an undecided payment is told as one, isn't charged again, and its ticket is activated when it comes") {
  bool closesSale = false, closesPopup = false;
  SUBCASE("in the sale, by its button") {}
  SUBCASE("on the missions tab, by the ticket's button") { closesSale = true; }
  SUBCASE("on the map, by the button of the next popup") { closesSale = closesPopup = true; }
  PassPlayer game(PassPlayer::Sides::Both);
  game.Open();
  game.CollectAll();
  LogCapture log;
  game.Services.Faults.push_back({.Path = "android-api",
                                  .Count = LocalServices::Fault::kAlways,
                                  .Status = 200,
                                  .Body = R"({"resultCode":0,"result":{"status":"PENDING"}})"});
  game.ChooseTicket();
  game.Answer("Buy");
  game.PlayUntil("the message", [&] { return game.Reads("as soon as it is confirmed"); });
  game.Press("OK");
  game.Play(1.5);
  game.TouchPart("_purchaseButton");
  game.PlayUntil("the answer", [&] { return game.Reads("Not available"); });  // without the store's question
  game.Answer("OK");
  game.Play(1.5);
  if (closesSale) game.Touch(*game.Find("DynamicPurchasePopup")->FindBelow("_closeButton"));
  if (closesPopup) {
    game.Play(1.5);
    game.Close();
  }

  game.Services.Faults.clear();
  FrameLoop::Main().Step(1000);
  game.Play(5);
  REQUIRE(game.Pass().GoldenTicketAmount == 1);
  if (closesPopup) {
    game.PlayUntil("the word on the map", [&] { return game.Reads("Your purchase has arrived. Enjoy it!"); });
    game.Press("OK");
    game.WaitForMap();
    game.Open();
    game.CollectAll();
  }
  game.TouchPart(closesSale ? "_getGoldenTicketButtons_0" : "_purchaseButton");
  CHECK(game.CollectAll() == "CongratsGoldenTicketPopup ");
  CHECK(game.Pass().IsGoldenTrailActive);
  CHECK(game.Pass().GoldenTicketAmount == 0);
}

TEST_CASE("a message sells the ticket on the map, where the popup then activates it") {
  PassPlayer game(PassPlayer::Sides::Both);
  Factory<MissionsPopupGoldenTicketPurchaseState> purchase(game.Runner->Game());
  FindRunning<CoreMapState>(*RootController::Instance())
      ->DispatchEvent(
          ChangeStateEvent(StateMachineTools::GoTo(purchase).WithPayload(MissionsDynamicPurchaseSourceType::InApp)));
  game.WaitFor("DynamicPurchasePopup");
  game.Play(1.5);
  game.Touch(*game.Find("_purchaseButton"));
  game.WaitFor("Alert");
  game.Answer("Buy");
  CHECK(game.CollectAll() == "CongratsGoldenTicketPopup ");
  game.Close();
  CHECK(game.Pass().IsGoldenTrailActive);
}

TEST_CASE("a cell shows the next mission of its own row, and missions that are over leave a notice") {
  PassPlayer game(PassPlayer::Sides::Free);
  auto& record = *game.Resolve<IRepository<MissionsData>>()->Get();
  for (auto& mission : record.RegularGroupData0->RegularMissionsRow) mission->StartTime = mission->EndTime;
  game.Open();
  game.CollectAll();
  auto& cells = game.Popup().MissionsTab().ActiveCells();
  REQUIRE(cells.size() == 3);
  CHECK(!cells[0]->Owner().Find("_bottomItem")->IsActive());
  CHECK(TextOf(*cells[1]->Owner().Find("_bottomItem"), "_titleField") == "Play black cards");
  game.DrawPictures("pass_free_missions");
  game.Close();

  for (auto& mission : game.Missions()) mission->EndTime = 1;
  game.Open();
  game.CollectAll();
  CHECK(game.Reads("New missions are on their way"));
  game.DrawPictures("pass_no_missions");
}

}  // namespace
