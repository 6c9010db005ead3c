#pragma once
#include "net/http/INetworkHttpClient.h"
#include "store/coupons/StoreCouponItem.h"

namespace Features::StoreCoupons {

/// A call that fails is logged and answers with none. One that is cancelled ends as cancelled.
class StoreCouponsNetworkModule : public Http::NetworkModuleBase {
 public:
  StoreCouponsNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : NetworkModuleBase(std::move(client), server, "promocode/public/coupons") {}

  /// Answers with the coupon as it is afterwards.
  Task<Ref<StoreCouponItem>> ActivateStoreCoupon(std::int64_t couponId, CancellationToken token);
  Task<std::optional<StoreCouponList>> GetStoreCoupons(CancellationToken token);
};

}  // namespace Features::StoreCoupons
