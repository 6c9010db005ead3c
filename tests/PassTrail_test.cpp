// Seconds: 120
#include <random>

#include "common/finance/RewardTexts.h"
#include "common/rewards/RewardValue.h"
#include "tests/PassPlayer.h"

namespace {

using Purse = std::map<RewardSkuId, std::int64_t>;

Purse PurseOf(const PassPlayer& game) {
  auto& player = game.Player();
  return {{RewardSkuId::Credits, player.Credits},
          {RewardSkuId::FreeWild, player.FreeWild},
          {RewardSkuId::FreeUndo, player.FreeUndo},
          {RewardSkuId::FreePlus5, player.FreePlus5}};
}

TEST_CASE("over a whole run every milestone is paid once, whichever way the popup is opened") {
  using enum MissionsPopupRequestSource;
  bool buysTicket = false;
  SUBCASE("without the ticket") {}
  SUBCASE("with the ticket") { buysTicket = true; }
  PassPlayer game(PassPlayer::Sides::Both);
  auto expected = PurseOf(game);

  // Missions take the player past the first milestone, whose premium reward a lesson gives away.
  game.CompleteMissions();
  game.Open();
  CHECK(game.CollectAll(buysTicket ? "" : "pass_first").starts_with("MilestonesRewardsPopup prompt"));
  CHECK(game.Pass().MissionPointsViewedPremium == 50);
  game.Close();

  for (auto source : {InAppOpenMyTrailRewardsTab, TutorialPremiumPass, AfterPurchase, AutoOpen, Tutorial,
                      NarrativesFirstImpressionTutorial}) {
    CAPTURE(int(source));
    game.Give(RewardSkuId::MissionPoints, 290);
    game.Open(source);
    CHECK(game.CollectAll().contains("MilestonesRewardsPopup"));
    CHECK(!game.Trail().HasCompletedMilestones());
    if (buysTicket && source == AfterPurchase) {
      game.ChooseTicket();
      game.Answer("Buy");
      CHECK(game.CollectAll("pass_activation") == "CongratsGoldenTicketPopup MilestonesRewardsPopup ");
      game.DrawPictures("pass_golden_trail");
    }
    game.Close();
  }

  // The end of the trail and two doors in one go, then one more door.
  game.Give(RewardSkuId::MissionPoints, 2325 + 650 - game.Pass().MissionPointsBalance);
  game.Open(Recovery);
  CHECK(game.CollectAll(buysTicket ? "pass_end" : "") ==
        "MilestonesFinalRewardsPopup MissionsMysteryDoorPopup MilestonesRewardsPopup ");
  game.DrawPictures(buysTicket ? "pass_golden_doors" : "pass_doors");
  game.Close();
  game.Give(RewardSkuId::MissionPoints, 300);
  game.Open(InAppOpenMyTrailMissionsTab);
  CHECK(game.CollectAll() == "MilestonesRewardsPopup ");
  game.Close();
  game.Open();
  CHECK(game.CollectAll() == "");

  REQUIRE(game.Trail().GetViewedMilestoneIndex() == 18);
  for (int index = 0; index < 18; ++index) {
    std::vector one{game.Trail().GetMilestone(0, index)};
    auto paid = buysTicket || index == 0 ? GetAllRewards(one) : GetFreemiumRewards(one);
    for (auto& [kind, amount] : expected) amount += GetRewardValue(Combine(paid), kind);
  }
  for (auto& [kind, amount] : PurseOf(game)) CHECK(amount == expected[kind]);
  CHECK(game.Pass().IsGoldenTrailActive == buysTicket);
  CHECK(game.Pass().GoldenTicketAmount == 0);
}

TEST_CASE("milestones without a free reward are passed without a dialog, and the doors are announced once") {
  PassPlayer game(PassPlayer::Sides::Free);
  for (auto& milestone : game.Pass().RegularMilestonesTrail) {
    milestone->RewardsFreemium.clear();
    milestone->FreemiumRewardsList.clear();
  }
  game.Give(RewardSkuId::MissionPoints, 2325);
  game.Open();
  CHECK(game.CollectAll() == "MissionsMysteryDoorPopup ");
  CHECK(game.Pass().MissionPointsViewedFreemium == 2325);
}

TEST_CASE("wild touches break nothing, and the game can be closed at any moment of a collection") {
  for (int touches : {8, 25, 45, 70, 160}) {
    CAPTURE(touches);
    PassPlayer game(PassPlayer::Sides::Both);
    game.CompleteMissions();
    game.Give(RewardSkuId::GoldenTicket, touches % 2);
    game.Open();
    std::mt19937 dice(touches);
    for (int touch = 0; touch < touches && game.Sees("MissionsPopup"); ++touch) {
      auto buttons = game.Popup().Owner().AllBelow<Engine::Button>(Engine::Search::ActiveOnly);
      std::erase_if(buttons, [](auto* button) { return button->Owner().Name() == "_closeButton"; });
      auto* wanted = GameTest::FindActive(game.Screen.Scene.Root(), "_takeRewardButton");
      if (game.Sees("TutorialCloneButton")) wanted = game.Milestone(0).Find("_premiumView");
      game.Touch(wanted && dice() % 2 ? *wanted : buttons[dice() % buttons.size()]->Owner());
      if (dice() % 8 == 0) game.Input.KeyDown(Engine::Key::Back);
      game.Play(0.1);
    }
  }
}

}  // namespace
