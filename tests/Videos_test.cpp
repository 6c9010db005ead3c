// Seconds: 240
#include <doctest/doctest.h>

#include "common/player/records/TutorialRecords.h"
#include "common/player/records/VideoAdRecords.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "map/scene/canvas/MapCanvas.h"
#include "tests/GiftsPlayer.h"
#include "tests/Prompts.h"

namespace {
using namespace Features::Harvest;

struct VideoPlayer : GiftsPlayer {
  /// The harvest's reward changes from day to day.
  explicit VideoPlayer(int days = 0) : GiftsPlayer({}, {.Level = 9, .Flags = {{"VideoAd", true}}}, true) {
    Services.Skip(days);
    WaitForMap();
    Play(2);
  }
  BaseHarvestPopupView& OpenHarvest() {
    Resolve<IHarvestTimerController>()->SetHarvestReady();
    Play(0.5);
    Resolve<Features::Map::Views::MapCanvas>()->OnHarvestClick();
    Play(4);
    return *Screen.Scene.Root().GetBelow<BaseHarvestPopupView>(Engine::Search::ActiveOnly);
  }
  void OpenLevelStart() {
    TapStone(CurrentLevel());
    Play(3);
  }
  int Watched() const { return Player().VideoAd->VideoPerDayAmount; }
};
}  // namespace

TEST_CASE("the harvest's video pays nothing when it is closed early, and doubles the harvest when it is watched") {
  VideoPlayer game;
  auto plain =
      game.Resolve<IHarvestRewardsController>()->GetTotalHarvestReward(int(game.Player().CropsPlayed.size()), {});
  auto credits = game.Player().Credits;
  auto& offer = game.OpenHarvest().DoubleHarvestVideoAdView();
  REQUIRE(offer.IsViewActive());
  CHECK(game.Reads("doubles your harvest"));
  game.Draw("lesson_double");
  game.Touch(offer.VideoAdButton().Owner());
  game.WaitFor("Alert");
  game.Play(1);
  game.Draw("advert");
  game.PressBack();
  game.Play(4);
  CHECK((game.Player().Credits == credits && game.Watched() == 0 && !game.IsOnMap() &&
         !game.Reads("doubles your harvest")));

  game.Touch(offer.VideoAdButton().Owner());
  game.WaitForMap();
  CHECK(game.Player().Credits == credits + 2 * plain);
  CHECK(game.Watched() == 1);
  CHECK(game.Bonuses("video_ads").size() == 1);
  CHECK(game.SentNames("placement_") == "placement_impression placement_click placement_click");
  CHECK(game.SentNames("watch_video_ad") == "watch_video_ad");

  game.Play(5);
  CHECK(!game.OpenHarvest().DoubleHarvestVideoAdView().IsViewActive());  // the cooldown
}

TEST_CASE("on the next day the harvest's video brings turbo harvest") {
  VideoPlayer game(1);
  auto& offer = game.OpenHarvest().TurboHarvestVideoAdView();
  REQUIRE(offer.IsViewActive());
  game.Draw("lesson_turbo");
  auto& button = offer.VideoAdButton().Owner();
  game.Input.Tap(GameTest::PixelOf(button, button.Bounds().Min - Engine::vec2(0, 15)));  // in the light, beside it
  game.Play(1);
  CHECK(!game.Player().TutorialFlags->TutorialVideoAdHarvestShown);
  game.Touch(button);
  game.WaitForMap();
  game.Play(8);
  CHECK(game.Resolve<ITurboHarvestTimer>()->GetTimeLeft() > 7000);
  CHECK(game.Player().TutorialFlags->TutorialVideoAdHarvestShown);
}

TEST_CASE("a video makes levels cheaper, and free rounds freeze the discount") {
  VideoPlayer game;
  game.Player().FreeRounds = 0;
  game.Services.IsReachable = false;
  game.Play(6);
  game.OpenLevelStart();
  CHECK(!game.Find("AdOfferBadgeLevelProposalView/_button")->IsActiveInTree());
  game.PressBack();
  game.WaitForMap();
  game.Services.IsReachable = true;
  game.Play(3);
  game.OpenLevelStart();
  REQUIRE(game.Reads("This level can cost less"));
  game.Draw("lesson_level_start");
  auto& badge = *game.Find("AdOfferBadgeLevelProposalView/_button");
  game.Touch(badge);
  game.Play(1.5);
  game.Draw("play_more");
  CHECK(game.Reads("30% less for the next 15 minutes"));
  game.PressBack();
  CHECK((!game.Sees("PlayMorePopup") && !game.IsOnMap()));

  game.Touch(badge);
  game.TouchButton("Watch");
  game.Play(6);
  game.Draw("discount");
  CHECK(!badge.IsActiveInTree());
  CHECK(game.Reads("1,050"));
  CHECK(game.Reads("14m5"));
  CHECK(game.SentEvents("click_playmore").size() == 2);
  CHECK(game.SentEvents("placement_impression").size() == 2);
  game.PressBack();
  game.WaitForMap();

  game.Player().FreeRounds = 1;
  game.OpenLevelStart();
  game.Draw("lesson_frozen");
  // Words that find no good place come without their arrow.
  game.AtEachSize([&](const std::string& device) {
    auto* arrow = ShownByLesson<Common::Tutorial::TutorialStaticArrowView>(game);
    CHECK_MESSAGE((arrow && arrow->ArrowImage().Owner().IsActive()), "no arrow leads to the countdown on a ", device);
  });
  AnswerPrompt(game);
  CHECK(game.Player().TutorialFlags->TutorialVideoAdLevelStartFrozenShown);
  game.PressBack();
  game.WaitForMap();

  game.Player().FreeRounds = 0;
  auto credits = game.Player().Credits;
  game.WaitForLevel();
  CHECK(credits - game.Player().Credits == 1050);
}
