#include "store/coupons/StoreCouponItem.h"

namespace Features::StoreCoupons {

void MultiplierData::Describe(Fields<MultiplierData>& f) { f("multiplier", &MultiplierData::Multiplier); }

void SkuMultiplier::Describe(Fields<SkuMultiplier>& f) {
  f("skuId", &SkuMultiplier::SkuId);
  f("paymentPageTypeId", &SkuMultiplier::PaymentPageTypeId);
  f("multiplierData", &SkuMultiplier::MultiplierData);
}

void StoreCouponItem::Describe(Fields<StoreCouponItem>& f) {
  f("couponId", &StoreCouponItem::CouponId);
  f("name", &StoreCouponItem::Name);
  f("isActive", &StoreCouponItem::IsActive);
  f("skuMultiplier", &StoreCouponItem::SkuMultipliers);
  f("timeToFinish", &StoreCouponItem::TimeToFinish);
  f("purchaseCount", &StoreCouponItem::PurchaseCount);
  f("assetId", &StoreCouponItem::AssetId);
}

std::string GetPercentBonusText(const StoreCouponItem& coupon) {
  double largest = 1;
  for (auto& each : coupon.SkuMultipliers) largest = std::max(largest, each.MultiplierData.Multiplier);
  // As a double, 1.1 times 100 lies just above 110.
  return std::to_string(std::llround(std::ceil(float(largest * 100))) - 100) + "%";
}

void MergeCoupons(StoreCouponList& coupons, const StoreCouponList& received) {
  for (auto& coupon : received) {
    std::erase_if(coupons, [&](auto& kept) { return kept.CouponId == coupon.CouponId; });
    coupons.push_back(coupon);
  }
  auto rank = [](const StoreCouponItem& coupon) {
    double sum = 0;
    for (auto& each : coupon.SkuMultipliers) sum += each.MultiplierData.Multiplier;
    return std::pair(coupon.TimeToFinish, -sum);
  };
  for (auto& coupon : std::exchange(coupons, {})) {  // equal ones keep their order
    coupons.insert(std::ranges::upper_bound(coupons, rank(coupon), {}, rank), coupon);
  }
}

}  // namespace Features::StoreCoupons
