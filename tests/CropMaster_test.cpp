// Seconds: 200
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/records/MiniGameRecords.h"
#include "engine/ui/Canvas.h"
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/map/CropMasterIntroState.h"
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "presentation/windows/UIView.h"
#include "store/videos/api/IVideoAdService.h"
#include "tests/Goods.h"
#include "tests/MissingAsset.h"
#include "tests/SurePlayer.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialLabels.h"

using namespace Features::CropMaster;
using Features::LevelProposal::LevelProposalChoiceState;

namespace {

const CropLevelIndex kLastLevel{2, 14};  // of the first crop with a crate

/// Stands on the last level of a crop.
struct CropPlayer : SurePlayer {
  explicit CropPlayer(const std::filesystem::path& folder = {}, int level = 26, bool knowsCrates = true)
      : SurePlayer(folder, LocalServices::Options{.Level = level, .Flags = {{"CropMaster", true}, {"VideoAd", true}}}) {
    Screen.Resize({2340, 1080});
    if (knowsCrates) KnowCrates();
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); });
    Play(1);
  }

  /// The record is there long before the map.
  void KnowCrates() {
    PlayUntil("the record",
              [this] { return RootController::Instance() && Resolve<IRepository<PlayerData>>()->Get() != nullptr; });
    Player().TutorialCropMasterShown = true;
  }
  CropMasterFacade& Facade() const { return *Resolve<CropMasterFacade>(); }
  FeatureStatus Status() const { return Facade().Status(); }
  MiniGameData MiniGame() const { return Facade().MiniGameData(); }
  /// The feature ends as it does with its configuration.
  void SwitchOff() {
    auto config =
        std::const_pointer_cast<CropMasterConfig>(Resolve<IOptionsMonitor<CropMasterConfig>>()->CurrentValue());
    config->StarsThresholds.clear();
    Facade().Updated();
  }
  bool IsCrateShown() const { return Resolve<CrateOnMapViewModel>()->View()->Owner().IsActive(); }
  void TapCrate() {
    Engine::PointerEvent tap;
    Resolve<CrateOnMapViewModel>()->View()->OnPointerClick(tap);
    Play(0.1);
  }
  CropLevelIndex Latest() const { return GetLatestLevelIndex(Player(), Player()); }

  /// Each level of the crop that was won before gets so many stars.
  void SetStars(int crop, int stars) {
    for (auto& level : Player().CropsPlayed[size_t(crop)]->LevelsPlayed) {
      if (level->NumWon > 0) level->NumStars = stars;
    }
  }
  void WinLevel() {
    WaitForLevel();
    Win();
    PlayUntil("the level's window", [this] { return FindButton("Next"); });
    Press("Next");
  }
  void WaitForWindow(const char* name) {
    PlayUntil(name, [&] { return Shows(name) && Find(name)->GetBelow<UIView>()->IsVisible(); }, 60);
    Play(1);
  }
  bool IsPicking() const {
    auto* view = Screen.Scene.Root().GetBelow<CropMasterMiniGameView>();
    auto play = FindRunning<CropMasterMiniGamePlayState>(*RootController::Instance());
    return view && play && play->CurrentState() == ControllerState::Running;
  }
  void WaitForPlot() {
    PlayUntil("the plot", [this] { return IsPicking(); }, 60);
    Play(0.5);
  }
  void Pick(int place) { Touch(*Find("_prizes_" + std::to_string(place))); }
  void Collect() {
    PlayUntil("the button", [this] { return Shows("_collectButton"); }, 60);
    Play(1);
    Touch(*Find("_collectButton/_button"));
  }
};

struct NoLevelPopup : LevelProposalChoiceState {
  Task<> OnInitialize(Features::LevelProposal::LevelProposalRequest, CancellationToken) override {
    Complete(GoBack());
    return {};
  }
};

}  // namespace

