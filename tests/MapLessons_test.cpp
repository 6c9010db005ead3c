// Seconds: 480
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/queries/GoodsQueries.h"
#include "map/harvest/HarvestRewardsController.h"
#include "map/level-start/api/IModesFacade.h"
#include "tests/MapPlayer.h"
#include "tests/SlowAssets.h"
#include "tutorials/core/LabelPlace.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/map/MapTutorialState.h"

// The lessons of the map and of its popups, in the whole game. Each story is played on one screen; with
// PICTURES=1 on all three, for the pictures build/pictures/map_lesson_*.

using namespace Common::Tutorial;

namespace {

struct ScreenSize {
  const char* Name;
  Engine::vec2 Pixels;
};
constexpr ScreenSize kPhone{"phone", {2340, 1080}}, kTablet{"tablet", {2048, 1536}}, kSmall{"small", {1280, 720}};

std::vector<ScreenSize> Screens(ScreenSize usual) {
  return PictureTest::WantedPictures() ? std::vector{kPhone, kTablet, kSmall} : std::vector{usual};
}

struct Pupil : LevelPlayer {
  Pupil(ScreenSize screen, const LocalServices::Options& options, const std::filesystem::path& folder = {})
      : LevelPlayer(folder, options), Size(screen) {
    AskForMapLessons();
    Screen.Resize(screen.Pixels);
  }

  bool IsLed() const { return ShownByLesson<TutorialCloneButtonView>(*this); }
  void WaitFor(const char* name) {
    PlayUntil(name, [&] { return Shows(name) && !Shows("SplashScreen"); });
    Play(1);
  }
  void WritePicture(const std::string& name) { Screen.Write("map_lesson_" + name + "_" + Size.Name); }
  void WaitForPrompt(const std::string& picture) {
    PlayUntil(picture.c_str(), [this] { return IsLed() && !Shows("SplashScreen"); });
    Play(0.6);
    WritePicture(picture);
    CheckWords(*this);
  }
  /// Tries the back key and taps beside the target, also in the light, which must change nothing; then taps twice where
  /// the hand points, or on the target.
  void Follow(const std::string& picture) {
    WaitForPrompt(picture);
    Engine::Link target = ShownByLesson<TutorialCloneButtonView>(*this)->Owner();
    auto areas = Resolve<TutorialCanvas>()->Owner().AllBelow<TutorialCloneButtonView>(Engine::Search::ActiveOnly);
    PressBack();
    for (float x : {0.02f, 0.3f, 0.5f, 0.67f, 0.97f}) {
      for (float y : {0.1f, 0.45f, 0.8f, 0.95f}) {
        auto pixel = Size.Pixels * Engine::vec2(x, y);
        auto isMeant = [&](auto* area) { return AreaOnScreen(area->Owner(), nullptr).Contains(pixel); };
        if (std::ranges::any_of(areas, isMeant)) continue;
        Input.Tap(pixel);
        Play(0.03);
      }
    }
    REQUIRE(IsLed());
    auto* hand = ShownByLesson<TutorialHandView>(*this);
    Engine::vec2 finger = (hand ? *hand->Owner().Find("Ripple") : *target).WorldPosition();
    for (int taps = 0; taps < 2; ++taps) {
      Input.Tap(finger);
      Play(0.05);
    }
    REQUIRE_MESSAGE(!IsLed(), "The hand misses: ", picture);
  }
  void OpenLevelPopup() {
    WaitForMap();
    PlayUntil("the flags", [this] { return Services.Noted().CountCalls("segment") > 0; });
    Play(2);
    TapStone(CurrentLevel());
  }
  void WaitForStart() {
    PlayUntil("the level", [this] { return IsReady(); });
    CHECK(!ShownByLesson<TutorialHighlighterView>(*this));
  }
  size_t CountEvents(std::string_view type, std::string_view text) {
    Resolve<EventStream::IZebEventStream>()->Flush();
    Play(0.5);
    return std::ranges::count_if(Services.Noted().EventsOf(type),
                                 [&](auto& event) { return event.Json.contains(text); });
  }

  ScreenSize Size;
};

}  // namespace

TEST_CASE("a new player is welcomed until they have answered, and then stands in the first level") {
  for (auto screen : Screens(kSmall)) {
    TestFolder folder;
    Pupil(screen, {}, folder.Path).WaitFor("WelcomePopup");
    {
      Pupil game(screen, {}, folder.Path);
      game.WaitFor("WelcomePopup");
      game.WritePicture("welcome");
      game.Input.Tap({5, 5});
      game.WaitForStart();
      CHECK(game.Player().TutorialWelcomeShown);
    }
    Pupil(screen, {}, folder.Path).WaitForMap();
  }
}

