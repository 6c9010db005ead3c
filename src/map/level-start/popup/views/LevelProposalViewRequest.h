#pragma once
#include "common/data/GameModes.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "map/level-start/api/PowerUps.h"

// What the level-start popup is filled with.

namespace Features::LevelProposal {

struct LevelProposalObstaclesRequest {
  bool HasScrolling = false, HasLadder = false, HasAddNCards = false, HasCodeBreaker = false, HasBomb = false;
};

/// The pieces of the line that tells how far the crop is.
using LevelProposalProgressInfo = std::vector<std::string>;

/// The features whose rewards grow with the price mode.
enum class DynamicAreaFeatureType {
  DynamicAreaMyFarm,
  DynamicAreaTournaments,
  DynamicAreaDice,
  DynamicAreaMemoryGame,
  DynamicDecoCurrency
};

struct GameModeData {
  Common::MainMapLevelNumber UnlockLevel;
  bool IsModeUnlocked = false, CanShowModeDescription = false, HasFreeRounds = false;
  std::string ModeName;
};

struct LevelProposalModeRequest {
  Common::GamePriceMode CurrentGamePriceMode{};
  bool CanIncreaseGamePriceMode = false, CanDecreaseGamePriceMode = false;
  std::array<GameModeData, 3> ModesData;
  Common::WinStreakType WinStreakType = Common::WinStreakType::None;
  std::vector<DynamicAreaFeatureType> EnabledFeaturesList;

  GameModeData& GetModeData(Common::GamePriceMode mode) { return ModesData.at(size_t(mode)); }
};

struct LevelProposalViewRequest {
  LevelProposalObstaclesRequest ObstaclesRequest;
  std::optional<PowerUps::LevelProposalPowerUpsRequest> PowerUpsRequest;  ///< none where the level allows none
  LevelProposalProgressInfo ProgressInfo;
  Ref<LevelProposalModeRequest> ModeRequest;  ///< none while the price modes are off
};

}  // namespace Features::LevelProposal
