#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct ZavData : JsonData {
  double ZavLockTimestamp = 0;
  std::int64_t ZavCoinsSinceLastLock = 0, ZavTotalCoinsCollected = 0, ZavCollectedCounter = 0;
  static void Describe(Fields<ZavData>& f);
};

}  // namespace Common
