// The whole game, played by touches. The players here read the world to choose them.
#include "base/Errors.h"
#include "base/LogCapture.h"
#include "base/Random.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/components/CardViews.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/controllers/RootController.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "tests/GameTest.h"

using namespace Common;
using M = PlayFieldMatcher;

namespace {
template <class T>
Ref<T> FindRunning(const ControllerBase& parent) {
  for (auto& child : parent.Children().Controllers()) {
    if (auto found = std::dynamic_pointer_cast<T>(child)) return found;
    if (auto found = FindRunning<T>(*child)) return found;
  }
  return nullptr;
}

/// Touches what it chooses where a player would.
struct LevelPlayer : GameTest {
  using GameTest::GameTest;

  Ref<Common::Ecs::RunEcsSystemsController> LevelRunner() const {
    auto root = RootController::Instance();
    return root ? FindRunning<Common::Ecs::RunEcsSystemsController>(*root) : nullptr;
  }
  PlayFieldContext& World() const { return *LevelRunner()->Contexts().PlayField; }
  bool IsReady() const {
    if (!LevelRunner()) return false;
    auto& world = World();
    return world.trayCardEntity() && !world.hasUnfoldStatesQueue() && !world.isRequestFinish();
  }

  template <class F>
  void PlayUntil(const char* what, F condition, double longest = 30) {
    for (double time = 0; !condition(); time += 0.1) {
      REQUIRE_MESSAGE(time < longest, "Nothing came: ", std::string(what));
      Play(0.1);
    }
  }
  void WaitForLevel() {
    PlayUntil("a level", [this] { return IsReady(); });
    Play(0.5);
  }
  void TapAt(const Engine::Node& node) {
    auto& camera = *Find("Cameras/Playfield")->Get<Engine::Camera>();
    Input.Tap(Engine::vec2(camera.WorldToScreen(node.WorldPosition())));
    Play(0.3);
  }
  void Draw() { TapAt(*Find("_stackClickArea")); }

  enum class Way { TryToWin, OnlyDraw };
  /// Takes the first card that fits, else draws. Returns whether it has won.
  bool PlayLevel(Way way = Way::TryToWin) {
    auto& world = World();
    auto available = world.GetGroup(M::AvailableToPlay);
    for (int moves = 0; !world.isRequestFinish(); ++moves) {
      REQUIRE(moves < 300);
      bool isStackEmpty = world.isProposeLoose();
      if (isStackEmpty && (available.IsEmpty() || way == Way::OnlyDraw)) {
        Press("End level");
      } else if (available.IsEmpty() || way == Way::OnlyDraw) {
        Draw();
      } else {
        TapAt(available.First()->cardView().View->RootXY());
      }
    }
    return world.isPlayfieldCleared();
  }

  Engine::Button* FindButton(std::string_view label) const {
    for (auto* button : Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
      auto* text = button->Owner().GetBelow<Engine::Text>();
      if (text && text->Get() == label && button->CanBeUsed()) return button;
    }
    return nullptr;
  }
  void Press(std::string_view label) {
    PlayUntil("a button", [&] { return FindButton(label); });
    Play(1);
    auto* button = FindButton(label);
    REQUIRE_MESSAGE(button, "The button has gone: ", std::string(label));
    Engine::Click(button->Owner());
    Play(0.1);
  }

  CropLevelIndex CurrentLevel() const { return Resolve<IRepository<IUnmappedPlayerDataPart>>()->Get()->LevelIndex; }
  Ref<PlayerLevelProperty> Level(const CropLevelIndex& index) const {
    return TryGetPlayerLevelProperty(*Resolve<IRepository<ICropDataPart>>()->Get(), index);
  }
};
}  // namespace

TEST_CASE("levels are played by touches, won and lost, and a restart goes on where the player stopped") {
  TestFolder folder;
  CropLevelIndex reached;
  int won = 0;
  {
    LevelPlayer game(folder.Path);
    for (int played = 0; won == 0 || played < 2; ++played) {
      REQUIRE(played < 12);
      game.WaitForLevel();
      auto level = game.CurrentLevel();
      if (game.PlayLevel()) {
        ++won;
        game.Press("Next");
        CHECK(level < game.CurrentLevel());
        CHECK(game.Level(level)->NumWon == 1);
        CHECK(game.Level(level)->NumStars >= 1);
      } else {
        game.Press("Retry");
        CHECK(level == game.CurrentLevel());
      }
    }
    game.WaitForLevel();
    reached = game.CurrentLevel();
    game.Input.KeyDown(Engine::Key::Back);
    game.Press("Leave");
    game.Press("Play");
    game.WaitForLevel();
    CHECK(game.CurrentLevel() == reached);
    CHECK(!game.PlayLevel(LevelPlayer::Way::OnlyDraw));
    game.Press("To the map");
    CHECK(game.Level(reached)->NumWon == 0);
  }
  LevelPlayer game(folder.Path);
  game.WaitForLevel();
  CHECK(game.CurrentLevel() == reached);
  CHECK(reached.Index >= won);
  CHECK(game.Level({0, 0})->NumWon == 1);
}

TEST_CASE("ten minutes of wild tapping harm nothing") {
  constexpr double kFrame = 1 / 15., kLength = 600;  // coarse frames: it is about what happens, not how it looks
  const char* seeds = std::getenv("SEEDS");          // 20 take eight minutes
  for (int seed = 1; seed <= (seeds ? std::atoi(seeds) : 2); ++seed) {
    CAPTURE(seed);
    Random random(seed);
    LevelPlayer game;
    auto size = Engine::Screen::Size();
    int levels = 0;
    Ref<ControllerBase> last;
    for (double time = 0; time < kLength; time += kFrame) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(kFrame);
      if (auto level = game.LevelRunner(); level && level != last) last = level, ++levels;
      if (random.Next(0, 4)) continue;
      auto buttons = game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly);
      switch (random.Next(0, 40)) {
        case 0: game.Input.KeyDown(Engine::Key::Back); break;
        case 1:
          if (!buttons.empty()) Engine::Click(buttons[size_t(random.Next(0, int(buttons.size())))]->Owner());
          break;
        default: game.Input.Tap({random.Next(0, int(size.x)), random.Next(0, int(size.y))});
      }
    }
    CHECK(levels > 1);
  }
}

TEST_CASE("a level that can't start is explained, and the game goes on") {
  struct Broken : Object, Features::Playfield::ILevelListener {
    bool IsOver = false;
    void OnLevelStarting(const Features::Playfield::RequestPlayfieldStatePayload&) override {
      if (!std::exchange(IsOver, true)) throw InvalidOperation("broken");
    }
  };
  LevelPlayer game;
  game.PlayUntil("the game", [] { return RootController::Instance() != nullptr; });
  {
    LogCapture log;
    game.Runner->Game()->Bind(std::make_shared<Broken>()).As<Features::Playfield::ILevelListener>();
    game.Press("OK");
    CHECK(log.Lines(LogLevel::Error).size() == 1);
  }
  game.Press("Play");
  game.WaitForLevel();
}

TEST_CASE("a level that ends while its menu opens ends when the menu is closed") {
  LevelPlayer game;
  game.WaitForLevel();
  game.Find("PlayfieldCanvas")->Get<Features::Playfield::Views::PlayfieldCanvas>()->OnOpenMenu();
  game.World().isPlayfieldCleared(true);
  game.World().isRequestFinish(true);
  game.Play(2);
  CHECK(!game.FindButton("Next"));
  game.Input.KeyDown(Engine::Key::Back);
  game.Press("Next");
}
