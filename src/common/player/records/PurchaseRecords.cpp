/*
 * Gives the JSON keys for purchases, payment page rewards and promos. Fields shared between
 * purchase records sit in one base table, which the fuller record pulls in before adding its own.
 * The key style changes from record to record, so each key has to be kept letter for letter.
 */
#include "common/player/records/PurchaseRecords.h"

namespace Common {

void BasicPurchaseData::Describe(Fields<BasicPurchaseData>& f) {
  f("packIndex", &BasicPurchaseData::PackIndex);
  f("credits", &BasicPurchaseData::Credits);
  f("timestamp", &BasicPurchaseData::Timestamp);
  // Written by name, though a number is still accepted on reading: a stored 2 comes back out as
  // "VALID". packIndex has no such conversion, so it can be read as "PIGGY" but is written as 19.
  f("validationType", &BasicPurchaseData::ValidationType).As(FieldTypes::ByName<Common::ValidationType>());
  f("packsVersion", &BasicPurchaseData::PacksVersion);
}
void PurchaseData::Describe(Fields<PurchaseData>& f) {
  // Without this call packIndex, credits and the other inherited fields would be missing from a
  // PurchaseData. A key added below must not repeat one of the base's.
  f.Base<BasicPurchaseData>();
  f("purchasedItem", &PurchaseData::PurchasedItem, Write::NotNull);
  f("zebPaymentsTransactionTicket", &PurchaseData::ZebPaymentsTransactionTicket, Write::NotNull);
  f("platformType", &PurchaseData::PlatformType);
}
void LocalPurchaseDataEntry::Describe(Fields<LocalPurchaseDataEntry>& f) {
  f("product", &LocalPurchaseDataEntry::Product, Write::NotNull);
  f("shopType", &LocalPurchaseDataEntry::ShopType);
  f("purchaseId", &LocalPurchaseDataEntry::PurchaseId, Write::NotNull);
  f("zebPaymentsTransactionTicket", &LocalPurchaseDataEntry::ZebPaymentsTransactionTicket, Write::NotNull);
  f("isConsumeInProgress", &LocalPurchaseDataEntry::IsConsumeInProgress);
  f("purchaseSourceType", &LocalPurchaseDataEntry::PurchaseSourceType);
  f("purchaseSourceUuid", &LocalPurchaseDataEntry::PurchaseSourceUuid, Write::NotNull);
  f("transactionStatus", &LocalPurchaseDataEntry::TransactionStatus);
  f("zebTransactionStatus", &LocalPurchaseDataEntry::ZebTransactionStatus);
  f("transactionStatusTime", &LocalPurchaseDataEntry::TransactionStatusTime);
  f("additionalData", &LocalPurchaseDataEntry::AdditionalData, Write::NotNull);
}
void LocalPurchaseData::Describe(Fields<LocalPurchaseData>& f) {
  // The key keeps an m prefix that the member lacks, and the freeItems key beside it has none.
  f("mItems", &LocalPurchaseData::Items, Write::NotNull);
  f("freeItems", &LocalPurchaseData::FreeItems, Write::NotNull);
}
void PaymentPageV2Reward::Describe(Fields<PaymentPageV2Reward>& f) {
  f.Base<PriceRange>();
  f("paymentPageTypeId", &PaymentPageV2Reward::PaymentPageTypeId);
  f("pinata", &PaymentPageV2Reward::Pinata, Write::NotNull);
  f("luckyWheel", &PaymentPageV2Reward::LuckyWheel, Write::NotNull);
  f("rewards", &PaymentPageV2Reward::Rewards, Write::NotNull);
}
void PromoData::Describe(Fields<PromoData>& f) {
  // Unlike the other records here, the promo keys begin with a capital and equal the member names
  // exactly.
  f("IsEnabled", &PromoData::IsEnabled);
  f("ShopType", &PromoData::ShopType);
  f("StartDate", &PromoData::StartDate);
  f("EndDate", &PromoData::EndDate);
  f("PackageName", &PromoData::PackageName, Write::NotNull);
  f("Percentages", &PromoData::Percentages, Write::NotNull);
  f("BadgeUrl", &PromoData::BadgeUrl, Write::NotNull);
  f("ShowPopupAndBadge", &PromoData::ShowPopupAndBadge);
}

}  // namespace Common
