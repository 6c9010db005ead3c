#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"

namespace Common::GiftCoupons {

/// A collected gift, as the server describes it and as it is stored until it is paid.
struct Coupon {
  std::string SenderSocialNetworkId;
  std::int64_t SenderId = 0;
  std::int32_t SenderSocialNetworkType = 0;
  std::string SenderFirstName, SenderLastName, Token;
  std::int64_t TypeId = 0;
  std::int32_t GroupId = 0, GiftRewardType = 0;
  std::int64_t GiftTypeId = 0;
  std::optional<std::int64_t> Quantity;
  double Multiplier = 0;
  bool IsGiftBackAllowed = false;
  std::map<std::string, JsonText, std::less<>> Payload;  ///< "skuId": the kind of the reward
  static void Describe(Fields<Coupon>& f);
};

/// The server's numbers; others may come.
enum class CouponServiceExceptionCode {
  Unspecified = 0,
  InvalidResponseData = 10,
  InvalidRequestParameters = 400,
  TechnicalIssues = 500,
  CouponNotFound = 1001,
  CouponExpired = 1002,
  CouponCollected = 1007,
  UserSendLimit = 1008,
  CollectSelfCoupon = 1010,
  UserCollectLimit = 1012,
  CouponTypeNotFound = 1014,
  EvidenceTokenIssue = 1016,
  CouponCodeInvalid = 1019,
  CouponAlreadyExists = 1020,
  NoValidatedReceivers = 1021,
  DisabledForUser = 1104,
  ClientTypeNotFound = 1204,
  SessionHeaderMissing = 1205,
  SessionHeaderInvalid = 1206,
  CredentialTypeNotFound = 1207,
  InvalidCouponToken = 2000,
  CouponGroupNotFound = 2001,
  GiftTypeNotFound = 2002,
  CouponNotRewarded = 2003,
  ReceiversNotResolved = 2004,
  CouponCollectLimit = 2005,
  StartDateNotReached = 2006,
};

class CouponServiceException : public Http::ApiResponseException {
 public:
  CouponServiceException(CouponServiceExceptionCode code, const std::string& message, Http::HttpResponse response)
      : ApiResponseException(std::move(response), message), ErrorCode(code) {}
  const CouponServiceExceptionCode ErrorCode;
};

class CouponsApiService : public Http::ApiServiceBase {
 public:
  CouponsApiService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl + "CouponServer/coupons/", std::move(http)) {}
  /// By the id a server can tell a try whose answer was lost from a second use of the code.
  Task<Coupon> CollectAsync(const std::string& couponToken, const std::string& requestId, CancellationToken token);

 private:
  void CheckStatus(const Http::HttpResponse& response) const override;
};

}  // namespace Common::GiftCoupons
