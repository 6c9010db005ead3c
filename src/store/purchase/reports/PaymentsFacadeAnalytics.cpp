/*
 * Links two events: a finalized purchase is sent off for validation of its receipt, and the
 * verdict that comes back is turned into analytics and a purchase record. Initialize has to run
 * first, as it makes both subscriptions. The purchase description handed over in ValidatePurchase
 * carries the id, ticket, product and first-purchase mark that the second step relies on.
 */
#include "store/purchase/reports/PaymentsFacadeAnalytics.h"

#include "common/player/purchases/ShopProducts.h"
#include "session/sync/api/SyncFlags.h"

namespace Features::Payments {

Task<> PaymentsFacadeAnalytics::Initialize() {
  _finalized = _use.Payments->ProductPurchaseFinalized.Subscribe(this, &PaymentsFacadeAnalytics::ValidatePurchase);
  _validated = _use.Attribution->ReceiptValidationFinished.Subscribe(
      this, &PaymentsFacadeAnalytics::FinishReceiptValidationInQuillfen);
  return {};
}

void PaymentsFacadeAnalytics::ValidatePurchase(const FinalizedPurchaseInfo& purchase) {
  auto& entry = *purchase.LocalPurchaseDataEntry;
  // The inspector splits the receipt into pairs; the second half of each is what the attribution
  // service gets as JSON and signature.
  auto proof = _use.Receipts->ProofOf({.Type = StoreRequestType::PurchaseProduct, .Receipt = purchase.Receipt});
  _use.Attribution->ValidatePurchase(
      {.Description = {entry.PurchaseId, purchase.IsFirstPurchase, entry.ZebPaymentsTransactionTicket, entry.Product},
       .PublicKey = _use.Receipts->PublicKey(),
       .Json = proof.First.second,
       .Signature = proof.Second.second,
       .Price = purchase.ProductInfo.Price,
       .Currency = purchase.ProductInfo.Currency});
}

void PaymentsFacadeAnalytics::FinishReceiptValidationInQuillfen(bool success,
                                                                const Device::ValidatedProductDescription& purchase) {
  if (!success) _use.Analytics->LogInvalidIap(purchase);
  // Milestones count only for a first purchase that passed validation.
  if (success && purchase.IsFirstPurchase) {
    _use.Milestones->SendEventIapFirst(purchase.Product->ProductName);
    _use.Milestones->SendEventFtdInFirstTwoDays();
  }
  auto verdict = success ? Common::ValidationType::VALID : Common::ValidationType::INVALID;
  auto& ticket = purchase.ZebPaymentsTransactionTicket;
  // With the flag off, each verdict adds a record, an invalid one too. With it on, only a purchase
  // without a ticket is reported, so one with ticket "A1" leaves nothing here.
  if (!_use.Flags->IsActiveFeature(Common::FeaturesID::RemovePurchaseV2Data)) {
    auto record = Common::CreatePurchaseData(purchase.Product, std::int64_t(_use.Time->GetCurrentTime()), ticket,
                                             _use.DeviceInfo->GetPlatformType());
    record->ValidationType = verdict;
    _use.Count->AddPurchase(record);
  } else if (ticket.empty()) {
    _use.Analytics->LogFallbackPurchaseEvent(purchase, verdict);
  }
}

}  // namespace Features::Payments
