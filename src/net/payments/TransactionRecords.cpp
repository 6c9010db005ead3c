/*
 * Ties the members of the transaction records to the field names of the services' answers. The
 * records nest: a status holds the info, the info holds the details, and the details hold one
 * bundle record for each SKU, so each Describe lists only its own level. A name given here has to
 * match the service's spelling, whatever the member is called.
 */
#include "net/payments/TransactionRecords.h"

namespace Zeb::Payments {

void Transaction::Describe(Fields<Transaction>& f) {
  f("status", &Transaction::Status);
  f("transactionTicket", &Transaction::TransactionTicket);
}

void TransactionBundleInfo::Describe(Fields<TransactionBundleInfo>& f) {
  using T = TransactionBundleInfo;
  f("quantity", &T::Quantity);
  f("paymentMultiplier", &T::PaymentMultiplier);
  f("saleDiscount", &T::SaleDiscount);
  f("quantityWithoutDiscount", &T::QuantityWithoutDiscount);
  f("rewarded", &T::Rewarded);
  f("additionalData", &T::AdditionalData);
  f("rewardResult", &T::RewardResult);
}

void TransactionDetails::Describe(Fields<TransactionDetails>& f) {
  using T = TransactionDetails;
  f("transactionSourceTypeId", &T::TransactionSourceTypeId);
  f("paymentPageId", &T::PaymentPageId);
  f("paymentOptionId", &T::PaymentOptionId);
  f("paymentPageTypeId", &T::PaymentPageTypeId);
  f("paymentPageAttributeId", &T::PaymentPageAttributeId);
  f("userId", &T::UserId);
  f("cost", &T::Cost);
  f("srPoints", &T::SrPoints);
  f("totalRewards", &T::TotalRewards);
  f("offer", &T::Offer);
  f("bundleDetails", &T::BundleDetails);
}

void TransactionInfo::Describe(Fields<TransactionInfo>& f) {
  f("transactionTicket", &TransactionInfo::TransactionTicket);
  // Here the names differ: Details is "transactionDetails" to the service, as Info below is
  // "transactionInfo".
  f("transactionDetails", &TransactionInfo::Details);
}

void TransactionStatus::Describe(Fields<TransactionStatus>& f) {
  f("status", &TransactionStatus::Status);
  f("transactionInfo", &TransactionStatus::Info);
}

}  // namespace Zeb::Payments
