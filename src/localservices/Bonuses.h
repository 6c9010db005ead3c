#pragma once
#include "localservices/Call.h"

namespace LocalServices {

/// Lets a bonus wait for the call's user until the client collects it. It has the form of an entry of bonuses.json:
///   {"bonusTypeId": 260, "skuUnits": [{"skuId": 0, "skuData": {"amount": 5000}}], "additionalData": {"runId": 7}}
void GiveBonus(Call& call, const Json& bonus);

}  // namespace LocalServices
