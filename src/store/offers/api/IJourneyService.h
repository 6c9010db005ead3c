#pragma once

namespace Features::Offers {

/// Pays the bonuses that the server grants along the player's journey, such as for a full set of the album.
class IJourneyService {
 public:
  virtual ~IJourneyService() = default;
  /// False when none waits.
  virtual bool TryCollectAllBonuses() = 0;
};

}  // namespace Features::Offers
