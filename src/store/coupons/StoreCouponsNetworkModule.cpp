#include "store/coupons/StoreCouponsNetworkModule.h"

#include <fmt/format.h>

#include "base/Log.h"

namespace Features::StoreCoupons {

namespace {
struct GetStoreCouponsResponse {
  std::optional<StoreCouponList> Coupons;
  static void Describe(Fields<GetStoreCouponsResponse>& f) { f("coupons", &GetStoreCouponsResponse::Coupons); }
};

struct ActivateStoreCouponRequest {
  std::int64_t Id = 0;
  static void Describe(Fields<ActivateStoreCouponRequest>& f) { f("id", &ActivateStoreCouponRequest::Id); }
};

void LogFailedCall(std::string_view call, const Http::NetworkOutcome& outcome) {
  GetLogger<StoreCouponsNetworkModule>()->Warning(
      fmt::format("{} request error: {}\n {}", call, outcome.HttpStatusCode, outcome.ErrorText()));
}
}  // namespace

Task<Ref<StoreCouponItem>> StoreCouponsNetworkModule::ActivateStoreCoupon(std::int64_t couponId,
                                                                          CancellationToken token) {
  auto package = co_await Post<StoreCouponItem>(std::to_string(couponId) + "/activate",
                                                ActivateStoreCouponRequest{couponId}, token);
  token.ThrowIfCancelled();
  if (package.IsSuccess()) co_return package.Response;
  LogFailedCall("Activate Store Coupon", package);
  co_return nullptr;
}

Task<std::optional<StoreCouponList>> StoreCouponsNetworkModule::GetStoreCoupons(CancellationToken token) {
  auto package = co_await Get<GetStoreCouponsResponse>("", token);
  token.ThrowIfCancelled();
  if (package.IsSuccess()) co_return package.Response->Coupons;
  LogFailedCall("Get Store Coupons", package);
  co_return std::nullopt;
}

}  // namespace Features::StoreCoupons
