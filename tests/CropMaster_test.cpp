// Seconds: 200
#include <doctest/doctest.h>

#include "common/player/records/MiniGameRecords.h"
#include "engine/ui/Canvas.h"
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/map/CropMasterIntroState.h"
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"
#include "presentation/windows/UIView.h"
#include "tests/SurePlayer.h"

using namespace Features::CropMaster;

namespace {

const CropLevelIndex kLastLevel{2, 14};  // of the first crop with a crate

/// Stands on the last level of a crop.
struct CropPlayer : SurePlayer {
  explicit CropPlayer(const std::filesystem::path& folder = {}, int level = 26, bool knowsCrates = true)
      : SurePlayer(folder, LocalServices::Options{.Level = level, .Flags = {{"CropMaster", true}, {"VideoAd", true}}}) {
    if (knowsCrates) KnowCrates();
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); });
    Play(1);
  }

  /// The record is there long before the map.
  void KnowCrates() {
    PlayUntil("the record", [this] {
      return RootController::Instance() && Resolve<IRepository<PlayerData>>()->Get() != nullptr;
    });
    Player().TutorialCropMasterShown = true;
  }
  CropMasterFacade& Facade() const { return *Resolve<CropMasterFacade>(); }
  FeatureStatus Status() const { return Facade().Status(); }
  CropLevelIndex Latest() const { return GetLatestLevelIndex(Player(), Player()); }

  /// With so many stars in each level of the crop that was won before.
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
    PlayUntil("the map", [] { return RunnerOf<RootMapState>() != nullptr; });
  }
};

}  // namespace

TEST_CASE("stars upgrade the crate, the finished crop gives prizes, and the next crop opens") {
  CropPlayer game;
  REQUIRE(game.Status() == FeatureStatus::CropInProgress);
  game.SetStars(2, 2);  // 28 of 45: a silver crate
  game.WinLevel();
  game.WaitForWindow("CropMasterCompletedPopup");
  CHECK(game.Latest() == kLastLevel);
  CHECK(game.Status() == FeatureStatus::AllLevelsFinished);
  game.WritePictures("crop_completed");
  auto credits = game.Player().Credits;
  auto wilds = game.Player().FreeWild;
  game.Tap("_pickPrizesButton");
  game.WaitForPlot();
  game.WritePictures("crop_picks");
  int picks = game.Facade().MiniGameData().GetPicksLeft();
  REQUIRE(picks >= 4);
  for (int place : {7, 2, 2, 11, 4, 14, 0}) game.Pick(place);
  game.Play(0.4);
  game.WritePictures("crop_picking");
  CHECK(game.Facade().MiniGameData().FindReward(7)->SortIndex == 0);
  CHECK(game.Facade().MiniGameData().FindReward(11)->SortIndex == 2);
  game.PlayUntil("the offer of a video", [&] { return game.Shows("_videoAdsButton"); });
  game.Play(2);
  game.WritePictures("crop_offer");
  game.Collect();
  CHECK(game.Player().Credits + 10'000 * (game.Player().FreeWild - wilds) > credits);
  game.WaitForWindow("CropUnlockedPopup");
  CHECK(game.Latest() == CropLevelIndex(3, 0));
  CHECK(game.Player().CropsPlayed[2]->StarChaseCollected);
  CHECK(!game.Player().CropMasterRestoreData);
}
