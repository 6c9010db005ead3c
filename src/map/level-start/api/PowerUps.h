#pragma once
#include "common/player/queries/GoodsQueries.h"

namespace Features::Playfield::Data {
struct LevelPropertyBase;
struct StartLevelConfig;
}  // namespace Features::Playfield::Data

// Power-ups are picked before a level and act on its board from the start.

namespace Features::PowerUps {

using Common::PowerUpsType;
/// Has no duplicates, and keeps the order in which they were added.
using PowerUpsSet = std::vector<PowerUpsType>;

/// What a level offers: a remover of its obstacles or the slice, then the windmill and the wild drop.
struct LevelProposalPowerUpsRequest {
  PowerUpsSet PowerUpsTypes;
};

class IPowerUpsController {
 public:
  virtual ~IPowerUpsController() = default;
  virtual bool IsEnabledPowerUpsFeature() const = 0;
  /// Whether the popup offers power-ups for the level. Lessons get none.
  virtual bool CanUsePowerUpsFeature(const Playfield::Data::LevelPropertyBase& level) const = 0;
  virtual LevelProposalPowerUpsRequest InitNewPowerUpRequest(const Playfield::Data::LevelPropertyBase& level) const = 0;
  /// Spends one of each selected power-up, and marks those that were paid.
  virtual void UseSelectedPowerUps(Playfield::Data::StartLevelConfig& startLevelConfig) = 0;
  /// Whether the popup is to show the power-up's tutorial now.
  virtual bool IsEnabledTutorial(PowerUpsType type) const = 0;
};

/// What the player has picked in the open popup. The hub empties it whenever it begins.
class ISelectPowerUpsForLevelProposal {
 public:
  virtual ~ISelectPowerUpsForLevelProposal() = default;
  virtual void SelectPowerUp(PowerUpsType type) = 0;
  virtual void RemoveSelectedPowerUpFromList(PowerUpsType type) = 0;
  virtual void ResetSelectedPowerUpList() = 0;
  virtual const PowerUpsSet& GetSelectedPowerUps() const = 0;
};

/// Selects a power-up that was just bought, if the level-start popup waits for one.
class ISelectPurchasedPowerUp {
 public:
  virtual ~ISelectPurchasedPowerUp() = default;
  virtual void StartAwaitingOfSelectPowerUp() = 0;
  virtual void SelectPowerUp(PowerUpsType type) = 0;
  virtual void StopAwaitingOfSelectPowerUp() = 0;
};

}  // namespace Features::PowerUps
