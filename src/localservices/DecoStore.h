#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// For what comes in no event, as in the support's restore: "addDecoCurrency" or "setDecoCurrency", "decoItemId",
/// "decoCouponId".
void RestoreDecorations(Call& call, const Json& change);

}  // namespace LocalServices
