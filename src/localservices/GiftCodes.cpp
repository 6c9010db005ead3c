#include "localservices/Backend.h"

namespace LocalServices {

/// Each code of gift_codes.json pays each user once.
void AddGiftCodes(Backend& backend) {
  static constexpr int kCouponNotFound = 1001, kCouponCollected = 1007;
  backend.Post("CouponServer/coupons/collect", [codes = backend.Content("gift_codes")](Call& call) -> Json {
    auto tokens = call.Query("token");
    if (tokens.size() != 1) throw Refusal::Complaint("one token is wanted");
    auto& code = tokens.front();
    if (!codes.contains(code)) throw Refusal::Of(kCouponNotFound, "No such coupon");
    if (!call.Store.IsFirst(call.KeyOf("gift-codes/" + code))) throw Refusal::Of(kCouponCollected, "Collected before");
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
