/*
 * Reports one visit to the shop as analytics events. The impression must come first: it makes a
 * new appearance id and stores the page's ids, the source and the opening time in the object. The
 * purchase and exit events read that state back, so that they can be matched with their
 * impression. The static helpers turn prices and the promotion's name into the text that the
 * events carry.
 */
#include "store/shop/StoreAnalytics.h"

#include <cstdio>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "common/analytics/EventFields.h"
#include "common/numbers/ScientificNotation.h"
#include "common/texts/UpperCaseGuid.h"

namespace Features::Store {

/// At most two decimals, and no zeros at their end.
static std::string ShortDecimal(double value, const std::string& separator) {
  // The text starts with two decimals and then loses the zeros at its end. In 9.90 the point is at
  // 1 and the last character other than 0 at 2, so one decimal stays: 9.9. In 10.00 that search
  // stops at the point itself, the fraction is empty and the separator goes with it: 10.
  char digits[32];
  std::snprintf(digits, sizeof digits, "%.2f", value);
  std::string text = digits;
  auto point = text.find('.');
  // Infinity and not-a-number are printed without a point.
  if (point == text.npos) return text;
  auto fraction = text.substr(point + 1, text.find_last_not_of('0') - point);
  return text.substr(0, point) + (fraction.empty() ? "" : separator + fraction);
}

// Follows the current number format, so the decimal sign can differ between players. The price of
// the first presented offer is sent with a fixed point instead.
static std::string LocalDecimal(double value) {
  return ShortDecimal(value, Common::ScientificNotation::CurrentSeparators().Decimal);
}

// The area goes before the page: a static picture gives s_ and its name, a payment page with a
// product gives p_ and the product's page id. A payment page without a product is logged and falls
// through to the page's own name, or to n/a where that is empty.
static std::string PromotionNameOf(const Payments::AdditionalDataDto& page,
                                   const std::optional<MonetizationAreaData>& area) {
  if (area && !area->IsPaymentPage()) return "s_" + area->Config.PromotionName;
  if (area && area->Product) return "p_" + std::to_string(area->Product->PaymentPageId);
  if (area) {
    GetLogger<StoreAnalytics>()->Warning("Monetization area page is paymentPage but not has products. check config!");
  }
  return page.PromotionName.empty() ? "n/a" : page.PromotionName;
}

void StoreAnalytics::LogStoreImpression(const Payments::ShopProductsReceivedResultDescription& page,
                                        const std::optional<MonetizationAreaData>& area,
                                        Common::PurchaseSourceType source) {
  auto& products = page.ShopProducts;
  _appearanceId = Common::NewUpperCaseGuid();
  _storeOpenTime = FrameLoop::Main().Now();
  _openStoreId = page.AdditionalData.OpenStoreOptionId;
  _segmentId = page.AdditionalData.SegmentId;
  _offersCount = std::int32_t(products.size());
  _source = source;

  // Where no product has this option, the event carries index 0 and price 0.
  auto first = std::ranges::find(products, _openStoreId, &Common::ShopProduct::PaymentPageOptionId);
  bool hasFirst = first != products.end();
  // The first product with a multiplier speaks for the whole page; without one the event says 0.
  auto multiplied = std::ranges::find_if(products, [](auto& product) { return product->PromoCodeMultiplier > 0; });
  _stream->SendAuthorized(
      _events->Create("store_impression")
          .With(Common::PurchaseEventFields::AppearanceId, _appearanceId)
          .With("background", "default")
          .With(Common::PlayerDataEventFields::SegmentId, _segmentId)
          .With("open_store_id", _openStoreId)
          .With("count_offers_in_store", _offersCount)
          .With("first_ind_presented_offer", hasFirst ? int(first - products.begin()) : 0)
          .With("first_presented_offer_denom", ShortDecimal(hasFirst ? (*first)->EstimatedCostInUsd : 0, "."))
          .With(Common::PurchaseEventFields::PromotionName, PromotionNameOf(page.AdditionalData, area))
          .With(Common::PurchaseEventFields::PurchaseSourceType, source)
          .With("promo_code_badge", 0)
          .With("credits_promo_code_multiplier",
                LocalDecimal(multiplied == products.end() ? 0 : (*multiplied)->PromoCodeMultiplier)));
}

EventStream::Event StoreAnalytics::Begin(const char* name) const {
  return _events->Create(name)
      .With(Common::PurchaseEventFields::AppearanceId, _appearanceId)
      .With(Common::PlayerDataEventFields::SegmentId, _segmentId)
      .With("open_store_id", _openStoreId);
}

// Counts from the last impression and rounds to the nearest millisecond: 2.5 seconds give 2500.
std::int64_t StoreAnalytics::MillisecondsInStore() const {
  return std::llround((FrameLoop::Main().Now() - _storeOpenTime) * 1000);
}

// The result must hold its product, since the price is read from it. For the area's product the
// index is -1.
void StoreAnalytics::LogStorePurchaseConsumed(const Payments::PurchasingResultDescription& purchase, int offerIndex,
                                              Seen seen) const {
  _stream->SendAuthorized(
      Begin("store_purchase_consumed")
          .With("count_offers_in_store", _offersCount)
          .With(Common::PurchaseEventFields::PurchaseSourceType, _source)
          .With(Common::PurchaseEventFields::TransactionTicket, purchase.ZebPaymentsTransactionTicket)
          .With("denomination", LocalDecimal(purchase.ShopProduct->EstimatedCostInUsd))
          .With("most_left_viewed", seen.first)
          .With("most_right_viewed", seen.second)
          .With("offer_idx", offerIndex)
          .With("total_duration_in_store", MillisecondsInStore()));
}

void StoreAnalytics::LogStoreExit(Seen seen) const {
  _stream->SendAuthorized(Begin("store_exit")
                              .With("total_duration_in_store", MillisecondsInStore())
                              .With("most_left_viewed", seen.first)
                              .With("most_right_viewed", seen.second));
}

}  // namespace Features::Store
