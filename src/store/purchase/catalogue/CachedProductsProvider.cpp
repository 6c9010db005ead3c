/*
 * Fills the dynamic shop when the payment service gives no products, either with the page stored
 * last or with packs built from a list of known products and the player's level. For other groups
 * both sources give an empty page, and Update stores nothing. Stored pages are read and written
 * whole, under a key made from the group.
 */
#include "store/purchase/catalogue/CachedProductsProvider.h"

#include "common/player/purchases/PaymentConstants.h"
#include "common/player/purchases/ShopProducts.h"
#include "common/player/queries/CropQueries.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::Payments {

static constexpr int kCreditsRewardPerShopFactor = 1000;

static bool IsCachedGroup(ShopProductsGroupType group) { return group == ShopProductsGroupType::DYNAMIC_SHOP; }
static std::string CacheKeyOf(ShopProductsGroupType group) { return "StoreProductsCache_" + ToText(group); }

void PaymentPageDescription::Describe(Fields<PaymentPageDescription>& f) {
  f("ShopProducts", &PaymentPageDescription::ShopProducts);
  f("AdditionalData", &PaymentPageDescription::AdditionalData);
  f("PageId", &PaymentPageDescription::PageId);
  f("GroupType", &PaymentPageDescription::GroupType);
}

void CachedProductsProvider::Update(ShopProductsGroupType groupType, const PaymentPageDescription& page) {
  if (IsCachedGroup(groupType)) _use.Store->SetAsync(CacheKeyOf(groupType), page).Forget();
}

PaymentPageDescription CachedProductsProvider::GetPaymentPageFromCache(ShopProductsGroupType groupType) const {
  if (!IsCachedGroup(groupType)) return {};
  auto page = _use.Store->Get<PaymentPageDescription>(CacheKeyOf(groupType)).value_or(PaymentPageDescription());
  // The loop below and the callers dereference each product, so null entries have to go first.
  std::erase(page.ShopProducts, nullptr);
  // With this origin a purchase opens no transaction on the server, whatever origin was stored.
  for (auto& product : page.ShopProducts) product->Origin = Common::ShopProductOrigin::CLIENT;
  return page;
}

PaymentPageDescription CachedProductsProvider::GetLocalProducts(ShopProductsGroupType groupType) const {
  auto player = _use.Player->Get();
  int factor = LevelCost::GetValueFromNodeRange(_use.ShopFactor->Config().ShopFactor.BaseConfig,
                                                Common::GetLatestLevel(*player, *player).Number());
  if (!IsCachedGroup(groupType) || factor <= 0) return {};
  PaymentPageDescription page{.GroupType = groupType};
  for (auto index : Common::PaymentConstants::GetKnownShopProducts()) {
    // A factor of 3 asks for 3 * 1000 = 3000 credits.
    auto product = Common::CreateProduct(groupType, index, factor * kCreditsRewardPerShopFactor, {});
    // Taken before the push, so the ids are positions: 0 for the first pack, 1 for the second.
    product->PaymentPageOptionId = std::ssize(page.ShopProducts);
    page.ShopProducts.push_back(product);
  }
  return page;
}

}  // namespace Features::Payments
