/*
 * Answers what a pack holds, costs and is called in the store from one fixed table, in which a
 * product's index is its row.
 */
#include "common/player/purchases/PaymentConstants.h"

#include "base/Errors.h"
#include "common/settings/ProjectConstants.h"

namespace Common::PaymentConstants {

// Row 0 is empty, so products start at 1. The store's name is made from the row number, so a row
// put in between would give the later names another pack's goods.
static constexpr ShopPack kPacks[] = {
    {0, 0, 0, 0, 0, 0, 0.0, 0.0, 0},
    {100, 100, 0, 0, 0, 0, 1.99, 2.0, 0},
    {250, 300, 0, 0, 0, 0, 5.99, 6.0, 5},
    {500, 500, 0, 0, 0, 0, 9.99, 10.0, 10},
    {1000, 1200, 0, 0, 0, 0, 22.99, 23.0, 25},
    {2500, 2000, 0, 0, 0, 0, 39.99, 40.0, 30},
    {5000, 4000, 0, 0, 0, 0, 79.99, 80.0, 50},
    {100, 100, 5, 1, 1, 1, 1.99, 2.0, 0},
    {350, 350, 10, 3, 2, 1, 6.99, 6.0, 5},
    {650, 800, 15, 5, 5, 5, 15.99, 10.0, 10},
    {1250, 1800, 35, 10, 10, 10, 35.99, 23.0, 25},
    {3000, 3000, 50, 15, 15, 15, 59.99, 40.0, 30},
    {7500, 5000, 80, 30, 30, 30, 99.9, 80.0, 50},
};

// kNone is static because a reference to it leaves the function.
const ShopPack& GetShopPack(ShopProductIndex index) {
  static constexpr ShopPack kNone;
  auto place = static_cast<int>(index);
  if (place < 0) throw ArgumentOutOfRange("index", std::to_string(place));
  return size_t(place) < std::size(kPacks) ? kPacks[place] : kNone;
}
// Pack 2 gives 250 points in version 0 and 300 in version 1; other versions give 0.
std::int32_t GetShopProductVipPoints(ShopProductIndex index, int packVersion) {
  auto& pack = GetShopPack(index);
  return packVersion == 0 ? pack.VipPointsV0 : packVersion == 1 ? pack.VipPoints : 0;
}
std::string GetShopProductAppStoreId(ShopProductIndex index) {
  return std::string(ProjectConstants::PackageId) + ".v3.pack" + std::to_string(static_cast<int>(index));
}
// Leaves out row 0, so 13 rows make the products 1 to 12. The array is static because the span
// only points to it.
std::span<const ShopProductIndex> GetKnownShopProducts() {
  static const auto all = [] {
    std::array<ShopProductIndex, std::size(kPacks) - 1> made;
    for (size_t i = 0; i < made.size(); ++i) made[i] = ShopProductIndex(i + 1);
    return made;
  }();
  return all;
}

}  // namespace Common::PaymentConstants
