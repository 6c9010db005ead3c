#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// For what comes in no event, as in the support's restore: "addDecoCurrency" or "setDecoCurrency", "decoItemId",
/// "decoCouponId".
void RestoreDecorations(Call& call, const Json& change);

/// The decoration that the story's puzzle still owes a coupon for; 0 when there is none.
int PuzzlesDecoCoupon(Call& call);

}  // namespace LocalServices
