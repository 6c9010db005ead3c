#pragma once
#include "common/player/repositories/PlayerChange.h"
#include "common/random/RandomWithSeedWithSeedFactory.h"
#include "events/leagues/service/MasterLeaguesService.h"

namespace Features::MasterLeagues {

/// The 32-bit hash of a run's id, which seeds the choice of its levels for all players alike.
std::int32_t GetSeedOfRun(std::string_view runId);

/// Chooses the level of each league round: one of the main map's, the same for all players of a run, until it is won.
class MasterLeagueLevelProvider : public Object {
 public:
  using LevelNumber = Common::MainMapLevelNumber;
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<MasterLeaguesService> Leagues;
    Ref<Common::PlayerChange> Player;
    Ref<Common::IRandomWithSeedFactory> Seeded;
    Ref<IRandom> Random;
  };
  explicit MasterLeagueLevelProvider(Needs needs);

  /// The level of this round, among those that the player has completed.
  LevelNumber GetLevelOfRound();
  /// The same among the indices from 0 below the bound.
  LevelNumber GetRandomLeagueLevel(std::int32_t maxLevelIndex);
  /// For a level whose map isn't on the device: one of the first map or of the completed part of this one.
  LevelNumber GetRandomLevelFromLoadedMaps(Common::MapIndex lastMap);

  // ---- how the level went
  void ReportLeagueLevelWon(int numStars);
  /// The round stays.
  void ReportLeagueLevelLose();
  /// A league level was won, and the wheel's meter has not shown it yet.
  bool HasLevelWon() const { return _hasLevelWon; }
  void ResetHasLevelWon() { _hasLevelWon = false; }
  /// The next choice begins a run anew.
  void ResetPlayedLevels();

 private:
  using Draw = std::function<std::int32_t()>;
  /// False when it found no level that differs from the one before.
  bool TrySelectRandomLevelWithSeed(const MasterLeaguesData& data, Ref<IRandom>& source, const Draw& draw);

  Needs _use;
  Subscription _playerChanged;
  Ref<IRandom> _seeded, _restricted;  // of the run; none before the first choice
  std::string _runId;                 // whose levels are drawn
  std::int32_t _previousLevelIndex = -1;
  int _seedCount = 0;  // the rounds whose levels are drawn
  bool _hasLevelWon = false;
};

}  // namespace Features::MasterLeagues