TEST_CASE("the stars of two crops fill their crates, and each crop opens the next one") {
  TestFolder folder;
  {
    CropPlayer game(folder.Path);
    REQUIRE(game.Status() == FeatureStatus::CropInProgress);
    game.SetStars(2, 2);  // 28 of 45: a silver crate
    game.WinLevel();
    game.WaitForWindow("CropMasterCompletedPopup");
    CHECK((game.Latest() == kLastLevel && game.Status() == FeatureStatus::AllLevelsFinished));
    game.WritePictures("crop_completed");
    auto wallet = Goods::Of(game);
    game.Tap("_pickPrizesButton");
    game.WaitForPlot();
    game.WritePictures("crop_picks");
    REQUIRE(game.MiniGame().PicksEarned == 4);
    for (int place : {7, 2, 2, 11, 4, 14}) game.Pick(place);  // twice the same, and one too many
    CHECK(game.MiniGame().GetPicksLeft() == 0);
    for (auto& prize : game.MiniGame().Rewards) {
      if (prize.IsPicked()) wallet = wallet + Goods(prize.Kind, prize.Amount);
    }
    CHECK((game.MiniGame().FindReward(7)->SortIndex == 0 && game.MiniGame().FindReward(11)->SortIndex == 2));
    game.Play(0.2);
    game.WritePictures("crop_picking");
    game.PlayUntil("the offer of a video", [&] { return game.Shows("_collectButton"); });
    game.Play(2);
    game.WritePictures("crop_offer");
    game.AtEachSize([&](const std::string& device) {
      CAPTURE(device);
      auto heightOf = [&](const Engine::Node& node) { return game.PixelOf(node).y; };
      float offer = heightOf(*game.Find("_videoAdsButton")), collect = heightOf(*game.Find("_collectButton"));
      auto& words = ShownByLesson<Tutorial::TutorialLabelView>(game)->Cloth();
      CHECK(heightOf(words) > (offer + collect) / 2);  // beside the lower button they would speak of it
    });
    game.Touch(*game.Find("_collectButton/_button"));
    game.PlayUntil("the other prizes", [&] { return game.Find("_prizes_0/_rewardContainer")->IsActive(); });
    game.Play(0.4);
    game.WritePictures("crop_collect");
    game.WaitForWindow("CropUnlockedPopup");
    auto& lessons = game.Resolve<Tutorial::TutorialCanvas>()->Owner();
    CHECK(lessons.Get<Tutorial::TutorialLabels>()->KeptInSight().empty());  // the prizes of the closed screen
    CHECK(game.Latest() == CropLevelIndex(3, 0));
    CHECK((game.Player().CropsPlayed[2]->StarChaseCollected && !game.Player().CropMasterRestoreData));
    CHECK(Goods::Of(game) == wallet);
    CHECK(game.CountEvents(R"("star_chase_minigame_finished")") == 1);
  }

  {
    CropPlayer game(folder.Path, 46);  // the last one of the next crop
    game.SetStars(3, 2);
    game.WinLevel();
    game.WaitForWindow("CropMasterCompletedPopup");
    game.Tap("_replayButton");
    game.PlayUntil("a level's popup", [&] { return game.Find("_playBtn"); });
    CHECK((game.Status() == FeatureStatus::CropCompletion && game.CurrentLevel() == CropLevelIndex(3, 0)));
  }
  // As on a new device, which has the record before it knows of any feature.
  remove_all(folder.Path / "files/Library/Configs");
  remove_all(folder.Path / "files/Library/Temp");
  CropPlayer game(folder.Path, 0);
  game.PlayUntil("the map", [&] { return game.IsOnMap(); });
  CHECK(game.Latest().CropIndex == 3);
  game.TapCrate();
  game.WaitForWindow("CropMasterCompletedPopup");
  game.Tap("_pickPrizesButton");
  game.WaitForPlot();
  while (int left = game.MiniGame().GetPicksLeft()) game.Pick(left);
  game.Collect();
  game.WaitForWindow("CropUnlockedPopup");
  CHECK(game.Latest() == CropLevelIndex(4, 0));
}

TEST_CASE("the first crate is introduced, and explains itself") {
  TestFolder folder;
  CropPlayer(folder.Path, 12, false);  // a new device may hear of the crates only when the map stands already
  CropPlayer game(folder.Path, 0, false);
  game.PlayUntil("the hand", [&] { return ShownByLesson<Tutorial::TutorialHandView>(game); });
  game.Play(1);
  game.WritePictures("crop_intro");
  AnswerPrompt(game);
  game.WaitForWindow("CropMasterInfoPopup");
  CHECK(game.Status() == FeatureStatus::CropInProgress);
  game.WritePictures("crop_info");
  game.Tap("CropMasterInfoPopup/Stage/Window/_howToButton");
  game.WaitForWindow("CropMasterHowToPopup");
  game.WritePictures("crop_howto");
  game.PressBack();
  game.WaitForWindow("CropMasterInfoPopup");
  game.Tap("CropMasterInfoPopup/Stage/Window/_okButton");
  game.PlayUntil("the level's popup", [&] { return game.Find("_playBtn"); });
  CHECK(game.CurrentLevel() == CropLevelIndex(2, 0));
  CHECK(game.CountEvents(R"("star_chase_info_popup_appeared")") == 1);
}

