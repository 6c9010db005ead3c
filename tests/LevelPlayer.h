// The whole game, played by touches. The players here read the world to choose them.
#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/Map.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Map.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/controllers/RootController.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "map/hub/api/MapMachine.h"
#include "map/scene/api/RootMapState.h"
#include "map/scene/stones/LevelStoneView.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "tests/Prompts.h"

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

  template <class TRootState>
  static Ref<Common::Ecs::RunEcsSystemsController> RunnerOf() {
    auto root = RootController::Instance();
    auto state = root ? FindRunning<TRootState>(*root) : nullptr;
    return state ? FindRunning<Common::Ecs::RunEcsSystemsController>(*state) : nullptr;
  }
  auto LevelRunner() const { return RunnerOf<Features::Playfield::RootPlayFieldState>(); }
  MapContext& MapWorld() const { return *RunnerOf<RootMapState>()->Contexts().Map; }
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
  /// The map is shown, with nothing in front of it.
  bool IsOnMap() const {
    auto root = RootController::Instance();
    auto hub = root ? FindRunning<CoreMapState>(*root) : nullptr;
    return hub && hub->CurrentState() == ControllerState::Running && !Find("SplashScreen");
  }
  void WaitForMap() {
    PlayUntil("the map", [this] { return IsOnMap(); });
    Play(0.5);
  }
  MapEntity* Stone(const CropLevelIndex& level) const {
    for (auto& stone : MapWorld().GetGroup(MapMatcher::LevelView)) {
      if (*stone.crop().CropLevelIndex == level) return &stone;
    }
    return nullptr;
  }
  void TapStone(const CropLevelIndex& level) {
    auto* stone = Stone(level);
    REQUIRE(stone);
    TapAt(stone->levelView().View->Owner(), "Cameras/Map");
  }
  /// On the map it taps the stone of the player's level, and in the level's popup its button.
  void WaitForLevel() {
    PlayUntil("a level", [this] {
      if (IsOnMap()) TapStone(CurrentLevel());
      if (auto* play = Find("_playBtn"); play && play->Get<Engine::Button>()->CanBeUsed()) Engine::Click(*play);
      return IsReady();
    });
    Play(0.5);
  }
  void TapAt(const Engine::Node& node, std::string_view seenBy = "Cameras/Playfield") {
    auto& camera = *Find(seenBy)->Get<Engine::Camera>();
    Input.Tap(Engine::vec2(camera.WorldToScreen(node.WorldPosition())));
    Play(0.3);
  }
  void Draw() { TapAt(*Find("_stackClickArea")); }
  void UseUpStack() {
    for (int draws = 0; !World().isProposeLoose(); ++draws) {
      REQUIRE(draws < 100);
      Draw();
    }
  }

  /// A reflection card that can be made the card that it shows.
  PlayFieldEntity* FindMirror() const {
    for (auto& card : World().GetGroup(M::AllOf(M::ReflectionCard, M::Opened).NoneOf(M::UnplayableCard))) {
      if (card.reflectionCard().CardFace != Features::Playfield::Data::Cards::CardFaceType::NONE) return &card;
    }
    return nullptr;
  }

  enum class Way { TryToWin, OnlyDraw };
  /// Takes the first card that fits, else draws. Returns whether it has won.
  bool PlayLevel(Way way = Way::TryToWin) {
    auto& world = World();
    auto available = world.GetGroup(M::AvailableToPlay);
    // The first levels would take back every draw that misses a move.
    if (way == Way::OnlyDraw) Resolve<IRepository<ITutorialDataPart>>()->Get()->TutorialForcedUndoUsed = true;
    for (int moves = 0; !world.isRequestFinish(); ++moves) {
      REQUIRE(moves < 500);
      bool isStackEmpty = world.isProposeLoose();
      if (IsPrompting(*this)) {
        AnswerPrompt(*this);
      } else if (world.isDisallowPlayerInput() || world.isScrollInProgress()) {
        Play(0.3);
      } else if (auto* mirror = way != Way::OnlyDraw ? FindMirror() : nullptr) {
        TapAt(mirror->cardView().View->RootXY());
      } else if (isStackEmpty && (available.IsEmpty() || way == Way::OnlyDraw)) {
        Press("End level");
      } else if (available.IsEmpty() || (way == Way::OnlyDraw && !world.trayCardEntity()->isWildCard())) {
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
