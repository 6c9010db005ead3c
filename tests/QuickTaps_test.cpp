// Seconds: 100
#include "presentation/flows/CommonRequests.h"
#include "tests/Newcomer.h"
#include "tests/SlowAssets.h"

// Players are faster than windows: what they do next often meets one that still loads. The long tests run only with
// --no-skip. STORY_LOG=1 prints each step.

namespace {

using Trail = std::vector<std::string>;  // the paths of buttons, one after the other, from the map
enum class Next { BackKey, SecondTap, EndOfScreen };

struct QuickPlayer : LevelPlayer {
  QuickPlayer()
      : LevelPlayer({.Level = 60,
                     .Flags = {{"DiceQuest", true},
                               {"FarmerPass", true},
                               {"MyFarm", true},
                               {"GoldenGladeFeature", true},
                               {"Narrative", true},
                               {"Piggy", true},
                               {"Tournaments", true},
                               {"CropMaster", true},
                               {"HallOfFarms", true},
                               {"CollectiblesAlbum", true}}}) {
    FrameSeconds = 1 / 20.;
    PlayUntil("the map", [this] { return RunnerOf<RootMapState>() && !Find("SplashScreen"); });
    Play(5);  // the badges of all events
    ComeBack(*this);
    SlowAssets::Install(*Runner->Game());
  }

  std::set<std::string> Buttons() const {
    std::set<std::string> paths;
    for (auto& button : ReachableButtons(*this)) paths.insert(PathOf(*button.Node));
    return paths;
  }
  /// False when no finger can reach it.
  bool TouchButton(const std::string& path) {
    for (auto& button : ReachableButtons(*this)) {
      if (PathOf(*button.Node) != path) continue;
      Input.Tap(button.Pixel);
      return true;
    }
    return false;
  }
  bool Follow(const Trail& trail) {
    for (auto& path : trail) {
      if (!TouchButton(path)) return false;
      Play(1.5);
    }
    return true;
  }

  /// Presses the last button of the trail, and goes on so many frames later.
  void Hurry(const Trail& trail, Next next, int frames) {
    if (!Follow(Trail(trail.begin(), trail.end() - 1)) || !TouchButton(trail.back())) return ComeBack(*this);
    for (int frame = 0; frame <= frames; ++frame) Play(FrameSeconds);
    if (next == Next::BackKey) Input.KeyDown(Engine::Key::Back);
    if (next == Next::SecondTap) TouchButton(trail.back());
    auto map = next == Next::EndOfScreen ? FindRunning<RootMapState>(*RootController::Instance()) : nullptr;
    if (map) map->DispatchEvent(MainGameSessionRestartEvent());
    Play(1);
    ComeBack(*this);
  }
};

/// Touches again and again while the map is entered, with one finger or two, and taps whatever it meets.
void HurryIntoMap(LevelPlayer& game, Random& random) {
  auto state = FindRunning<CoreMapState>(*RootController::Instance());
  using enum GoToMapFlowType;
  constexpr GoToMapFlowType kWays[] = {Default, ExitFromPlayfield, SignIn};
  auto payload = std::make_shared<RootMapStatePayload>(
      RootMapStatePayload{.MapIndex = int(game.Player().MapIndex), .GoToMapType = kWays[random.Next(0, 3)]});
  state->DispatchEvent(
      ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(game.Runner->Game())).WithPayload(payload)));
  int patience = random.Next(0, 100);
  for (int touches = random.Next(5, 40); touches > 0; --touches) {
    for (int frames = random.Next(0, patience < 50 ? 4 : 30); frames >= 0; --frames) game.Play(game.FrameSeconds);
    if (!RootController::Instance() || Engine::Lifecycle::Current().IsQuitting()) return;
    auto size = Engine::Screen::Size();
    Engine::vec2 place(random.Next(0, int(size.x)), random.Next(0, int(size.y)));
    switch (random.Next(0, 6)) {
      case 0: game.Input.PointerDown(place); break;  // and stays there
      case 1: game.Input.PointerMove(place); break;
      case 2: {
        game.Input.PointerDown(place, 1);
        game.Input.Tap(Engine::vec2(random.Next(0, int(size.x)), random.Next(0, int(size.y))));
        game.Input.PointerUp(place, 1);
        break;
      }
      default: TouchSomething(game, random);
    }
  }
  game.Input.PointerUp({1, 1});
}

/// Enters the map so many times, hurrying each time. A game that a touch has closed is started anew.
void HurryIntoMap(int level, int visits) {
  Random random(level + 1000 * WildSeed(0));
  TestFolder folder;
  Diary diary;
  for (int visit = 0; visit < visits;) {
    Newcomer game(diary, folder.Path, {.Level = visit ? 0 : level});
    while (visit < visits && !Engine::Lifecycle::Current().IsQuitting()) {
      INFO("level ", level, ", visit ", visit);
      game.BeginAnew();
      game.GoOnUntil([&] {
        if (game.IsPlaying()) {
          game.World().isPlayfieldCleared(true);
          game.World().isRequestFinish(true);
        }
        return game.IsOnMap();
      });
      Tell(game, "VISIT " + std::to_string(visit++));
      HurryIntoMap(game, random);
    }
  }
}

/// The ways to all buttons of the map, and of the windows and screens that they open.
std::vector<Trail> AllTrails(QuickPlayer& game) {
  std::vector<Trail> trails;
  auto ofMap = game.Buttons();
  for (auto& first : ofMap) {
    trails.push_back({first});
    if (game.Follow(Trail{first}) && !game.IsOnMap()) {
      for (auto& second : game.Buttons()) {
        if (!ofMap.contains(second)) trails.push_back({first, second});
      }
    }
    ComeBack(game);
  }
  return trails;
}

/// Presses buttons of the map and of its windows, and goes on in one of twelve ways, or in all of them.
void HurryAlong(size_t firstTrail, size_t step, bool inAllWays) {
  QuickPlayer game;
  auto trails = AllTrails(game);
  CHECK(trails.size() > 30);
  for (size_t number = firstTrail; number < trails.size(); number += step) {
    auto& trail = trails[number];
    for (size_t way = inAllWays ? 0 : number % 12; way < 12; way += inAllWays ? 1 : 12) {
      auto next = Next(way / 4);
      int frames = int(way % 4);
      INFO(trail.front(), " ", trail.back(), ", then ", int(next), " after ", frames);
      Tell(game, trail.back() + ", then " + std::to_string(int(next)) + " after " + std::to_string(frames));
      game.Hurry(trail, next, frames);
      REQUIRE(!Engine::Lifecycle::Current().IsQuitting());
    }
  }
}

}  // namespace

TEST_CASE("a window that still loads bears the back key, a second tap and the end of its screen") {
  HurryAlong(0, 3, false);
}

// TEST_RUN=1 to 4 plays a fourth.
TEST_CASE("the same for all windows, each after none to three frames" * doctest::skip()) {
  int run = NumberFrom("TEST_RUN", 0);
  HurryAlong(size_t(std::max(0, run - 1)), run ? 4 : 1, true);
}

TEST_CASE("whatever is touched while the map is entered, the player comes back to it") { HurryIntoMap(14, 6); }

// LEVEL=n plays that level only, WILD_SEED=n touches in another way.
TEST_CASE("the same at more levels, thirty times each" * doctest::skip()) {
  int only = NumberFrom("LEVEL", 0);
  for (int level : {14, 25, 60, 120, 200}) {
    if (!only || level == only) HurryIntoMap(level, 30);
  }
}