TEST_CASE("after the first crop the player is led to the harvest and to the next stone") {
  for (auto screen : Screens(kPhone)) {
    Pupil game(screen, {.Level = 4});
    game.WaitForLevel();
    game.World().isPlayfieldCleared(true);
    game.World().isRequestFinish(true);
    game.Press("Next");
    game.WaitFor("CropUnlockedPopup");
    game.PressBack();
    auto credits = game.Player().Credits;
    game.Follow("harvest");
    game.PlayUntil("the explanation", [&] { return game.FindButton("OK"); });
    game.Play(1);
    game.WritePicture("harvest_popup");
    CHECK(game.Player().Credits > credits);
    CHECK(game.Player().TutorialHarvestShown);
    game.Press("OK");
    game.Follow("stone");
    game.WaitFor("_playBtn");
    CHECK(game.Find("_levelNumberText")->Get<Engine::Text>()->Get() == "5");
    CHECK(game.Player().TutorialLevel5HelpShown);
    game.PressBack();
    game.WaitForMap();
  }
}

TEST_CASE("the inventory is shown from level 95 on") {
  Pupil(kSmall, {.Level = 94}).WaitForMap();
  for (auto screen : Screens(kTablet)) {
    Pupil game(screen, {.Level = 95});
    game.Follow("inventory");
    game.Play(1.5);
    CHECK(game.Player().TutorialBigMeProfileWithInventoryShown);
    CHECK(!game.IsOnMap());
    game.PressBack();
    game.WaitForMap();
  }
}

TEST_CASE("a new power-up is picked and taken into the level, in both forms of the popup") {
  const struct {
    const char* Name;
    int Level;
    bool HasModes;
    PowerUpsType Type;
    const char* Reported;
  } cases[] = {{"slice", 21, false, PowerUpsType::RemoveCardsAtStart, "booster_remove_cards_at_start"},
               {"windmill", 30, true, PowerUpsType::ClearPlayables, "booster_clear_playables"},
               {"windmill_plain", 30, false, PowerUpsType::ClearPlayables, "booster_clear_playables"},
               {"wild_drop", 41, true, PowerUpsType::WildDrop, "booster_wild_drop"},
               {"pin", 54, true, PowerUpsType::RemoveValueChanger, "booster_remove_value_changer"},
               {"key", 74, true, PowerUpsType::RemoveCodeBreaker, "booster_remove_codebreaker"},
               {"watering_can", 94, true, PowerUpsType::RemoveSuicide, "booster_remove_suicide"}};
  for (auto& c : cases) {
    for (auto screen : Screens(c.HasModes ? kTablet : kPhone)) {
      Pupil game(screen, {.Level = c.Level, .Flags = {{"NewGamePriceModesOpening", c.HasModes}}});
      INFO(std::string(c.Name));
      game.WaitForMap();
      game.Player().TutorialPowerUpWildDropShown = c.Level > 41;
      game.OpenLevelPopup();
      game.Follow(c.Name);
      game.Play(1);
      CHECK(bool(ShownByLesson<TutorialTextView>(game)) == !c.HasModes);
      game.Follow(c.Name + std::string("_play"));
      game.WaitForStart();
      CHECK(GetPowerUpAmount(game.Player(), c.Type) == 2);
      CHECK(IsPowerUpTutorialShown(game.Player(), c.Type));
      CHECK(game.CountEvents("booster_tutorial_shown", c.Reported) == 1);
    }
  }
}

TEST_CASE("a player who can't pay for the level gets out of a power-up's lesson, and keeps the power-up") {
  Pupil game(kSmall, {.Level = 30});
  game.WaitForMap();
  game.Player().Credits = 0;
  game.OpenLevelPopup();
  game.Follow("poor");
  game.Follow("poor_play");
  game.Play(3);
  CHECK(!ShownByLesson<TutorialHighlighterView>(game));
  game.PlayUntil("the map", [&] { return game.IsOnMap() || (game.PressBack(), false); }, 1);
  CHECK(game.Player().PowerUpClearPlayables == 3);
  CHECK(!game.Player().TutorialPowerUpClearPlayablesShown);
}

TEST_CASE("a mode's lesson grants its free rounds once, also when the game is closed in the middle of it") {
  for (auto screen : Screens(kSmall)) {
    TestFolder folder;
    auto raiseMode = [](Pupil& game) {
      game.OpenLevelPopup();
      game.WaitFor("InfoModesPopup");
      game.WritePicture("mode_info");
      game.PressBack();
      game.Follow("mode_plus");
    };
    {
      Pupil game(screen, {.Level = 25}, folder.Path);
      raiseMode(game);
      game.PlayUntil("the free rounds", [&] { return game.Player().FreeRoundsMode2 > 0; });
    }
    Pupil game(screen, {}, folder.Path);
    raiseMode(game);
    auto credits = game.Player().Credits;
    game.Follow("mode_play");
    game.WaitForStart();
    CHECK(game.Player().TutorialFlags->TutorialMode2InfoComplete);
    CHECK(game.Player().FreeRoundsMode2 == 1);
    CHECK(game.Player().Credits == credits);
    CHECK(game.CountEvents("bonus", "mode2_free_rounds") == 1);
  }
}

