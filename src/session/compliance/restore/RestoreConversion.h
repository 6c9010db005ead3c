#pragma once
#include "common/player/records/PlayerData.h"
#include "session/bonuses/api/Bonus.h"
#include "session/compliance/restore/RestoreData.h"

namespace Features::Compliance {

/// What the player has when a restore is weighed.
struct RestoreBalances {
  const Common::PlayerData& Player;
  std::int64_t TurboMilliseconds = 0;  ///< left
  std::int32_t Gems = 0, Dice = 0;
  std::optional<std::int32_t> DecoCurrency = {};  ///< none without a deco store
  /// The points of a milestone, counted from 1; -1 where the trail has no such one. None while no trail is ready.
  std::function<std::int32_t(std::int32_t number)> TargetOfMilestone = {};
};

/// Turns each change that the bonus asks for into a reward or a price. Nothing is taken that the player doesn't have.
/// Fails with JsonError when the bonus can't be read.
RestoreData ConvertToRestoreData(const Common::Bonus& bonus, const RestoreBalances& balances);

}  // namespace Features::Compliance
