#include "store/coupons/StoreCouponItem.h"

#include <doctest/doctest.h>

using namespace Features::StoreCoupons;

static StoreCouponItem CouponOf(std::int64_t id, std::int64_t seconds, std::vector<double> multipliers) {
  StoreCouponItem coupon{.CouponId = id, .TimeToFinish = seconds};
  for (double multiplier : multipliers) coupon.SkuMultipliers.push_back({.MultiplierData = {multiplier}});
  return coupon;
}

TEST_CASE("a coupon's bonus is that of its largest multiplier, rounded up") {
  const std::pair<std::vector<double>, std::string> cases[] = {{{1.2, 1.5}, "50%"}, {{2}, "100%"},  {{1}, "0%"},
                                                               {{1.234}, "24%"},    {{1.1}, "10%"}, {{}, "0%"}};
  for (auto& [multipliers, text] : cases) CHECK(GetPercentBonusText(CouponOf(1, 1, multipliers)) == text);
}

TEST_CASE("received coupons replace their namesakes, the others stay, and the most urgent comes first") {
  StoreCouponList coupons{CouponOf(1, 300, {3}), CouponOf(2, 900, {2}), CouponOf(3, 300, {3})};
  MergeCoupons(coupons, {CouponOf(4, 300, {1.5, 2}), CouponOf(2, 200, {2})});
  std::vector<std::int64_t> ids;
  for (auto& coupon : coupons) ids.push_back(coupon.CouponId);
  CHECK(ids == std::vector<std::int64_t>{2, 4, 1, 3});
}
