// What a player sees of the game and can reach with a finger, whichever screen it shows.
#pragma once
#include "base/Random.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/windows/UIWindow.h"
#include "tests/LevelPlayer.h"

/// A number that is set from outside, as in LEVEL=60 ./test game QuickTaps.
inline int NumberFrom(const char* variable, int usual) {
  auto* asked = std::getenv(variable);
  return asked ? std::atoi(asked) : usual;
}

/// Decides what a wild player touches. A test that fails shows it, so that the same can be played again.
inline int WildSeed(int usual = 1) {
  int seed = NumberFrom("WILD_SEED", usual);
  MESSAGE("WILD_SEED=", seed, " before ./test plays this again");
  return seed;
}

/// A button that a finger can reach now.
struct Reachable {
  Engine::Link<Engine::Node> Node;
  Engine::vec2 Pixel;
  std::string Label;
};

inline bool IsOnScreen(Engine::vec2 pixel) { return Engine::Rect{{0, 0}, Engine::Screen::Size()}.Contains(pixel); }

inline std::string PathOf(const Engine::Node& node) {
  return node.Parent() ? PathOf(*node.Parent()) + "/" + node.Name() : "";
}

inline std::vector<Reachable> ReachableButtons(const GameTest& game) {
  constexpr Engine::vec2 kTried[] = {{0.5f, 0.5f}, {0.2f, 0.2f}, {0.8f, 0.8f}, {0.2f, 0.8f}, {0.8f, 0.2f}};
  std::vector<Reachable> found;
  for (auto* button : game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
    auto& node = button->Owner();
    if (!button->CanBeUsed() || !Engine::Canvas::Around(node)) continue;
    for (auto share : kTried) {
      auto pixel = GameTest::PixelOf(node, glm::mix(node.Bounds().Min, node.Bounds().Max, share));
      if (!IsOnScreen(pixel)) continue;
      if (Engine::HandlerOf<Engine::IPointerClick>(Engine::TouchFirst(pixel).Met.Get()) != &node) continue;
      auto texts = node.AllBelow<Engine::Text>(Engine::Search::ActiveOnly);
      found.push_back({node, pixel, texts.empty() ? "" : texts.front()->Get()});
      break;
    }
  }
  return found;
}

inline void AddRunningStates(const ControllerBase& parent, std::vector<std::string>& names) {
  for (auto& child : parent.Children().Controllers()) {
    auto former = names.size();
    AddRunningStates(*child, names);
    if (names.size() == former && dynamic_cast<AnyState*>(child.get())) names.push_back(child->Name());
  }
}
/// The innermost states that run, by their short names.
inline std::vector<std::string> RunningStates() {
  std::vector<std::string> names;
  AddRunningStates(*RootController::Instance(), names);
  return names;
}

/// All that runs, a line each, as a tree. What is still loading is marked.
inline std::string OutlineOf(const ControllerBase& controller, int depth = 0) {
  auto outline = std::string(size_t(depth), ' ') + controller.Name();
  outline += controller.CurrentState() == ControllerState::None ? " ...\n" : "\n";
  for (auto& child : controller.Children().Controllers()) outline += OutlineOf(*child, depth + 1);
  return outline;
}

/// Tells screens apart: the states, the open windows, and the first words of a lesson.
inline std::string NameOfScreen(const GameTest& game) {
  if (!RootController::Instance() || game.Shows("SplashScreen")) return "SplashScreen";
  auto parts = RunningStates();
  for (auto* window : game.Screen.Scene.Root().AllBelow<UIWindow>(Engine::Search::ActiveOnly)) {
    if (window->IsVisible() && !window->Owner().Name().starts_with('_')) parts.push_back(window->Owner().Name());
  }
  if (auto* lesson = ShownByLesson<Common::Tutorial::TutorialTextView>(game)) {
    if (auto* text = lesson->Owner().GetBelow<Engine::Text>()) parts.push_back(text->Get().substr(0, 40));
  }
  std::string name;
  for (auto& part : parts) {
    if (!name.empty()) name += '-';
    std::ranges::copy_if(part, std::back_inserter(name), [](unsigned char letter) { return std::isalnum(letter); });
  }
  return name;
}

/// With STORY_LOG=1, stories print what they touch.
inline void Tell(const GameTest& game, const std::string& deed) {
  if (std::getenv("STORY_LOG")) std::printf("%s: %s\n", NameOfScreen(game).c_str(), deed.c_str());
}

/// The answer that ends the game, where a back key has met the map as it came.
inline bool LeavesGame(const GameTest& game, const Reachable& button) {
  return button.Label == "Yes" && game.Reads("Leave the game?");
}

/// One step back to the map: a lesson's target, or in turn the back key, which not every window answers, and a button,
/// at best one that leads out.
inline void StepOut(GameTest& game, int tries) {
  if (auto* lesson = ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(game)) {
    return game.Input.Tap(lesson->Owner().WorldPosition());
  }
  auto buttons = tries % 2 ? ReachableButtons(game) : std::vector<Reachable>();
  std::erase_if(buttons, [&](auto& button) { return LeavesGame(game, button); });
  if (buttons.empty()) return game.Input.KeyDown(Engine::Key::Back);
  auto wayOut = std::ranges::find_if(buttons, [](auto& button) {
    return button.Node->Name().contains("close") || button.Node->Name().contains("exit");
  });
  game.Input.Tap((wayOut == buttons.end() ? buttons[size_t(tries / 2) % buttons.size()] : *wayOut).Pixel);
}

/// The map is shown, without a notice in front of it.
inline bool IsIdle(const LevelPlayer& game) { return game.IsOnMap() && !game.Shows("GenericPopup"); }

/// Leads to the idle map, whatever is shown.
inline void ComeBack(LevelPlayer& game) {
  for (int tries = 0; tries < 200; ++tries) {
    game.Play(0.5);
    if (IsIdle(game)) game.Play(0.5);
    if (IsIdle(game)) return;
    StepOut(game, tries);
  }
  FAIL("The player is locked in: ", NameOfScreen(game));
}

/// One touch of a player who doesn’t look: a button, a place on the screen, the back key, at times a level.
inline void TouchSomething(LevelPlayer& game, Random& random) {
  auto size = Engine::Screen::Size();
  switch (random.Next(0, 40)) {
    case 0: return game.Input.KeyDown(Engine::Key::Back);
    case 1: {  // also those that something covers
      auto buttons = game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly);
      if (buttons.empty()) return;
      auto& button = buttons[size_t(random.Next(0, int(buttons.size())))]->Owner();
      Tell(game, "clicks " + PathOf(button));
      return Engine::Click(button);
    }
    case 2: {  // chance alone seldom leads from the map into a level
      auto* stone = game.IsOnMap() ? game.Stone(game.CurrentLevel()) : nullptr;
      if (!stone) return;
      stone->levelView().View->OnClick();
      game.Play(2);
      if (auto* play = game.Find("_playBtn")) Engine::Click(*play);
      return;
    }
    case 3 ... 8: {
      auto buttons = ReachableButtons(game);
      if (buttons.empty()) return;
      auto& button = buttons[size_t(random.Next(0, int(buttons.size())))];
      Tell(game, "touches " + PathOf(*button.Node) + " " + button.Label);
      return game.Input.Tap(button.Pixel);
    }
    default: game.Input.Tap({random.Next(0, int(size.x)), random.Next(0, int(size.y))});
  }
}
