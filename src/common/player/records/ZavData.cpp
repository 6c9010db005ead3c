#include "common/player/records/ZavData.h"

namespace Common {

void ZavData::Describe(Fields<ZavData>& f) {
  f("ZavLockTimestamp", &ZavData::ZavLockTimestamp);
  f("ZavCoinsSinceLastLock", &ZavData::ZavCoinsSinceLastLock);
  f("ZavTotalCoinsCollected", &ZavData::ZavTotalCoinsCollected);
  f("ZavCollectedCounter", &ZavData::ZavCollectedCounter);
}

}  // namespace Common
