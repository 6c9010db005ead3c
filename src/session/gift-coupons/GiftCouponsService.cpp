/*
 * Exchanges the code of a gift link for a coupon, trying until the server gives a final answer. A
 * link puts its code and a request id in the record, and the frame loop starts ProcessCouponCode
 * whenever CanCollectCoupon allows. The outcome goes back into the same record: either a coupon to
 * be paid, or just the removal of the code. Failures that may pass leave the code in place and set
 * a pause.
 */
#include "session/gift-coupons/GiftCouponsService.h"

#include "base/Guid.h"
#include "session/gift-coupons/api/GiftCouponsFlags.h"

namespace Common::GiftCoupons {

/// The server has judged the code itself; asking again would bring the same answer.
static bool IsFinalAnswer(const std::exception_ptr& failure) {
  using enum CouponServiceExceptionCode;
  auto* refusal = As<CouponServiceException>(failure);
  auto code = refusal ? refusal->ErrorCode : Unspecified;
  // These refusals concern the server or the session and not the code, so the code is kept.
  if (code == TechnicalIssues || code == SessionHeaderMissing || code == SessionHeaderInvalid) return false;
  // Any other specific number is final, even one the enum doesn't list.
  if (code != Unspecified && code != InvalidResponseData) return true;
  auto* answer = As<Http::ApiResponseException>(failure);
  auto* unreadable = As<Http::InvalidApiResponseException>(failure);
  // Without a telling code the HTTP status decides: an empty 404 is final, an empty 500 is not. No
  // response at all gives 0 and is tried again.
  int status = answer ? answer->Response.StatusCode : unreadable ? unreadable->Response.StatusCode : 0;
  constexpr int kRequestTimeout = 408, kTooManyRequests = 429;
  return status >= 400 && status < 500 && status != kRequestTimeout && status != kTooManyRequests;
}

Task<> GiftCouponsService::Initialize() {
  _codes = _use.Links->CouponCodeChanged.Subscribe(this, &GiftCouponsService::OnCouponCodeChanged);
  _flags = _use.Flags->OnUpdateFeatures.Subscribe(this, &GiftCouponsService::OnUpdateFeatures);
  _frames = FrameLoop::Main().Attach(FramePoint::Update, [this] {
    if (CanCollectCoupon()) ProcessCouponCode().Forget();
  });
  return {};
}

void GiftCouponsService::OnCouponCodeChanged(const std::string& couponCode) {
  _logger->Debug("Coupon code '" + couponCode + "' is received");
  // A new link doesn't have to sit out the pause of an earlier failure.
  _nextTry.reset();
  Update(*_use.Coupons, [&](GiftCouponsData& data) {
    // The same code keeps its id while it waits, so the server can recognise a repeated try. A
    // different code gets a new one.
    if (std::exchange(data.CouponCode, couponCode) != couponCode) data.RequestId = NewGuid();
  });
}

void GiftCouponsService::OnUpdateFeatures() {
  if (_use.Flags->IsActiveFeature(FeaturesID::CouponsService)) return;
  // The server has handed out a collected coupon for good, so that one is still paid.
  Update(*_use.Coupons, [](GiftCouponsData& data) { data.CouponCode.clear(); });
}

bool GiftCouponsService::CanCollectCoupon() const {
  auto& data = *_use.Coupons->Get();
  // A coupon still waiting to be paid blocks the next collection, which would otherwise overwrite
  // it.
  return !data.CouponCode.empty() && !data.CollectedCoupon && !_isCollecting && (!_nextTry || _nextTry->IsOver()) &&
         _use.Flags->IsActiveFeature(FeaturesID::CouponsService) && _use.Online->IsOnline() &&
         _use.Login->IsLoggedIn() && !_use.Sync->MayReplaceRecord();
}

Task<> GiftCouponsService::ProcessCouponCode() {
  // The code and its id must be stored before the server is asked. Otherwise a restart could lose
  // the id of a try that had succeeded.
  if (!TryStore(*_use.Coupons)) {
    _nextTry.emplace(kSecondsBetweenTries, Clock::Real);
    co_return;
  }
  // Copies, because another link may change the record during the request.
  auto code = _use.Coupons->Get()->CouponCode;
  auto requestId = _use.Coupons->Get()->RequestId;
  _logger->Debug("Collecting coupon with code '" + code + "'");
  // Keeps the following frames from starting a second request during the wait.
  _isCollecting = true;
  std::optional<Coupon> coupon;
  std::exception_ptr failure;
  try {
    coupon = co_await _use.Api->CollectAsync(code, requestId, {});
  } catch (const std::exception&) {
    failure = std::current_exception();
  }
  _isCollecting = false;
  if (failure && !IsFinalAnswer(failure)) {
    _logger->Debug("The coupon's code waits for another try: " + MessageOf(failure));
    _nextTry.emplace(kSecondsBetweenTries, Clock::Real);
    co_return;
  }
  if (failure) {
    _logger->Error("Collecting coupon with code '" + code + "' is failed: " + MessageOf(failure));
  } else {
    _logger->Debug("Coupon with code '" + code + "' was collected successfully");
  }
  Update(*_use.Coupons, [&](GiftCouponsData& data) {
    if (data.CouponCode == code) data.CouponCode.clear();  // else another link has come meanwhile
    // After a final refusal this is empty, so nothing is left to pay.
    data.CollectedCoupon = std::move(coupon);
    // Built from the id that was sent, since the record may hold a newer one by now.
    data.Receipt = "gift " + requestId;
  });
}

}  // namespace Common::GiftCoupons
