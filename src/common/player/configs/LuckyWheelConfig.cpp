#include "common/player/configs/LuckyWheelConfig.h"

namespace Common {

void LuckyWheelWedgeData::Describe(Fields<LuckyWheelWedgeData>& f) {
  f("wedgeIndex", &LuckyWheelWedgeData::WedgeIndex);
  f("weight", &LuckyWheelWedgeData::Weight);
  f("wedgeMode", &LuckyWheelWedgeData::WedgeMode);
  f("rewards", &LuckyWheelWedgeData::Rewards);
}
void LuckyWheelConfigDataBase::Describe(Fields<LuckyWheelConfigDataBase>& f) {
  f("wedges", &LuckyWheelConfigDataBase::Wedges);
}
void LuckyWheelConfigData::Describe(Fields<LuckyWheelConfigData>& f) { f.Base<LuckyWheelConfigDataBase>(); }
void SuperLuckyWheelConfigData::Describe(Fields<SuperLuckyWheelConfigData>& f) {
  f.Base<LuckyWheelConfigDataBase>();
  f("promoImageUrl", &SuperLuckyWheelConfigData::PromoImageUrl);
}

}  // namespace Common
