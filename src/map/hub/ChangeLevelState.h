/*
 * Declares the state that starts a level by number, with all it needs handed over in one bundle.
 */
#pragma once
#include "map/data/MapLevelDataExtension.h"
#include "map/hub/MapChainBuilder.h"
#include "map/level-start/api/LevelCostLoaders.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/flow/ExitStates.h"
#include "playfield/flow/RootPlayFieldState.h"

namespace Features::Map {
class GetMapLevelConfigController;
}

namespace Features::Hub {

/// Starts any level of the main map by its number: without a popup, a price or power-ups.
class ChangeLevelState : public State<Common::RequestChangeLevelStateEvent> {
 public:
  // The repositories are read when a request is handled, not when the state is built, so the level
  // starts from the player's standing at that moment. LevelEnded is written as well as read.
  struct Needs {
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<TutorialRepository> Tutorials;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Map::Data::MapLevelsNeeds ShownMap;
    Ref<Playfield::Data::LevelEndedData> LevelEnded;
    Ref<Playfield::MainMapPlayfieldExitStates> ExitStates;
    Factory<Map::GetMapLevelConfigController> Deals;
    Factory<Map::Data::LevelCost::GetProgressLevelCostDataController> Costs;
    Factory<Playfield::RootPlayFieldState> Level;
  };
  explicit ChangeLevelState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Common::RequestChangeLevelStateEvent request, CancellationToken token) override;

 private:
  // Null if the map's config can't be had or yields no deal for the level. The map is an index,
  // one below the number its config is loaded by: index 4 loads 5.
  Task<Ref<Map::Data::Deal>> GetLevelProperty(int map, Common::CropLevelIndex level, CancellationToken token);
  Needs _use;
};

}  // namespace Features::Hub
