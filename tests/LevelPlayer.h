// The whole game, played by touches. The players here read the world to choose them.
#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/components/CardViews.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/controllers/RootController.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "tests/GameTest.h"

using namespace Common;
using M = PlayFieldMatcher;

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