TEST_CASE("a crate that is still locked says when it opens") {
  CropPlayer game({}, 5);
  game.PlayUntil("the map", [&] { return game.IsOnMap(); });
  game.TapCrate();
  game.WaitForWindow("CropMasterPreviewPopup");
  CHECK(game.Reads("after crop 2"));
  game.WritePictures("crop_preview");
  game.PressBack();
  CHECK(game.IsOnMap());
}

TEST_CASE("new stars count into the bar, and turn the crate into a better one") {
  CropPlayer game({}, 24);
  game.SetStars(2, 1);  // 12 of 45: the first crate takes 14
  game.WaitForLevel();
  game.Win();
  game.Press("Next");
  game.PlayUntil("the bar", [&] { return game.Shows("LevelStoneStarChase"); });
  game.Play(0.9);
  game.WritePictures("crop_bar");
  CHECK(game.Resolve<CrateOnMapViewModel>()->View()->Stars() < 15);
  game.WaitForWindow("CropMasterUnlockPopup");
  game.Play(0.8);
  game.WritePictures("crop_unlock_before");
  game.Play(1.7);
  game.WritePictures("crop_unlock");
  game.PlayUntil("the level's popup", [&] { return game.Find("_playBtn"); });
  CHECK(game.Resolve<CrateOnMapViewModel>()->View()->Stars() == 15);
}

TEST_CASE("the next crop opens without crates, prizes or their pictures") {
  CropPlayer game;
  std::set<std::string> broken;
  const char* window = "CropUnlockedPopup";
  SUBCASE("a configuration that is not valid") { game.SwitchOff(); }
  SUBCASE("a configuration without prizes for the level") {
    auto config = game.Resolve<IOptionsMonitor<CropMasterConfig>>()->CurrentValue();
    for (auto& range : std::const_pointer_cast<CropMasterConfig>(config)->MiniGameConfigs) {
      range.StartLevel = MainMapLevelNumber(5000);
    }
    window = "CropMasterCompletedPopup";
  }
  SUBCASE("neither crate nor popup nor plot") {
    broken = {"Crate", "LevelStoneStarChase", "CropMasterCompletedPopup", "CropMasterMiniGame"};
  }
  SUBCASE("a plot without its buttons") {
    broken = {"CropMasterMiniGameUI"};
    window = "CropMasterCompletedPopup";
  }
  LogCapture log;
  BreakAssets(*game.Runner->Game(), broken);
  game.WinLevel();
  game.WaitForWindow(window);
  if (game.Shows("_pickPrizesButton")) game.Tap("_pickPrizesButton");
  game.WaitForWindow("CropUnlockedPopup");
  CHECK(game.Latest() == CropLevelIndex(3, 0));
  CHECK(game.CountEvents(R"("bonus_type":"star_chase")") == !broken.empty());
}

TEST_CASE("the prizes of a finished crop can be won, whatever fails on the way") {
  CropPlayer game;
  game.SetStars(2, 2);
  game.Player().StarChasePlayerData = std::make_shared<StarChasePlayerData>();
  game.Player().StarChasePlayerData->ExtraPicks = 3;
  game.WinLevel();
  game.WaitForWindow("CropMasterCompletedPopup");
  auto& container = *game.Runner->Game();
  container.Unbind<LevelProposalChoiceState>();
  container.Bind<NoLevelPopup>().As<LevelProposalChoiceState>();
  game.Tap("_replayButton");
  game.PlayUntil("the idle map", [&] { return game.IsOnMap(); });
  game.TapCrate();
  game.WaitForWindow("CropMasterCompletedPopup");
  game.SwitchOff();
  CHECK(!game.IsCrateShown());
  game.Services.Faults.push_back({.Is = LocalServices::Fault::Kind::NoAnswer, .Count = LocalServices::Fault::kAlways});
  auto download = MissingAsset::Install(container, "CropMasterMiniGame");
  game.Tap("_pickPrizesButton");
  game.PlayUntil("the notice", [&] { return game.Shows("GenericPopup"); });
  game.Play(1);
  game.WritePictures("crop_no_download");
  game.PressBack();
  game.PlayUntil("the idle map", [&] { return game.IsOnMap(); });
  CHECK(game.IsCrateShown());
  download->IsThere = true;
  game.TapCrate();
  game.WaitForPlot();
  CHECK((game.MiniGame().PicksEarned == 7 && game.Player().StarChasePlayerData->ExtraPicks == 0));

  auto wallet = Goods::Of(game);
  game.Play(7);
  CHECK(ShownByLesson<Tutorial::TutorialTextView>(game));
  game.WritePictures("crop_pick_hint");
  game.Pick(7);
  game.Play(2);
  CHECK(!ShownByLesson<Tutorial::TutorialTextView>(game));
  while (int left = game.MiniGame().GetPicksLeft()) game.Pick(left);
  game.Collect();
  game.WaitForWindow("CropUnlockedPopup");
  CHECK((game.Latest() == CropLevelIndex(3, 0) && Goods::Of(game) != wallet));
}

