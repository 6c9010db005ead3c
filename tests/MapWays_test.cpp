// Moving about on the map and from map to map, by touches.
// Seconds: 100
#include "base/LogCapture.h"
#include "map/scene/api/MapEntry.h"
#include "tests/MapPlayer.h"
#include "tests/SurePlayer.h"

namespace {
struct Wanderer : MapPlayer {
  using MapPlayer::MapPlayer;
  float Position() const { return Scroll().CurrentPosition().x; }
  /// Starts the player's level and has it count as won: these stories are about the map.
  void WinLevel() {
    KnowAllModes();
    WaitForLevel();
    World().isPlayfieldCleared(true);
    World().isRequestFinish(true);
    Press("Next");
  }
  void TapArrow(const char* arrow) {
    Engine::Click(Find(arrow)->GetBelow<Engine::Button>()->Owner());
    Play(0.2);
  }
};
}  // namespace

TEST_CASE("the map follows a finger and the wheel; a drag that begins on a stone opens nothing") {
  Wanderer game({}, {.Level = 60});
  float start = game.Position();
  auto& stone = game.Stone(game.CurrentLevel())->levelView().View->Owner();
  Engine::vec2 finger = game.Find("Cameras/Map")->Get<Engine::Camera>()->WorldToScreen(stone.WorldPosition());
  game.Input.PointerDown(finger);
  for (int moves = 0; moves < 20; ++moves) {
    game.Play(1 / 30.);
    game.Input.PointerMove(finger -= Engine::vec2(15, 0));
  }
  game.Input.PointerUp(finger);
  game.Play(3);
  CHECK(game.IsOnMap());
  float dragged = game.Position();
  CHECK(dragged > start + 300);

  game.Input.Wheel(Engine::Screen::Size() / 2.f, {0, -30});
  game.Play(2);
  CHECK(std::abs(game.Position() - dragged) > 300);
}

TEST_CASE("the map can be touched as soon as it runs, when nothing has to be shown first") {
  LevelPlayer game(LocalServices::Options{.Level = 14, .Flags = {{"WinStreak", false}}});
  auto isRunning = []<class T>(std::type_identity<T>) {
    auto root = RootController::Instance();
    auto state = root ? FindRunning<T>(*root) : nullptr;
    return state && state->CurrentState() == ControllerState::Running;
  };
  game.PlayUntil("the map", [&] { return isRunning(std::type_identity<RootMapState>()); });
  game.Play(0.2);
  CHECK(isRunning(std::type_identity<CoreMapState>()));
}

TEST_CASE("a closed stone opens nothing, and of two open ones that are tapped in one frame only the first") {
  Wanderer game({}, {.Level = 14, .Flags = {{"WinStreak", false}}});
  auto standing = game.CurrentLevel();
  auto tap = [&](int step) { game.Stone({standing.CropIndex, standing.Index + step})->levelView().View->OnClick(); };
  tap(+1);
  game.Play(2);
  CHECK(game.IsOnMap());
  CHECK(game.CurrentLevel() == standing);

  tap(-1);
  tap(-2);
  game.Play(3);
  CHECK(game.CurrentLevel().Index == standing.Index - 1);
  game.Input.KeyDown(Engine::Key::Back);
  game.Play(3);
  CHECK(game.IsOnMap());
}

TEST_CASE("the last level of a map leads on to the next map, where the player stands after a restart") {
  TestFolder folder;
  {
    Wanderer game(folder.Path, {.Level = 186});
    game.WinLevel();
    game.Press("OK");
    game.Press("Let’s go");
    game.PlayUntil("the second map", [&] { return game.ShownMap() == 1; });
    game.WaitForMap();
  }
  Wanderer game(folder.Path, {.Faults = {"offline"}});
  CHECK(game.ShownMap() == 1);
  CHECK(game.CurrentLevel() == CropLevelIndex(11, 0));
  game.WaitForLevel();
}

