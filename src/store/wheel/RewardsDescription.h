#pragma once
#include "common/finance/RewardConversion.h"

namespace Features::LuckyWheel {

/// One wedge, as the views show it.
struct RewardsDescription {
  Common::SkuAmounts RewardsDictionary;
  bool IsBlack = false;  ///< on the paid wheel it shows a tenth of its prize at first
};

}  // namespace Features::LuckyWheel