TEST_CASE("a kit that never tells of the advert's end doesn't keep the player from the prizes") {
  using namespace VideoAdService;
  struct SilentVideos : Object, IVideoAdService {
    explicit SilentVideos(Ref<IVideoAdService> real) : Real(std::move(real)) {}
    VideoAdAvailability IsRewardedVideoAvailable(VideoAdPlacement) const override {
      return VideoAdAvailability::Available;
    }
    Task<VideoAdShowResult> ShowRewardedVideo(VideoAdPlacement, CancellationToken token) override {
      co_await WaitUntil([] { return false; }, token);
      co_return VideoAdShowResult::Canceled;
    }
    RewardsDto GetPlacementRewards(VideoAdPlacement placement) const override {
      return Real->GetPlacementRewards(placement);
    }
    Ref<IVideoAdService> Real;
  };
  CropPlayer game;
  auto silent = std::make_shared<SilentVideos>(game.Resolve<IVideoAdService>());
  game.Runner->Game()->Unbind<IVideoAdService>();
  game.Runner->Game()->Bind(silent).As<IVideoAdService>();
  game.SetStars(2, 1);
  game.WinLevel();
  game.WaitForWindow("CropMasterCompletedPopup");
  game.Tap("_pickPrizesButton");
  game.WaitForPlot();
  for (int place = 0; game.MiniGame().GetPicksLeft() > 0; ++place) game.Pick(place);
  game.PlayUntil("the offer of a video", [&] { return game.Shows("_collectButton"); });
  game.Play(1);
  game.Touch(*game.Find("_videoAdsButton/_button"));
  game.Collect();
  game.WaitForWindow("CropUnlockedPopup");
}

TEST_CASE("a game that is killed between two picks goes on with the others") {
  TestFolder folder, killed;
  {
    CropPlayer game(folder.Path);
    game.SetStars(2, 3);
    game.Player().CropsPlayed[2]->LevelsPlayed[0]->NumStars = 2;  // the best crate doesn't take all stars
    game.WinLevel();
    game.WaitForWindow("CropMasterCompletedPopup");
    CHECK(!game.Shows("_replayButton"));  // it can't get better
    game.Tap("_pickPrizesButton");
    game.WaitForPlot();
    game.Pick(3);
    game.Pick(12);
    copy(folder.Path, killed.Path, std::filesystem::copy_options::recursive);
  }
  CropPlayer game(killed.Path, 0);
  game.WaitForPlot();
  CHECK((game.MiniGame().GetUserPicks() == 2 && game.MiniGame().GetPicksLeft() == 4));
  CHECK(game.Find("_prizes_12/_rewardContainer")->IsActive());
  for (int place : {3, 0, 1, 2, 4}) game.Pick(place);
  CHECK(game.MiniGame().FindReward(0)->SortIndex == 2);

  game.PlayUntil("the offer of a video", [&] { return game.Shows("_collectButton"); });
  game.Play(1);
  game.Touch(*game.Find("_videoAdsButton/_button"));
  game.PlayUntil("the advert", [&] { return game.Shows("Alert"); });
  game.Play(1);
  game.PressBack();  // pays nothing
  game.Play(2);
  CHECK((game.MiniGame().GetPicksLeft() == 0 && !game.MiniGame().VideoAdsWatched));
  game.Touch(*game.Find("_videoAdsButton/_button"));
  game.WaitForPlot();
  CHECK((game.MiniGame().GetPicksLeft() == 1 && game.MiniGame().VideoAdsWatched));
  game.Pick(9);
  game.Collect();
  game.WaitForWindow("CropUnlockedPopup");
  CHECK(game.Latest() == CropLevelIndex(3, 0));
}
