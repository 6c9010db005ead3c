#pragma once
#include "base/Fields.h"
#include "base/Guid.h"
#include "common/data/GameModes.h"

// How a level is started.

namespace Features::Playfield::Data {

using Common::GameLevelType;

struct StartLevelConfig {
  GameLevelType LevelType = GameLevelType::MainMap;
  int CreditsMultiplierFactor = 1;
  // The power-ups taken for this play: wild drop, windmill, slice, and what removes obstacles.
  bool PowerUpWildDrop = false;
  bool PowerUpClearPlayables = false;
  bool PowerUpRemoveCardsAtStart = false;
  bool PowerUpRemoveCodeBreaker = false;
  bool PowerUpRemoveSuicide = false;
  bool PowerUpRemoveValueChanger = false;
  bool WasPaidWithFreeRounds = false;
  std::string LevelEndEventUid = NewGuid();  ///< tells servers which play an end belongs to

  bool IsProgressLevel() const { return LevelType == GameLevelType::MainMap; }
};

struct TournamentLevelData {
  bool IsTournamentLevel = false;
};

/// What a play carries besides its deal: power-ups, and the features that take part in it.
struct AdditionalLevelFeatures {
  explicit AdditionalLevelFeatures(const StartLevelConfig& startLevelConfig)
      : HasRemoveBombFeature(startLevelConfig.PowerUpRemoveSuicide),
        HasRemoveValueChangerFeature(startLevelConfig.PowerUpRemoveValueChanger),
        HasRemoveCodeBreakerFeature(startLevelConfig.PowerUpRemoveCodeBreaker),
        HasWildDropFeature(startLevelConfig.PowerUpWildDrop),
        HasWindmillFeature(startLevelConfig.PowerUpClearPlayables),
        HasSliceCardFeature(startLevelConfig.PowerUpRemoveCardsAtStart) {}
  bool HasPiggy = false, HasMissions = false, HasTournament = false, HasDiceQuest = false, HasDecoCollection = false;
  const bool HasRemoveBombFeature, HasRemoveValueChangerFeature, HasRemoveCodeBreakerFeature;
  const bool HasWildDropFeature, HasWindmillFeature, HasSliceCardFeature;
};

/// What the server asks of the deals.
struct LevelModifiers {
  bool GenerateWinningGame = false;
  static void Describe(Fields<LevelModifiers>& f) { f("DrawWinningGame", &LevelModifiers::GenerateWinningGame); }
};

}  // namespace Features::Playfield::Data
