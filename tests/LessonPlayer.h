/*
 * Plays single levels of the first map for the lesson tests, by taps on the real playfield. Start
 * prepares the player's progress, builds the deal and opens the playfield state; only then do
 * World and the methods that tap cards have something to work on. Follow drives a started level to
 * its end, taking its cue from the playfield's flags on each turn, and hands each prompt to the
 * caller before answering it. The exits lead to an empty state, so no map is needed when a level
 * is over. kScreens and WritePicture serve to draw the same lesson in several screen sizes.
 */
#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/components/CardViews.h"
#include "framework/systems/RunEcsSystemsController.h"
#include "map/data/MapLevelData.h"
#include "map/data/MapLevelDataExtension.h"
#include "map/data/TutorialLevelData.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/flow/RootPlayFieldState.h"
#include "playfield/views/cards/CardView.h"
#include "tests/Prompts.h"
#include "tests/StateTest.h"

/// Plays one level of the first map with its lessons, by touches and without the map around it.
class LessonPlayer : public StateTest {
 public:
  using Deal = Features::Playfield::Data::LevelPropertyBase;
  using Lesson = Features::Map::Data::TutorialType;
  using M = PlayFieldMatcher;

  explicit LessonPlayer(Engine::vec2 screen = {1280, 720}) { Screen.Resize(screen); }

  /// Starts the level as for a player who has just come to it, and waits until its intro is over. A lesson has its own
  /// deal.
  void Start(int level, std::optional<Lesson> lesson = {}, const std::function<void(Deal&)>& change = {}) {
    auto player = Resolve<Common::IRepository<Common::IUnmappedPlayerDataPart>>()->Get();
    auto crops = Resolve<Common::IRepository<Common::ICropDataPart>>()->Get();
    // Levels before the wanted one count as won once, and that one as enabled but not won: for
    // level 3, NumWon is 1, 1 and 0. After the loop LevelIndex is that of the wanted level.
    for (int number = 1; number <= level; ++number) {
      player->LevelIndex = GetCropLevelIndex(Common::MainMapLevelNumber(number));
      ExpandCropsPlayed(*crops, player->LevelIndex);
      GetPlayerLevelProperty(*crops, player->LevelIndex)->IsEnabled = true;
      GetPlayerLevelProperty(*crops, player->LevelIndex)->NumWon = number < level;
    }
    auto deal = std::make_shared<Deal>();
    // A copy of its own, so that the steps below and the caller's change don't alter the stored
    // deal.
    deal->CopyFrom(StoredDeal(player->LevelIndex, lesson));
    Features::Map::Data::TryRestoreBoneRewardsProperty(*deal, GetPlayerLevelProperty(*crops, player->LevelIndex).get(),
                                                       0);
    Features::Playfield::Data::Extensions::SetupUnusedLevelFeatures(*deal, *player, *crops);
    // Comes after the restored and unused features are settled, so the test has the last word on
    // the deal.
    if (change) change(*deal);
    auto firstLevels = std::make_shared<Features::Map::Data::TutorialLevelData>(
        *Load<Features::Map::Data::TutorialLevelData>("TutorialConfig"));
    Features::Playfield::RequestPlayfieldStatePayload request{
        .LevelProperty = deal,
        .LevelCostByMode = {.LevelStartCost = 6000, .LevelWonReward = 6000, .WildCost = 3000, .UndoCost = 500},
        .PlayfieldExitStates = std::make_shared<Exits>(),
        .LevelIndex = std::make_shared<Common::CropLevelIndex>(player->LevelIndex)};
    request.TutorialLevelData = firstLevels;
    Open<Features::Playfield::RootPlayFieldState>(request, 0);
    // The cards are still being laid out while this queue is filled, and taps would come too
    // early.
    PlayUntil([this] { return !World().hasUnfoldStatesQueue(); });
    Play(0.6);
  }

  // Looked up on each call, so it follows the running controller. Without an open playfield there
  // is nothing to dereference.
  PlayFieldContext& World() const {
    return *InternalControllerTools::TryGetController<Common::Ecs::RunEcsSystemsController>()->Contexts().PlayField;
  }
  Common::ITutorialDataPart& Flags() const { return *Resolve<Common::IRepository<Common::ITutorialDataPart>>()->Get(); }
  Common::IWalletDataPart& Wallet() const { return *Resolve<Common::IRepository<Common::IWalletDataPart>>()->Get(); }
  template <class F>
  void PlayUntil(F condition) {
    // The condition is asked before any time passes. 300 steps of 0.1 allow 30 in all, and then
    // the test fails instead of hanging.
    for (int steps = 0; !condition(); ++steps, Play(0.1)) REQUIRE(steps < 300);
  }

