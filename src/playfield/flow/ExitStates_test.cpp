/*
 * Checks which payload the map receives for the ways out of a level it started. WonLevel binds a
 * map that stores its payload and resolves the real exit states over it, and Enter creates and
 * initializes the state of an entry. The steps share one game, so the next level stays open once
 * Open has been called.
 */
#include "playfield/flow/ExitStates.h"

#include <doctest/doctest.h>

#include "base/Errors.h"
#include "common/player/PlayerFixture.h"
#include "common/player/queries/CropQueries.h"
#include "framework/controllers/TestTree.h"

using namespace Common;
using namespace Features::Playfield;

namespace {
/// Remembers with what it was entered.
struct Map : RootMapState {
  // Static, since the entry's factory makes the Map out of the test's reach; each entering
  // overwrites it.
  static inline Ref<RootMapStatePayload> Entered;
  Task<> OnInitialize(Ref<RootMapStatePayload> payload, CancellationToken) override {
    Entered = payload;
    return {};
  }
};

struct WonLevel : PlayerFixture {
  WonLevel() {
    Start();
    Services->Bind<Map>().As<RootMapState>();
    Services->Bind<MainMapPlayfieldExitStates>().Single();
    ExitStates = Services->Resolve<MainMapPlayfieldExitStates>();
  }
  RootMapStatePayload Enter(const StackEntry& entry) {
    CHECK(entry->IsFinalState);
    TestTree tree;
    auto map = tree.Children().Create(entry->Props.FactoryFunc, "map");
    // Initializing is enough, as that is where the payload arrives.
    RunToEnd(entry->Props.Initialize(*map, {}));
    return *Map::Entered;
  }
  void Open(const CropLevelIndex& level) {
    Update(*Services->Resolve<IRepository<ICropDataPart>>(), [&](auto& crops) {
      // Makes room for the level first, as the lookup below is used without a check for null.
      ExpandCropsPlayed(crops, level);
      GetPlayerLevelProperty(crops, level)->IsEnabled = true;
    });
  }
  Ref<IPlayfieldExitStates> ExitStates;
};
}  // namespace

TEST_CASE("after a level the map goes on where the player chose to") {
  WonLevel game;
  CropLevelIndex level(0, 0), next(0, 1);
  auto stay = game.Enter(game.ExitStates->ExitToPlayNextLevel(level, 1, 3));
  CHECK(stay.CropLevelIndex == level);  // the next one isn't open
  game.Open(next);
  auto goOn = game.Enter(game.ExitStates->ExitToPlayNextLevel(level, 1, 3));
  CHECK(goOn.GoToMapType == GoToMapFlowType::Next);
  CHECK(goOn.CropLevelIndex == next);
  CHECK(goOn.OldCropLevelIndex == level);
  // The old count; the new one, 3, isn't passed on.
  CHECK(goOn.OldStarsCount == 1);
  auto retry = game.Enter(game.ExitStates->ExitToRetryPlayLevel(level));
  CHECK(retry.GoToMapType == GoToMapFlowType::Retry);
  CHECK(retry.OldStarsCount == -1);
  auto quit = game.Enter(game.ExitStates->ExitToPreviousRootState());
  CHECK(quit.GoToMapType == GoToMapFlowType::ExitFromPlayfield);
  CHECK(!quit.ShouldBeSavedCurrentLevelIndexInPlayerData);
}