TEST_CASE("the flags of the modes' lessons decide in which mode the popup opens") {
  Pupil game(kSmall, {.Level = 60});
  game.WaitForMap();
  game.Player().TutorialPowerUpWildDropShown = true;
  auto& flags = *game.Player().TutorialFlags;
  auto modes = game.Resolve<Features::Modes::IModesFacade>();

  SUBCASE("the third mode is taught from the second") {
    game.OpenLevelPopup();
    game.WaitFor("InfoModesPopup");
    CHECK(modes->CurrentMode() == GamePriceMode::Mode2);
    Engine::Click(*game.Find("InfoModesPopup")->FindBelow("_closeButton"));
    game.Follow("gold_plus");
    game.Follow("gold_play");
    game.WaitForStart();
    CHECK(flags.TutorialMode3InfoComplete);
    CHECK(game.Player().FreeRoundsMode3 == 1);
  }
  SUBCASE("spent free rounds put the player back once, and a new version teaches anew") {
    flags.TutorialMode3InfoComplete = flags.TutorialFreeRoundsMode3Complete = true;
    for (auto opensIn : {GamePriceMode::Mode1, GamePriceMode::Mode3}) {
      modes->SetMode(GamePriceMode::Mode3);
      game.OpenLevelPopup();
      game.Play(1);
      CHECK(modes->CurrentMode() == opensIn);
      game.PressBack();
    }
    flags.TutorialGameModeVersion = 0;
    game.OpenLevelPopup();
    game.WaitFor("InfoModesPopup");
    CHECK(modes->CurrentMode() == GamePriceMode::Mode1);
    CHECK(!flags.TutorialFreeRoundsMode3Complete);
  }
}

TEST_CASE("a lesson that fails leaves the level-start popup usable") {
  Pupil game(kSmall, {.Level = 25});
  game.WaitForMap();
  LogCapture log;
  game.Runner->Game()->Unbind<TutorialHandAction>();
  game.OpenLevelPopup();
  game.WaitFor("InfoModesPopup");
  game.PressBack();
  game.WaitForLevel();
  CHECK(!game.Player().TutorialFlags->TutorialMode2InfoComplete);
}

TEST_CASE("a lesson waits for a badge that is late, and what the player touches meanwhile opens after it") {
  Pupil game(kSmall, {.Level = 12, .Flags = {{"MyFarm", true}}});
  game.PlayUntil("the assets", [&] { return game.Runner->Game()->Has<IAssetProvider>(); });
  SlowAssets::Install(*game.Runner->Game(), 60, "_LobbyBadge");
  game.PlayUntil("the map's lessons", [] { return FindRunning<MapTutorialState>(*RootController::Instance()); });
  game.Play(0.3);
  REQUIRE(!game.IsLed());
  game.TapStone(game.CurrentLevel());
  game.Follow("farm_badge");
  game.WaitFor("_playBtn");
}

TEST_CASE("the daily bonus is explained on the button and in the popup") {
  for (auto screen : Screens(kSmall)) {
    TestFolder folder;
    {
      LevelPlayer earlier(folder.Path, {.Level = 12, .Flags = {{"MyFarm", true}}});
      earlier.WaitForMap();
      earlier.PlayUntil("the farm's season", [&] { return earlier.Player().TutorialFlags->Farm; });
      Update(*earlier.Resolve<IRepository<ITutorialDataPart>>(), [](auto& data) {
        data.TutorialFlags->Farm->LobbyBadgeComplete = true;
        data.TutorialFlags->TutorialVideoAdHarvestShown2 = true;
      });
      earlier.Play(2);
    }
    Pupil game(screen, {.Flags = {{"MyFarm", true}, {"VideoAd", true}}}, folder.Path);
    game.WaitForMap();
    game.Play(3);
    Update(*game.Resolve<Features::Harvest::MultiplierRepository>(), [](auto& data) { data.Multiplier = 0.25; });
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(0));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(game.Runner->Game())).WithPayload(payload)));
    auto credits = game.Player().Credits;
    game.Follow("daily_button");
    game.Play(1);
    game.WaitForPrompt("daily_popup");
    auto& shown = *game.Player().TutorialFlags->Farm->DailyHarvest;

    game.PressBack();
    game.WaitForMap();
    CHECK((shown.DailyHarvestButtonComplete && shown.DailyHarvestPopupComplete));
    CHECK(game.Player().Credits == credits);

    for (bool tapsCollect : {false, true}) {
      shown.DailyHarvestPopupComplete = false;
      game.Resolve<MapCanvas>()->OnHarvestClick();
      game.WaitForPrompt("daily_popup");
      tapsCollect ? AnswerPrompt(game) : game.Input.Tap({5, 5});
      game.Play(1);
      CHECK(shown.DailyHarvestPopupComplete);
      CHECK((game.Player().Credits > credits) == tapsCollect);
      if (!tapsCollect) game.PressBack();
      game.WaitForMap();
    }
    CHECK(game.CountEvents("impression_click", "lobby_daily_harvest_yield_tutorial_click") == 1);
  }
}