TEST_CASE("the arrow to a map whose costs aren't known asks first, and needs the services") {
  bool isOffline = false;
  SUBCASE("online") {}
  SUBCASE("offline") { isOffline = true; }
  LocalServices::Options options{.Level = 12};
  if (isOffline) options.Faults = {"offline"};
  Wanderer game({}, options);
  game.TapArrow("_rightMapArrowView");
  game.Press("No");
  game.WaitForMap();
  CHECK(game.ShownMap() == 0);

  game.TapArrow("_rightMapArrowView");
  game.Play(1.5);
  if (isOffline) game.WritePictures("download_question");
  game.Press("Yes");
  if (isOffline) {
    game.Press("OK");
  } else {
    game.PlayUntil("the download", [&] { return game.Find("DownloadPopup"); });
    game.Play(0.3);
    game.WritePictures("download");
    game.PlayUntil("the second map", [&] { return game.ShownMap() == 1; });
  }
  game.WaitForMap();
  CHECK(game.ShownMap() == (isOffline ? 0 : 1));
}

TEST_CASE("the streak's popup leads from another map to the player's level") {
  Wanderer game({}, {.Level = 15});
  game.Enter(1);
  REQUIRE(game.ShownMap() == 1);
  game.PlayUntil("the badge", [&] { return game.Shows("WinStreakBadge"); });
  game.Tap("WinStreakBadge/_badgeButton");
  game.Play(2);
  game.Press("Play");
  game.PlayUntil("the level's popup", [&] { return game.Shows("_playBtn"); });
  CHECK(game.ShownMap() == 0);
}

TEST_CASE("after the very last level the map is still there, and its levels can be played again") {
  Wanderer game({}, {.Level = 11'391});
  REQUIRE(game.ShownMap() == int(kLastMapIndex));
  auto last = game.CurrentLevel();
  game.WinLevel();
  game.PlayUntil("the map", [&] {
    if (auto* ok = game.FindButton("OK")) Engine::Click(ok->Owner());
    return game.IsOnMap();
  });
  game.Play(1);
  for (auto [arrow, map] : {std::pair("_leftMapArrowView", 44), {"_rightMapArrowView", 45}}) {
    game.TapArrow(arrow);
    game.PlayUntil("the map beside", [&] {
      if (auto* yes = game.FindButton("Yes")) Engine::Click(yes->Owner());  // its costs have to be fetched
      return game.ShownMap() == map;
    });
    game.WaitForMap();
  }
  game.Stone(last)->levelView().View->OnClick();
  game.PlayUntil("the level's popup", [&] { return game.FindButton("Play"); });
}

TEST_CASE("a map that can't be entered at the start says so, and is tried again") {
  static int failures;
  failures = 0;
  struct FailsOnce : Controller<> {
    Task<> OnInitialize(CancellationToken) override {
      if (failures++ == 0) throw Error("broken");
      return {};
    }
    Task<> Running(CancellationToken) override { return {}; }
  };
  std::set<std::string> alsoBroken;
  SUBCASE("in a popup") {}
  SUBCASE("in a popup without its background") { alsoBroken = {"BlackBackgroundPopup"}; }
  SUBCASE("unless that fails as well") { alsoBroken = {"GenericPopup"}; }
  LogCapture log;
  LevelPlayer game;
  auto container = game.Runner->Game();
  game.PlayUntil("the installers", [&] { return container->Has<Features::Map::MapEntry>(); });
  BreakAssets(*container, alsoBroken);
  container->Unbind<Features::Map::MapEntry>();  // one that fails takes the place of all
  container->Bind<FailsOnce>().Joins<Features::Map::MapEntry>("CrateOnMapController");
  game.PlayUntil("the end of the splash screen", [&] { return failures && !game.Find("SplashScreen"); });
  if (!alsoBroken.contains("GenericPopup")) game.Press("OK");
  game.WaitForMap();
  CHECK(failures == 2);
}

TEST_CASE("a map is shown without the parts that can't be loaded, and its levels can be played") {
  LogCapture log;
  LevelPlayer game(LocalServices::Options{.Level = 14, .Flags = {{"WinStreak", false}}});
  auto container = game.Runner->Game();
  game.PlayUntil("the installers", [&] { return container->Has<Features::Map::MapEntry>(); });
  BreakAssets(*container, {"LevelStoneNumber", "LevelStoneStars", "LevelStoneHarvest", "Wheel", "CropGrowthAudioConfig",
                           "MapMusicDefaultAudioConfig", "HarvestBtnCoinsParticlesEffect"});
  game.WaitForMap();
  CHECK(std::ranges::count(log.Lines(), "[Map] The map is shown without a part") == 8);
  game.Stone(game.CurrentLevel())->levelView().View->OnClick();
  game.PlayUntil("the level's popup", [&] { return game.FindButton("Play"); });
}
