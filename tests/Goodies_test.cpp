// Seconds: 240
#include <doctest/doctest.h>

#include "common/player/records/DailyRecords.h"
#include "map/scene/field/MapFieldView.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/recognition/RecognitionFacade.h"
#include "tests/GiftsPlayer.h"
#include "tests/Goods.h"

namespace {
void ComeBackAfter(GiftsPlayer& game, double days) {
  Engine::Lifecycle::Current().SetPaused(true);
  game.Services.Skip(days);
  game.Play(0.1);
  Engine::Lifecycle::Current().SetPaused(false);
  game.Play(1);
}
}  // namespace

TEST_CASE("the daily board comes once a day, rolls a broken week back, and can be hurried by the back key") {
  GiftsPlayer game({}, {.Level = 30});
  game.WaitForMap();
  auto& record = *game.Player().ZezozIzeV2;
  record.DailyStreak = 12;
  for (size_t day = 0; day < 12; ++day) record.CollectedRewards[std::to_string(day)] = record.Rewards.at(day);

  ComeBackAfter(game, 1);
  game.WaitFor("DailyGoodiesMainPopup");
  game.PlayUntil("today's patch", [&] { return game.Sees("Today"); });
  game.Play(0.5);
  game.Draw("board");
  game.Play(2);
  game.Draw("board_crate");
  auto credits = game.Player().Credits;
  game.TouchButton("Continue");
  game.PlayUntil("the gifts", [&] { return game.FindButton("Collect"); });
  game.Draw("board_gifts");
  CHECK(game.Reads("Day 13"));
  CHECK(game.Player().Credits == credits);
  auto gifts = record.Rewards[12];
  game.Resolve<Features::DailyGoodies::DailyGoodiesController>()->UpdateConfigs();  // as at each entry to the map
  CHECK(record.Rewards[12] == gifts);
  auto& collect = game.FindButton("Collect")->Owner();
  game.Touch(collect);
  game.PressBack();
  game.WaitForMap();
  CHECK(record.DailyStreak == 13);
  auto bonuses = game.Bonuses("zezoz_ize");
  REQUIRE(bonuses.size() == 1);
  CHECK(bonuses[0].contains("\"credits_collected\":" + std::to_string(game.Player().Credits - credits) + ","));

  ComeBackAfter(game, 0.1);
  CHECK(game.IsOnMap());
  ComeBackAfter(game, 2);
  game.WaitFor("DailyGoodiesMainPopup");
  ComeBackAfter(game, 0.001);
  game.PressBack();  // in the middle of the swipes
  game.PlayUntil("the gifts", [&] { return game.FindButton("Collect"); });
  game.PressBack();
  game.WaitForMap();
  CHECK(record.DailyStreak == 8);
  CHECK(game.SentNames("user_bank") == "user_bank user_bank");
  CHECK(game.SentNames("zezoz_ize_retention") == "zezoz_ize_retention");

  ComeBackAfter(game, 2);
  game.WaitFor("DailyGoodiesMainPopup");
  game.PlayUntil("today's patch", [&] { return game.Sees("Today"); });
  game.Play(0.5);
  game.WritePictures("goodies_missed_day");
  game.TouchButton("Continue");
  game.PlayUntil("the gifts", [&] { return game.FindButton("Collect"); });
  game.PressBack();
  game.WaitForMap();
  CHECK(record.DailyStreak == 8);
}

TEST_CASE("a new version and a level of recognition each bring their gift once") {
  TestFolder folder;
  const LocalServices::Options options{.Flags = {{"RecognitionEnabled", true}}};
  std::int64_t credits = 0, recognition = 0, news = 0;
  {
    GiftsPlayer game(folder.Path, {.Level = 100});
    game.WaitForMap();
    Update(*game.Resolve<IRepository<ICommonDataPart>>(), [](auto& data) { data.ShowWhatsNewPopup = true; });
    credits = game.Player().Credits;
    recognition = Goods::In(game, "configurations/recognition_popups", "/popups/1/rewards").Credits();
    news = 2 * game.Resolve<Common::ILevelCostProvider>()->GetLastLevelCostInCredits();
  }
  {
    GiftsPlayer game(folder.Path, options);
    game.PlayUntil("the news", [&] { return game.FindButton("Take it"); });
    game.Play(1.5);
    game.Draw("whats_new");
    CHECK(game.Reads("road.\nThe dog"));
    game.TouchButton("Take it");
    game.WaitFor("RecognitionPopup");
    game.Play(2);
    game.Draw("recognition");
    CHECK(game.Reads("level 100"));
    game.TouchButton("Collect");
    game.PressBack();
    game.WaitForMap();
    CHECK(game.Bonuses("whats_new").size() == 1);
    CHECK(game.Bonuses("popup_recognition_bonus").at(0).contains("\"amount\":" + std::to_string(recognition)));
  }
  GiftsPlayer game(folder.Path, options);
  game.WaitForMap();
  CHECK(game.Player().Credits - credits == news + recognition);
}

TEST_CASE("a recognition is collected once any of its rewards is granted") {
  GiftsPlayer game({}, {.Level = 50});
  game.WaitForMap();
  auto recognition = game.Resolve<Features::Recognition::RecognitionFacade>();
  auto offered = recognition->GetCurrentReward();
  auto collect = [&](Common::RewardList rewards) {
    recognition->CollectRecognitionReward({offered.CurrentLevel, {}, std::move(rewards)}, "board");
  };
  auto refused = std::make_shared<RewardWithAmount>(RewardSkuId::FreeUndo, 0);
  collect({refused});
  CHECK(recognition->GetCurrentReward().IsRewardExist());
  collect({offered.Rewards.at(0), refused});
  CHECK(!recognition->GetCurrentReward().IsRewardExist());
}

TEST_CASE("the dog pays for ten barks and then rests for three hours") {
  GiftsPlayer game({}, {.Level = 30});
  game.WaitForMap();
  auto* dog = game.Find("ZavOnTheMap");
  REQUIRE(dog);
  for (int spot = 0;
       spot < 40 && !game.Resolve<Features::Map::Views::MapFieldView>()->Sight().Contains(dog->WorldPosition());
       ++spot) {
    game.Input.KeyDown(Engine::Key::Right);
    game.Play(0.5);
  }
  auto credits = game.Player().Credits;
  auto tapFor = [&](int taps) {
    while (taps--) {
      game.TapAt(*dog->FindBelow("Head"), "Cameras/Map");
      game.Play(0.5);
    }
  };
  auto isPaid = [&] {
    tapFor(game.Player().Credits == credits);
    return game.Player().Credits > credits;
  };
  game.PlayUntil("a bark", isPaid, 1);
  game.Draw("dog");
  tapFor(60);
  CHECK(game.Player().Credits == credits + 500);
  CHECK(game.Bonuses("zav").size() == 10);
  game.Draw("dog_asleep");

  game.Services.Skip(3.01 / 24);
  tapFor(6);
  CHECK(game.Player().Credits > credits + 500);
  CHECK(game.Player().ZavLockTimestamp == 0);
}
