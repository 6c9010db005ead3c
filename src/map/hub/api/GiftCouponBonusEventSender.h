/*
 * Carries the facts of one collected gift coupon to analytics. They arrive as the controller's
 * request, while the services for building and sending the event come in through Needs. All the
 * work belongs to OnInitialize, and Running adds none.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/rewards/Transactions.h"
#include "framework/controllers/Controller.h"

namespace Features::Hub {

/// What the event says of a collected coupon.
struct GiftCouponBonusEventSenderRequest {
  std::string Token;
  std::int64_t TypeId = 0, GiftTypeId = 0;
  std::int32_t GroupId = 0, GiftRewardType = 0;
  Common::SkuId SkuId{};
  // Empty stays distinct from a quantity of 0.
  std::optional<std::int64_t> Quantity;
  Ref<Common::IReward> CouponReward;
  std::string AppsflyerId;  ///< the install's, from the attribution service
};

/// Sends the "bonus" event of a gift coupon, and ends.
class GiftCouponBonusEventSenderController : public Controller<GiftCouponBonusEventSenderRequest> {
 public:
  struct Needs {
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
  };
  explicit GiftCouponBonusEventSenderController(Needs needs) : _use(std::move(needs)) {}

 protected:
  // Takes the coupon by value, so a coroutine can go on using it after the caller's own copy has
  // gone.
  Task<> OnInitialize(GiftCouponBonusEventSenderRequest coupon, CancellationToken token) override;
  // Has nothing to wait for, so nothing holds the controller open after OnInitialize.
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Needs _use;
};

}  // namespace Features::Hub
