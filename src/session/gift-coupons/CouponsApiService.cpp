/*
 * Collects a coupon by its code over HTTP and turns the server's refusals into typed exceptions.
 * CollectAsync builds the request, and CheckStatus judges the response: an empty body first, then
 * an error described in the body, then the common rules of the base class.
 */
#include "session/gift-coupons/CouponsApiService.h"

#include "net/http/NetworkPackage.h"

namespace Common::GiftCoupons {

// The stored record of gift coupons nests a Coupon, so a changed name here also affects coupons
// that still wait on the device.
void Coupon::Describe(Fields<Coupon>& f) {
  f("senderSnId", &Coupon::SenderSocialNetworkId);
  f("senderId", &Coupon::SenderId);
  f("senderSnType", &Coupon::SenderSocialNetworkType);
  f("senderFirstName", &Coupon::SenderFirstName);
  f("senderLastName", &Coupon::SenderLastName);
  f("token", &Coupon::Token);
  f("typeId", &Coupon::TypeId);
  f("groupId", &Coupon::GroupId);
  f("giftRewardType", &Coupon::GiftRewardType);
  f("giftTypeId", &Coupon::GiftTypeId);
  f("quantity", &Coupon::Quantity);
  f("multiplier", &Coupon::Multiplier);
  f("isGiftBackAllowed", &Coupon::IsGiftBackAllowed);
  f("payload", &Coupon::Payload);
}

Task<Coupon> CouponsApiService::CollectAsync(const std::string& couponToken, const std::string& requestId,
                                             CancellationToken token) {
  auto url = Http::UriQueryBuilder(CompleteUrl("collect")).AppendArgument("token", couponToken).Build();
  Http::HttpRequest request{Http::HttpMethod::Post, std::move(url)};
  // A repeated try has to send the same id, so the caller keeps it.
  request.SetHeader("Request-Id", requestId);
  return Send<Coupon>(std::move(request), std::move(token));
}

void CouponsApiService::CheckStatus(const Http::HttpResponse& response) const {
  // This holds for every status, so an empty 500 is reported as InvalidResponseData.
  if (response.Content.empty()) {
    throw CouponServiceException(CouponServiceExceptionCode::InvalidResponseData, "Empty response data", response);
  }
  if (response.StatusCode == 400 || response.StatusCode == 500) {
    if (auto error = ParseStringResponse<std::optional<Http::NetworkServerError>>(response)) {
      // The cast keeps numbers the enum doesn't list, such as 3000.
      throw CouponServiceException(CouponServiceExceptionCode(error->Code), error->Message, response);
    }
  }
  ApiServiceBase::CheckStatus(response);
}

}  // namespace Common::GiftCoupons
