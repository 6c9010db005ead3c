/*
 * Turns the server's list of products into places on the shop's strip and into the texts and marks
 * of each product. The constructor walks the list once to give out columns, then numbers the
 * products by price, which needs the whole list. The lookups afterwards rely on columns never
 * going down along the list.
 */
#include "store/shop/StoreLayout.h"

#include <set>

#include "common/numbers/ScientificNotation.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Store {

static constexpr float kBigPackY = 900, kSmallPackY = 855, kSmallPackSecondY = 428;

// Sets keep each price once, so equal prices share a number. A bundle counts the distinct bundle
// prices above its own, a pack the distinct pack prices below: 5, 10 and 20 give 2, 1, 0 for
// bundles and 0, 1, 2 for packs.
static void NumberByPrice(std::vector<StoreProductDisplayData>& products) {
  std::set<double> bundlePrices, packPrices;
  for (auto& each : products) (each.IsBundle ? bundlePrices : packPrices).insert(each.Product->EstimatedCostInUsd);
  for (auto& each : products) {
    double price = each.Product->EstimatedCostInUsd;
    each.PriceIndex = int(each.IsBundle ? std::distance(bundlePrices.upper_bound(price), bundlePrices.end())
                                        : std::distance(packPrices.begin(), packPrices.find(price)));
  }
}

StoreLayout::StoreLayout(const ShopProducts& products, float leftOffset) {
  bool isSecondSlotFree = false;
  for (auto& product : products) {
    bool isBundle = Payments::IsBundlePack(*product);
    // Only a pack right after a pack that opened a column goes into the second slot. A bundle
    // closes the column before it, and a third pack in a row opens a new one: three packs stand in
    // columns 0, 0, 1.
    bool takesSecondSlot = isSecondSlotFree && !isBundle;
    if (!takesSecondSlot) ++ColumnsCount;
    isSecondSlotFree = !isBundle && !takesSecondSlot;
    int column = ColumnsCount - 1;
    float y = isBundle ? kBigPackY : takesSecondSlot ? kSmallPackSecondY : kSmallPackY;
    Products.push_back({product, int(Products.size()), column, {leftOffset + kColumnWidth * column, y}, isBundle});
  }
  NumberByPrice(Products);
}

int StoreLayout::ColumnOfOption(std::int64_t optionId) const {
  int column = 0;
  // The loop runs to the end on purpose of the result: a later match replaces an earlier one.
  for (auto& each : Products) {
    if (each.Product->PaymentPageOptionId == optionId) column = each.Column;
  }
  return column;
}

// With products in columns 0, 0, 1, 2 the columns 0 to 1 give the indexes 0 and 2. An empty layout
// gives 0 and 0.
std::pair<int, int> StoreLayout::ProductsIn(int mostLeftColumn, int mostRightColumn) const {
  std::optional<int> first;
  int last = 0;
  for (auto& each : Products) {
    if (!first && each.Column >= mostLeftColumn) first = each.Index;
    if (each.Column <= mostRightColumn) last = each.Index;
  }
  return {first.value_or(0), last};
}

StoreProductViewData::StoreProductViewData(const StoreProductDisplayData& placed)
    : PriceIndex(placed.PriceIndex),
      IsBundle(placed.IsBundle),
      IsSale(placed.Product->CoinsDiscountPercentage > 0),
      HasCoupon(placed.Product->PromoCodeMultiplier > 0) {
  using Common::ScientificNotation::SetScientificNotationString;
  auto& product = *placed.Product;
  PriceText = Payments::GetPriceText(product);
  CoinsText = SetScientificNotationString(product.Coins);
  CoinsWithoutDiscountText = SetScientificNotationString(product.CoinsWithoutDiscount);
  if (product.VipPoints > 0) VipPointsText = SetScientificNotationString(product.VipPoints);
  if (product.AdditionalData && !HasCoupon) {  // a coupon's mark takes the place of both
    IsMostPopular = product.AdditionalData->MostPopular;
    IsBestValue = product.AdditionalData->BestValue;
  }
  // Only the place in the array tells one benefit from another, so the order has to stay as the
  // header gives it.
  Benefits = {product.FreePlus5,
              product.FreeRound,
              product.FreeUndo,
              product.FreeWild,
              product.PowerUpRemoveCards,
              product.PowerUpClearPlayables,
              product.PowerUpWildDrop,
              product.PowerUpRemoveBombs,
              product.PowerUpRemoveValueChangers,
              product.PowerUpRemoveCodeBreakers};
}

}  // namespace Features::Store
