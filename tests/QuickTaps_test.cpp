#include "presentation/flows/CommonRequests.h"
#include "tests/Sight.h"
#include "tests/SlowAssets.h"

// Players are faster than windows: what they do next often meets one that still loads. All of it takes long, so it
// runs only with --no-skip; TEST_RUN=1 to 4 plays a fourth. STORY_LOG=1 prints each step.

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
    ComeBack();
    SlowAssets::Install(*Runner->Game());
  }

  /// To the idle map, by the back key or any button that a window offers.
  void ComeBack() {
    for (int tries = 0; tries < 120; ++tries) {
      Play(0.5);
      if (IsOnMap()) Play(0.5);
      if (IsOnMap()) return;
      if (auto* lesson = ShownByLesson<Tutorial::TutorialCloneButtonView>(*this)) {
        Input.Tap(lesson->Owner().WorldPosition());
        continue;
      }
      auto buttons = tries % 4 == 3 ? ReachableButtons(*this) : std::vector<Reachable>();
      if (buttons.empty()) {
        Input.KeyDown(Engine::Key::Back);
      } else {
        Input.Tap(buttons[size_t(tries / 4) % buttons.size()].Pixel);
      }
    }
    FAIL("The player is locked in: ", NameOfScreen(*this));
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
    if (!Follow(Trail(trail.begin(), trail.end() - 1)) || !TouchButton(trail.back())) return ComeBack();
    for (int frame = 0; frame <= frames; ++frame) Play(FrameSeconds);
    if (next == Next::BackKey) Input.KeyDown(Engine::Key::Back);
    if (next == Next::SecondTap) TouchButton(trail.back());
    auto map = next == Next::EndOfScreen ? FindRunning<RootMapState>(*RootController::Instance()) : nullptr;
    if (map) map->DispatchEvent(MainGameSessionRestartEvent());
    Play(1);
    ComeBack();
  }
};

/// To all buttons of the map, and of the windows and screens that they open.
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
    game.ComeBack();
  }
  return trails;
}

}  // namespace

TEST_CASE("a window that still loads bears the back key, a second tap and the end of its screen" * doctest::skip()) {
  const char* run = std::getenv("TEST_RUN");
  QuickPlayer game;
  auto trails = AllTrails(game);
  CHECK(trails.size() > 30);
  for (size_t number = run ? size_t(std::atoi(run) - 1) : 0; number < trails.size(); number += run ? 4 : 1) {
    auto& trail = trails[number];
    for (auto next : {Next::BackKey, Next::SecondTap, Next::EndOfScreen}) {
      for (int frames = 0; frames < 4; ++frames) {
        INFO(trail.front(), " ", trail.back(), ", then ", int(next), " after ", frames);
        Tell(game, trail.back() + ", then " + std::to_string(int(next)) + " after " + std::to_string(frames));
        game.Hurry(trail, next, frames);
        REQUIRE(!Engine::Lifecycle::Current().IsQuitting());
      }
    }
  }
}
