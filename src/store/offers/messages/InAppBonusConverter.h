#pragma once
#include "common/finance/RewardConversion.h"
#include "store/offers/messages/InAppData.h"

namespace Features::Offers {

/// The rewards of a bonus, with all its credits as one at the end. Units that can't be read are logged and left out.
Common::RewardList GetInAppRewards(const Zeb::InApps::Bonus& bonus, std::int32_t lastLevelCostInCredits);

/// What the message pays now; empty for one without a reward.
Common::RewardList GetInAppRewards(const ActiveInAppInfo& inApp, Common::ILevelCostProvider& levelCost);

}  // namespace Features::Offers
