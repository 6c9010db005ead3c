// Coupons for the shop. Each run brings the set of store_coupons.json. One at a time is active, and multiplies the
// credits of one purchase.

#include "localservices/Backend.h"
#include "localservices/Calendar.h"
#include "localservices/PaymentPages.h"

namespace LocalServices {

namespace {
class StoreCouponsService {
 public:
  explicit StoreCouponsService(const Backend& backend) : _rules(backend.Content("store_coupons")) {}

  /// A client keeps a coupon until its own countdown is over, which stands still in the background. So one that has
  /// ended or is used is listed once more, without time; and again for a retry of that request.
  Json List(Call& call) const {
    constexpr Time kRetries = 5 * kSecond;
    auto kept = Json::array(), listed = Json::array();
    for (auto& coupon : WithNewSet(call)) {
      if (!IsValid(call, coupon)) {
        if (!coupon.contains("toldUntil")) coupon["toldUntil"] = call.Now + kRetries;
        if (call.Now >= coupon["toldUntil"].get<Time>()) continue;
      }
      kept.push_back(coupon);
      listed.push_back(OnWire(call, coupon));
    }
    call.Save(kDocument, kept);
    return {{"coupons", listed}};
  }

  Json Activate(Call& call) const {
    auto id = OnlyNumber(call.PathValues, "the coupon's id");
    if (call.Body().at("id") != id) throw Refusal::Complaint("path and body name different coupons");
    auto coupons = call.Load(kDocument, Json::array());
    if (auto* active = FindActive(call, coupons); active && active->at("id") != id) {
      throw Refusal::Of(kAnotherIsActive, "Another coupon is active");
    }
    for (auto& coupon : coupons) {
      if (coupon.at("id") != id || !IsValid(call, coupon)) continue;
      coupon["isActive"] = true;
      call.Save(kDocument, coupons);
      return OnWire(call, coupon);
    }
    throw Refusal::Of(kNoSuchCoupon, "No such coupon");
  }

  static void AdjustPage(Call& call, Json& page) {
    if (page.at("pageTypeId") != kShopPageType) return;
    auto coupons = call.Load(kDocument, Json::array());
    auto* active = FindActive(call, coupons);
    if (!active) return;
    double multiplier = active->at("multiplier");
    for (auto& option : page.at("options")) {
      option["couponId"] = active->at("id");
      for (auto& reward : option.at("bundle")) {
        if (reward.at("skuId") != 0) continue;
        for (auto* amount : {"amount", "quantityWithoutDiscount"}) {
          auto& data = reward.at("skuData");
          if (data.contains(amount)) data[amount] = std::llround(data[amount].get<double>() * multiplier);
        }
        reward["multipliersMetadata"]["multiplierDetails"]["promoCode"] = multiplier;
      }
    }
  }

  static void OnCharge(Call& call, const Json& transaction) {
    auto usedId = transaction.at("option").value("couponId", Json());
    if (usedId.is_null()) return;
    auto coupons = call.Load(kDocument, Json::array());
    for (auto& coupon : coupons) {
      if (coupon.at("id") == usedId) coupon["isUsed"] = true;
    }
    call.Save(kDocument, coupons);
  }

 private:
  static constexpr auto kDocument = "store-coupons";
  static constexpr int kNoSuchCoupon = 1, kAnotherIsActive = 2;

  static bool IsValid(const Call& call, const Json& coupon) {
    return !coupon.at("isUsed") && call.Now < coupon.at("end");
  }
  static const Json* FindActive(const Call& call, const Json& coupons) {
    for (auto& coupon : coupons) {
      if (coupon.at("isActive") && IsValid(call, coupon)) return &coupon;
    }
    return nullptr;
  }

  static Json OnWire(const Call& call, const Json& coupon) {
    bool isValid = IsValid(call, coupon);
    Json multiplier = {{"skuId", 0},
                       {"paymentPageTypeId", kShopPageType},
                       {"multiplierData", {{"multiplier", coupon.at("multiplier")}}}};
    return {{"couponId", coupon.at("id")},
            {"name", coupon.at("name")},
            {"isActive", coupon.at("isActive") && isValid},
            {"skuMultiplier", Json::array({multiplier})},
            {"timeToFinish", isValid ? (coupon.at("end").get<Time>() - call.Now) / 1000 : 0},
            {"purchaseCount", coupon.at("isUsed") ? 1 : 0},
            {"assetId", coupon.at("assetId")}};
  }

  Json WithNewSet(Call& call) const {
    auto run = OngoingRun(call, kDocument, _rules.at("days"));
    auto coupons = call.Load(kDocument, Json::array());
    if (!call.Store.IsFirst(call.KeyOf("store-coupons/" + std::to_string(run.Number)))) return coupons;
    for (int id = run.Number * 100; auto coupon : _rules.at("coupons")) {
      coupon.update({{"id", ++id},
                     {"end", call.Now + coupon.at("hours").get<Time>() * kHour},
                     {"isActive", false},
                     {"isUsed", false}});
      coupons.push_back(std::move(coupon));
    }
    return coupons;
  }

  Json _rules;
};
}  // namespace

void AddStoreCoupons(Backend& backend) {
  auto service = std::make_shared<StoreCouponsService>(backend);
  backend.Get("promocode/public/coupons", [=](Call& call) { return service->List(call); });
  backend.Post("promocode/public/coupons/{}/activate", [=](Call& call) { return service->Activate(call); });
  backend.PageAdjusters.push_back(StoreCouponsService::AdjustPage);
  backend.ChargeListeners.push_back(StoreCouponsService::OnCharge);
}

}  // namespace LocalServices
