#pragma once
#include <vector>

#include "localservices/Call.h"

namespace LocalServices {

/// For gems that come in no event, as those of the support's restore: "addGems" or "setGems".
void RestoreFarmGems(Call& call, const Json& change);
/// The decoration waits on the current season's farm until the client places it. One that is there stays as it is.
void GiveDecoration(Call& call, int decoId);

/// The season that the player's farm is in. Its decorations have the numbers 100 * Id + 1 and up.
struct FarmSeason {
  int Id = 0;
  Time End = 0;
  bool IsOver = false;  ///< exchanged, or only waiting for that
  std::vector<int> Decorations;
};
FarmSeason CurrentFarmSeason(Call& call, const Json& farmContent);

}  // namespace LocalServices
