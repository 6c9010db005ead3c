#pragma once
#include "common/player/records/TutorialRecords.h"
#include "common/player/world/MapIndex.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/canvas/MapArrowViews.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "presentation/flows/CommonRequests.h"
#include "tests/LevelPlayer.h"
#include "tests/Progress.h"

using Features::Map::Views::MapCanvas;

/// The whole game, standing on its map.
struct MapPlayer : LevelPlayer {
  explicit MapPlayer(const std::filesystem::path& folder = {}, const LocalServices::Options& options = {})
      : LevelPlayer(folder, options) {
    WaitForMap();
  }

  int ShownMap() const { return int(Resolve<IRepository<IUnmappedPlayerDataPart>>()->Get()->MapIndex); }
  auto& Scroll() const { return *Resolve<MapCanvas>()->ScrollView; }
  void Enter(int map) {
    auto payload = std::make_shared<RootMapStatePayload>(RootMapStatePayload::ToPlayerMarkerMap(map));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(
            ChangeStateEvent(StateMachineTools::Exit(Factory<RootMapState>(Runner->Game())).WithPayload(payload)));
    PlayUntil("the map's end", [this] { return !IsOnMap(); });
    WaitForMap();
  }
  /// The level-start popup then doesn't stop to explain a price mode.
  void KnowAllModes() {
    auto& shown = *Resolve<IRepository<PlayerData>>()->Get()->TutorialFlags;
    shown.TutorialMode2InfoComplete = shown.TutorialMode3InfoComplete = true;
  }
  void StandAtCrop(int crop) {
    FinishCropsBefore(*this, crop, true);
    Enter(GetMapIndexByCropIndex(crop));
  }
};