  void TapPixel(Engine::vec2 pixel) {
    Input.Tap(pixel);
    // Lets the card's move end, so that the next look at the playfield sees its outcome.
    Play(0.7);
  }
  void TapOnBoard(Engine::vec3 world) {
    TapPixel(Find("Cameras/Playfield")->Get<Engine::Camera>()->WorldToScreen(world));
  }
  void Draw() { TapOnBoard(Find("_stackClickArea")->WorldPosition()); }
  /// False when none fits.
  bool PlayFittingCard() {
    auto* card = World().GetGroup(M::AvailableToPlay).First();
    if (card) TapOnBoard(card->cardView().View->Owner().WorldPosition());
    // Only says whether there was a card; the entity itself isn't read after the tap, which may
    // have changed it.
    return card;
  }

 private:
  // Every way out, whether back, retry or next level, ends in the same state that does nothing.
  struct Exits : Features::Playfield::IPlayfieldExitStates {
    struct Outside : State<> {
      Task<> OnInitialize(CancellationToken) override { return {}; }
    };
    StackEntry ExitToPreviousRootState() override {
      return StateMachineTools::Exit([] { return std::make_shared<Outside>(); }).WithoutPayload();
    }
    StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex&, int) override { return ExitToPreviousRootState(); }
    StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex&) override { return ExitToPreviousRootState(); }
    StackEntry ExitToPlayNextLevel(const Common::CropArrayIndex&, int, int) override {
      return ExitToPreviousRootState();
    }
  };

  template <class T>
  Ref<const T> Load(std::string key) {
    auto assets = Resolve<Common::IAssetProvider>();
    auto loaded = RunToEnd(assets->LoadAsync<T>(std::move(key)));
    // The provider is disposed here while callers go on using the returned object through its Ref.
    assets->Dispose();
    return loaded;
  }
  Deal StoredDeal(Common::CropLevelIndex index, std::optional<Lesson> lesson) {
    using namespace Features::Map::Data;
    // The lesson's enum value is the index into the list. Without a lesson the level comes from
    // the first map's configuration, so other maps' levels can't be started. at() throws for an
    // index outside the lists.
    if (lesson) return *Load<TutorialLevelData>("TutorialConfig")->Tutorials.at(size_t(*lesson));
    auto map = Load<MapConfigScriptableObject>("MapConfig_1");
    return map->MapLevelData.CropFields.at(size_t(index.CropIndex)).Levels.at(size_t(index.Index)).Original;
  }
};

/// Answers every prompt, plays what fits and else draws, until the level is over or out of cards. Gives the prompts.
inline int Follow(LessonPlayer& game, const std::function<void(int)>& onPrompt = {}) {
  int prompts = 0;
  for (int moves = 0; !game.World().isRequestFinish(); ++moves) {
    // Counts turns of the loop, including those that only wait or answer a prompt, not just cards
    // played.
    REQUIRE(moves < 100);
    if (IsPrompting(game)) {
      // A prompt can be up before its text. If it goes away by itself, the wait ends as well.
      game.PlayUntil([&] { return ShownByLesson<Common::Tutorial::TutorialTextView>(game) || !IsPrompting(game); });
      game.Play(1);
      // Gets the prompt's number, from 0, while it is still on the screen, so a picture can be
      // taken.
      if (onPrompt) onPrompt(prompts);
      ++prompts;
      AnswerPrompt(game);
    } else if (game.World().isDisallowPlayerInput() || game.World().isScrollInProgress()) {
      game.Play(0.3);
    } else if (!game.PlayFittingCard()) {
      if (game.World().isProposeLoose()) break;
      game.Play(4);  // long enough for the lesson of the stack
      // Asked again after the pause: a lesson may have begun or a card may have become playable,
      // and then drawing would be wrong.
      if (!IsPrompting(game) && game.World().GetGroup(PlayFieldMatcher::AvailableToPlay).IsEmpty()) game.Draw();
    }
  }
  return prompts;
}

// Three shapes, from a long phone to a 4:3 tablet (2048 by 1536), each with the name that goes
// into the picture's name.
inline const std::pair<const char*, Engine::vec2> kScreens[] = {
    {"phone", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}};

inline void WritePicture(LessonPlayer& game, const std::string& name, const char* screen) {
  // The name "stack" on the "phone" screen gives "lesson_stack_phone".
  game.Screen.Write("lesson_" + name + "_" + screen);
}
