#pragma once
#include <array>

#include "engine/scene/Node.h"
#include "store/purchase/api/PaymentRecords.h"

// Where the shop's products stand, and what each shows. Lengths are units of the shop's stage.
namespace Features::Store {

using Common::ShopProduct;
using Payments::ShopProducts;

inline constexpr float kColumnWidth = 482;
inline constexpr float kMonetizationOffset = 336;  ///< kept free at the left for the promotion area
/// Stands for the area's product where others have their index.
inline constexpr int kMonetizationAreaProductIndex = -1;

struct StoreProductDisplayData {
  Ref<ShopProduct> Product;
  int Index = 0, Column = 0;
  Engine::vec2 Position{0};  ///< of the upper left corner
  bool IsBundle = false;
  int PriceIndex = 0;  ///< chooses the picture: bundles count from the dearest, packs from the cheapest
};

struct StoreLayout {
  /// A bundle has a column to itself; two packs that follow each other share one.
  StoreLayout(const ShopProducts& products, float leftOffset);
  StoreLayout() = default;

  /// The column of the last product with this option, or the first column where there is none.
  int ColumnOfOption(std::int64_t optionId) const;
  /// The indexes of the first and the last product in these columns.
  std::pair<int, int> ProductsIn(int mostLeftColumn, int mostRightColumn) const;

  std::vector<StoreProductDisplayData> Products;
  int ColumnsCount = 0;
};

struct StoreProductViewData {
  explicit StoreProductViewData(const StoreProductDisplayData& placed);

  int PriceIndex;
  bool IsBundle, IsSale, HasCoupon, IsMostPopular = false, IsBestValue = false;
  std::string PriceText, CoinsText, CoinsWithoutDiscountText;
  std::string VipPointsText;  ///< empty without points
  /// Five more cards, rounds, undos, wilds, then the six power-ups.
  std::array<std::int64_t, 10> Benefits;
};

}  // namespace Features::Store
