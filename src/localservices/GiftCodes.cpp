/*
 * Answers a coupon's collection from the table of gift_codes.json and keeps, under the code, the
 * id of the request that collected it.
 */
#include "localservices/Backend.h"

namespace LocalServices {

/// Each code of gift_codes.json pays each user once. A request that comes again with its id gets its answer again.
void AddGiftCodes(Backend& backend) {
  static constexpr int kCouponNotFound = 1001, kCouponCollected = 1007;
  backend.Post("CouponServer/coupons/collect", [codes = backend.Content("gift_codes")](Call& call) -> Json {
    auto tokens = call.Query("token");
    if (tokens.size() != 1) throw Refusal::Complaint("one token is wanted");
    auto& code = tokens.front();
    if (!codes.contains(code)) throw Refusal::Of(kCouponNotFound, "No such coupon");
    Json request = call.Header("request-id");
    // The request's own id is the default, so a code with nothing stored passes as if this request
    // had collected it. Once "a" is stored, "a" passes again and is answered from the table, while
    // "b" is refused.
    if (call.Load("gift-codes/" + code, request) != request) throw Refusal::Of(kCouponCollected, "Collected before");
    call.Save("gift-codes/" + code, request);
    auto& gift = codes.at(code);
    return {{"token", code},
            {"typeId", 1},
            {"groupId", 1},
            {"giftRewardType", 1},
            {"giftTypeId", gift.at("skuId")},
            {"quantity", gift.at("quantity")},
            {"multiplier", 1},
            {"isGiftBackAllowed", false},
            {"payload", {{"skuId", gift.at("skuId")}}}};
  });
}

}  // namespace LocalServices
