#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// For gems that come in no event, as those of the support's restore: "addGems" or "setGems".
void RestoreFarmGems(Call& call, const Json& change);
/// The decoration waits on the current season's farm until the client places it. One that is there stays as it is.
void GiveDecoration(Call& call, int decoId);

}  // namespace LocalServices
