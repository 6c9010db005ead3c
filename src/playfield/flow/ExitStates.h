/*
 * Gives a level its ways out, with implementations of IPlayfieldExitStates for the map, the glade
 * and the league. The one to use arrives in the request of the level, so the states that end a
 * level can leave without knowing where they go. A call only builds the entry, from the root
 * state's factory and a payload; the root state is entered later, when that entry is run.
 */
#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "events/leagues/api/RootMasterLeagueState.h"
#include "farm/glade/api/RootGladeState.h"
#include "map/scene/api/RootMapState.h"
#include "playfield/requests/IPlayfieldExitStates.h"

namespace Features::Playfield {

/// Serves levels that the map started. It enters the map again, which goes on from there.
class MainMapPlayfieldExitStates : public Object, public IPlayfieldExitStates {
 public:
  MainMapPlayfieldExitStates(Factory<Common::RootMapState> map, Ref<Common::IRepository<Common::ICropDataPart>> crops,
                             Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player)
      : _map(std::move(map)), _crops(std::move(crops)), _player(std::move(player)) {}

  StackEntry ExitToPreviousRootState() override;
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index, int oldStarsCount) override;
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index) override;
  // Here newStarsCount is ignored; the map is told the old count alone.
  StackEntry ExitToPlayNextLevel(const Common::CropArrayIndex& index, int oldStarsCount, int newStarsCount) override;

 private:
  StackEntry ExitToMap(const Common::RootMapStatePayload& payload);
  /// The same level where the next one isn't open.
  Common::CropLevelIndex Next(const Common::CropLevelIndex& level);

  Factory<Common::RootMapState> _map;
  // Tells whether the next level is enabled.
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
  // Tells which level comes next.
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
};

// Serves levels that the glade started. It picks no next level itself, but gives the glade the
// index of the level and the outcome.
class GoldenGladePlayfieldExitStates : public Object, public IPlayfieldExitStates {
 public:
  explicit GoldenGladePlayfieldExitStates(Factory<Common::RootGladeState> glade) : _glade(std::move(glade)) {}
  StackEntry ExitToPreviousRootState() override;
  // The star count only selects the overload; its value isn't used.
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index, int oldStarsCount) override;
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index) override;
  StackEntry ExitToPlayNextLevel(const Common::CropArrayIndex& index, int oldStarsCount, int newStarsCount) override;

 private:
  StackEntry ExitToGlade(const Common::RootGladeStatePayload& payload);
  Factory<Common::RootGladeState> _glade;
};

/// League levels can't be played again.
class MasterLeaguePlayfieldExitStates : public Object, public IPlayfieldExitStates {
 public:
  explicit MasterLeaguePlayfieldExitStates(Factory<Common::RootMasterLeagueState> league)
      : _league(std::move(league)) {}
  StackEntry ExitToPreviousRootState() override;
  // Throws InvalidOperation, as does the other retry, so a caller must not offer a retry after a
  // league level.
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index, int oldStarsCount) override;
  StackEntry ExitToRetryPlayLevel(const Common::CropArrayIndex& index) override;
  // The new star count is the one argument that reaches the league.
  StackEntry ExitToPlayNextLevel(const Common::CropArrayIndex& index, int oldStarsCount, int newStarsCount) override;

 private:
  Factory<Common::RootMasterLeagueState> _league;
};

}  // namespace Features::Playfield
