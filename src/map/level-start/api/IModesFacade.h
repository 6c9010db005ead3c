#pragma once
#include "base/Event.h"
#include "common/player/records/CropRecords.h"
#include "common/player/world/MainMapLevelNumber.h"
#include "common/rewards/Transactions.h"
#include "map/level-start/api/LevelCostRecords.h"
#include "playfield/data/LevelCostByMode.h"

namespace Features::Modes {

using Common::GamePriceMode;

inline constexpr GamePriceMode kGamePriceModes[] = {GamePriceMode::Mode1, GamePriceMode::Mode2, GamePriceMode::Mode3};

/// The bonus of a mode's introduction, to grant and to report.
struct GameModeRewardsContainer {
  Common::RewardsData RewardsData;
  Common::RewardListData RewardListData;
};

/// The price mode that the player has chosen, and what follows from it. Configuration and flags are read at every
/// question. A question about a value that is no mode fails. Main thread only.
class IModesFacade {
 public:
  virtual ~IModesFacade() = default;

  Event<> ModeChanged;

  /// Whether the player may choose at all.
  virtual bool IsActive() const = 0;
  /// The first mode while modes aren't active.
  virtual GamePriceMode CurrentMode() const = 0;
  virtual bool IsPossibleToIncreaseMode() const = 0;
  virtual bool IsPossibleToDecreaseMode() const = 0;
  virtual void IncreaseMode() = 0;
  virtual void DecreaseMode() = 0;
  virtual void SetMode(GamePriceMode gameMode) = 0;

  // ---- the introduction of a mode
  virtual int ModeTutorialVersion() const = 0;
  virtual Common::MainMapLevelNumber GetLevelUnlockLevel(GamePriceMode gameMode) const = 0;
  virtual bool IsModeTutorialShown(GamePriceMode gameMode) const = 0;
  virtual bool CanShowTutorial(GamePriceMode gameMode) const = 0;
  virtual GameModeRewardsContainer GetRewardsForMode(GamePriceMode gameMode) const = 0;

  // ---- free rounds; each mode has its own kind
  virtual Ref<Common::PriceWithAmount> GetFreeRoundPriceForMode(GamePriceMode gameMode) const = 0;
  Ref<Common::PriceWithAmount> GetFreeRoundPrice() const { return GetFreeRoundPriceForMode(CurrentMode()); }
  virtual std::int64_t GetFreeRounds() const = 0;
  virtual bool HasFreeRoundsForMode(GamePriceMode gameMode) const = 0;
  /// A level of a higher mode is paid with a free round of the first mode and fewer credits.
  virtual bool IsFreeRoundDiscountActive() const = 0;

  // ---- in the current mode; they fail with LevelCostException when the map isn't cached
  virtual LevelCost::LevelCostByMode GetLevelModeCost(const Common::CropLevelIndex& index) const = 0;
  virtual LevelCost::LevelCostByMode GetGladeLevelModeCost(const Common::CropGladeIndex& index) const = 0;
  /// The prizes of the level's row, if that has any.
  virtual std::vector<LevelCost::Sku> GetGladeRowPrizes(const Common::CropGladeIndex& index) const = 0;
};

}  // namespace Features::Modes
