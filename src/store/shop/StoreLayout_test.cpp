/*
 * Checks the layout of the shop's strip, the picture numbers, the marks on a product and the rule
 * for showing the promotion area. Products are built from short strings of letters, so that each
 * expected place can be read against its letter.
 */
#include "store/shop/StoreLayout.h"

#include <doctest/doctest.h>

#include "store/shop/MonetizationArea.h"

using namespace Features::Store;

/// A letter for each product: "p" a pack, "B" a bundle. Their options count from 1.
static ShopProducts ProductsOf(std::string_view kinds, std::vector<double> prices = {}) {
  ShopProducts products;
  for (char kind : kinds) {
    auto product = std::make_shared<ShopProduct>();
    product->Coins = 1500;
    // The free wild is what makes a bundle of the product here; the expected places of B depend on
    // it.
    product->FreeWild = kind == 'B';
    // The size before the push is the new product's index, so a list of prices needs one for each
    // letter.
    product->EstimatedCostInUsd = prices.empty() ? 0 : prices[products.size()];
    product->PaymentPageOptionId = std::ssize(products) + 1;
    products.push_back(product);
  }
  return products;
}

TEST_CASE("two packs share a column only when they follow each other") {
  using Places = std::vector<Engine::vec2>;
  auto placesOf = [](std::string_view kinds, float offset) {
    Places places;
    for (auto& placed : StoreLayout(ProductsOf(kinds), offset).Products) places.push_back(placed.Position);
    return places;
  };
  // The second pack shares column 0, the bundle takes column 1 at 482, and the last pack opens
  // column 2 at 964.
  CHECK(placesOf("ppBp", 0) == Places{{0, 855}, {0, 428}, {482, 900}, {964, 855}});
  // The offset moves every column: 336 + 482 is 818, and 336 + 964 is 1300.
  CHECK(placesOf("pBp", kMonetizationOffset) == Places{{336, 855}, {818, 900}, {1300, 855}});

  // The columns are 0, 0, 1, 2, 2. Option 5 is the last product, and option 9 doesn't exist, so it
  // falls back to column 0.
  StoreLayout layout(ProductsOf("ppBpp"), 0);
  CHECK(layout.ColumnOfOption(5) == 2);
  CHECK(layout.ColumnOfOption(9) == 0);
  CHECK(layout.ProductsIn(1, 2) == std::pair(2, 4));
}

TEST_CASE("pictures go by price: bundles from the dearest, packs from the cheapest") {
  std::vector<int> indexes;
  for (auto& placed : StoreLayout(ProductsOf("BBBpp", {9.99, 19.99, 9.99, 30, 2}), 0).Products) {
    indexes.push_back(placed.PriceIndex);
  }
  // Both bundles at 9.99 have one dearer price above them and share picture 1.
  CHECK(indexes == std::vector{1, 0, 1, 1, 0});
}

TEST_CASE("a coupon takes a product's flag away") {
  auto placed = StoreLayout(ProductsOf("p"), 0).Products[0];
  placed.Product->AdditionalData = std::make_shared<Common::PaymentPageOptionAdditionalDataData>();
  placed.Product->AdditionalData->MostPopular = true;
  CHECK(StoreProductViewData(placed).IsMostPopular);
  placed.Product->PromoCodeMultiplier = 1.5;
  CHECK(!StoreProductViewData(placed).IsMostPopular);
}

TEST_CASE("the promotion area is active while it has offers, and its product where it sells one") {
  auto isActive = [](const char* type, const char* assetId, int offers) {
    return MonetizationAreaData{{.Type = type, .AssetId = assetId}, offers}.IsActive();
  };
  CHECK(isActive("STATIC", "a", -1));
  CHECK(isActive("STATIC", "", 3));
  // An unlimited area counts only with a picture, while a positive count does without one.
  CHECK(!isActive("STATIC", "", -1));
  CHECK(!isActive("STATIC", "a", 0));
  // Offers are left, but a payment page without a product has nothing to sell.
  CHECK(!isActive("PAYMENT_PAGE", "a", 3));
}
