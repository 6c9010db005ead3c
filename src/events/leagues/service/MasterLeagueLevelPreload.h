#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "events/leagues/service/MasterLeagueLevelProvider.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/data/MapLevelData.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/scene/loading/MapConfigControllers.h"

// What a league level needs: the levels of its map, which may have to be downloaded, and the shared configurations.

namespace Features::MasterLeagues {

/// Whether the levels of a map, counted from 0, are on the device.
class MasterLeaguePreloadMapConfigsController : public Object {
 public:
  explicit MasterLeaguePreloadMapConfigsController(Ref<Common::IShadowPreloadAssetsController> preloader)
      : _preloader(std::move(preloader)) {}
  /// They are missing, and aren't on their way.
  Task<bool> ShouldPreloadMapConfig(int mapIndex, CancellationToken token) const;
  Task<bool> IsConfigLoaded(int mapIndex, CancellationToken token) const;
  void PreloadMapConfig(int mapIndex, CancellationToken token) const;

 private:
  Ref<Common::IShadowPreloadAssetsController> _preloader;
};

/// Downloads the levels of the map that the next league level lies on.
class MasterLeagueLevelConfigsPreloadController : public Controller<> {
 public:
  MasterLeagueLevelConfigsPreloadController(Ref<MasterLeaguesService> leagues, Ref<MasterLeagueLevelProvider> levels,
                                            Ref<MasterLeaguePreloadMapConfigsController> maps)
      : _leagues(std::move(leagues)), _levels(std::move(levels)), _maps(std::move(maps)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> TryPreload(CancellationToken token);

  Ref<MasterLeaguesService> _leagues;
  Ref<MasterLeagueLevelProvider> _levels;
  Ref<MasterLeaguePreloadMapConfigsController> _maps;
};

/// Loads the lessons and the costs of the last map, and shares them as long as it lives.
class MasterLeagueConfigsPreloadController : public Controller<> {
 public:
  template <class T>
  using Holder = Ref<ObjectHolderAcrossControllersChildren<T>>;
  struct Needs {
    Factory<Map::GetTutorialLevelConfigController> TutorialLoader;
    Factory<Map::GetWinStreakTutorialLevelConfigController> WinStreakTutorialLoader;
    Factory<Map::Data::LevelCost::GetProgressLevelCostDataController> CostLoader;
    Holder<Map::Data::TutorialLevelData> Tutorials;
    Holder<Map::Data::TutorialWinStreakLevelData> WinStreakTutorials;
    Holder<Map::Data::LevelCost::ProgressLevelCostData> Costs;
    Holder<Map::Data::MapLevelData> Levels;
  };
  explicit MasterLeagueConfigsPreloadController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Needs _use;
};

}  // namespace Features::MasterLeagues
