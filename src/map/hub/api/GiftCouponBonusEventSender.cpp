#include "map/hub/api/GiftCouponBonusEventSender.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/rewards/BonusRewardEvents.h"
#include "map/data/MapEvents.h"

namespace Features::Hub {

Task<> GiftCouponBonusEventSenderController::OnInitialize(GiftCouponBonusEventSenderRequest coupon, CancellationToken) {
  namespace Names = Map::Data::Events::GiftCouponsEventFields;
  auto event = Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(),
                                         Common::BonusEventFields::BonusTypeCoupon);
  event = Common::AddBonusReward(std::move(event), coupon.SkuId, coupon.Quantity.value_or(0));
  event.With(Map::Data::Events::MapEventFields::Level, GetLatestLevel(*_use.Crops->Get(), *_use.Player->Get()).Number())
      .With(Names::CouponToken, coupon.Token)
      .With(Names::CouponTypeId, coupon.TypeId)
      .With(Names::TypeId, coupon.TypeId)
      .With(Names::GroupId, coupon.GroupId)
      .With(Names::GiftRewardType, coupon.GiftRewardType)
      .With(Names::GiftTypeId, coupon.GiftTypeId)
      .With(Names::DeviceId, _use.Device->Get()->UUID)
      .With(Names::AppsflyerId, coupon.AppsflyerId);
  auto credits = std::dynamic_pointer_cast<Common::RewardWithAmount>(coupon.CouponReward);
  if (credits && coupon.SkuId == Common::SkuId::CreditsFactor) {
    event = Common::AddBonusReward(std::move(event), Common::SkuId::Credits, credits->Amount);
  }
  _use.Analytics->SendAuthorized(std::move(event));
  return {};
}

}  // namespace Features::Hub
