#pragma once
#include "base/Event.h"
#include "session/bonuses/api/Bonus.h"

namespace Common {

/// The player's bonuses on the server. The service pays nothing: the feature that owns a type grants the rewards
/// first, and calls CollectBonus in the same frame, with no save in between.
class IBonusService {
 public:
  virtual ~IBonusService() = default;
  /// Every type reads as empty during a fetch, and after one that ended while the sync could still replace the player's
  /// record; the service then fetches again.
  virtual BonusServiceState ServiceState() const = 0;
  /// Raised after each fetch, also a failed one.
  Event<> OnBonusesUpdated;
  virtual std::vector<Bonus> GetBonusesByType(BonusType type) const = 0;
  virtual bool HasBonusesByType(BonusType type) const = 0;
  /// The service forgets them; those that aren't collected come again with the next fetch.
  virtual std::vector<Bonus> PopBonusListByType(BonusType type) = 0;
  /// Saves the player. The bonus is never offered again, whatever becomes of the call to the server, unless another
  /// record takes the place of this one before it has reached the server.
  virtual void CollectBonus(std::int64_t bonusId) = 0;
  /// The fetch begins with the next frame, after the collections asked for before. Does nothing during a fetch.
  virtual void FetchBonuses() = 0;
};

}  // namespace Common
