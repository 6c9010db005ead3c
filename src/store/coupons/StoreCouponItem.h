#pragma once
#include "base/Fields.h"

namespace Features::StoreCoupons {

struct MultiplierData {
  double Multiplier = 0;  ///< 1.5 is a bonus of 50%
  static void Describe(Fields<MultiplierData>& f);
};

struct SkuMultiplier {
  std::int64_t SkuId = 0, PaymentPageTypeId = 0;
  StoreCoupons::MultiplierData MultiplierData;
  static void Describe(Fields<SkuMultiplier>& f);
};

/// A multiplier on purchases in the shop. The server applies it; the client only shows it.
struct StoreCouponItem {
  std::int64_t CouponId = 0;
  std::string Name;
  bool IsActive = false;
  std::vector<SkuMultiplier> SkuMultipliers;
  std::int64_t TimeToFinish = 0;  ///< seconds
  std::int64_t PurchaseCount = 0;
  std::int64_t AssetId = 0;  ///< of its downloaded look
  static void Describe(Fields<StoreCouponItem>& f);
};

using StoreCouponList = std::vector<StoreCouponItem>;

/// Writes the largest multiplier, rounded up: "24%" for 1.234.
std::string GetPercentBonusText(const StoreCouponItem& coupon);

/// Each received coupon takes the place of the one with its id; the others stay. Then the one that ends first comes
/// first, and of two that end together the one that multiplies more.
void MergeCoupons(StoreCouponList& coupons, const StoreCouponList& received);

}  // namespace Features::StoreCoupons
