/*
 * Runs purchases that cost nothing, which have a server ticket but no store receipt.
 * ContinuePurchaseShopProductTransaction records the entry and asks the server for its verdict,
 * but grants nothing. The goods come from TryConsumeShopProduct, which finds the entry again
 * through OpenPurchases. An entry is removed when the server closes the transaction or when its
 * grant has been saved.
 */
#include "store/purchase/free/FreePaymentsFacade.h"

#include "common/player/purchases/ShopProducts.h"
#include "store/purchase/api/ShopProductExtensions.h"

namespace Features::Payments {

// The grant is stored and looked up under this text, so a change to it would make earlier grants
// unrecognisable and open entries could be granted again.
static std::string FreePaymentIdOf(const Common::LocalPurchaseDataEntry& entry) {
  return "ticket " + entry.ZebPaymentsTransactionTicket;
}

static StoreProductInfo FreePriceOf(const ShopProduct& product) {
  return {true, 0, std::to_string(product.CurrencyId)};
}

Task<PurchasingResultDescription> FreePaymentsFacade::ContinuePurchaseShopProductTransaction(FreeTransactionData data,
                                                                                             CancellationToken token) {
  auto& ticket = data.TransactionTicket;
  // An empty ticket is passed on as 0, while any other text that isn't wholly a number is an
  // error, raised before an entry exists.
  auto number = ticket.empty() ? 0 : ParseTicket(ticket);
  if (!number) throw ArgumentError("The ticket is no number.", "TransactionTicket");
  auto entry = Common::CreateEntry(ticket, data.ShopProduct, {}, data.PurchaseSourceData.PurchaseSourceType,
                                   data.PurchaseSourceData.SourceUuid);
  // Added before the server is asked, so the purchase is still listed as open if the wait below is
  // broken off.
  _use.Purchases->AddFree(entry);
  _use.Analytics->LogPurchaseStartedEvent(*entry);
  auto answer = co_await _use.Validator->GetTransactionStatus(*number, token);

  PurchasingResultDescription result{PurchasingResult::Rewarded, {}, data.ShopProduct};
  auto status = GetPaymentTransactionUpdateStatus(answer.Status);
  if (status == PaymentTransactionStatus::REWARD_IS_REQUIRED) {
    _use.Purchases->SaveStatus(*entry, status, answer.Status);
    _use.Analytics->LogPurchasedEvent(*entry, FreePriceOf(*data.ShopProduct));
    // The verdict is saved already, so without a sync only the result changes: the entry stays
    // open and can be consumed later.
    if (!co_await _use.Record->WaitForSync(token)) {
      result = result.Failed(PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed, data.ShopProduct);
    }
  } else if (status == PaymentTransactionStatus::SHOULD_BE_CLOSED) {
    _use.Purchases->RemoveFree(ticket);
    _use.Analytics->AppLogTransactionShouldBeClosedReceived(*entry);
    result = result.Failed(PurchasingErrorResult::PurchaseWasCancelled, data.ShopProduct);
  } else {
    // Undecided, for instance PENDING or IN_PROCESS after the last attempt. The entry stays with
    // its status.
    _use.Purchases->SaveStatus(*entry, status, answer.Status);
    _use.Analytics->LogActualizeTransactionFailedEvent(*entry);
    result = result.Failed(PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed, data.ShopProduct);
  }
  result.ShouldBeConsumed = ShouldProductFromGroupBeConsumedAutomatically(*data.ShopProduct);
  result.ZebPaymentsTransactionTicket = ticket;
  _use.Analytics->LogPurchaseFinishedEvent(*entry);
  co_return result;
}

std::vector<PurchaseEntry> FreePaymentsFacade::OpenPurchases() {
  auto open = _use.Purchases->Free();
  // A run may have ended between a grant and the removal of its entry.
  std::erase_if(open, [this](auto& entry) {
    // Hides granted entries from callers even while the grants are unsaved, but removes them only
    // after the save, so that an unsaved grant isn't lost along with its entry.
    if (!_use.Purchases->WasGranted(FreePaymentIdOf(*entry))) return false;
    if (_use.Purchases->AreGrantsSaved()) _use.Purchases->RemoveFree(entry->ZebPaymentsTransactionTicket);
    return true;
  });
  return open;
}

bool FreePaymentsFacade::TryConsumeShopProduct(const Ref<ShopProduct>& product) {
  if (!product) {
    _use.Analytics->LogConsumeFailedProductIsNull();
    _logger->Warning("Shop product is null in ConsumeShopProduct");
    return false;
  }
  // Compares group, page and option instead of the object, so a screen may pass its own copy of
  // the product. If several open entries match, the first is taken.
  auto placeOf = [](const ShopProduct& of) {
    return std::tuple(of.GroupType, of.PaymentPageId, of.PaymentPageOptionId);
  };
  auto entries = OpenPurchases();
  auto found = std::ranges::find(entries, placeOf(*product), [&](auto& entry) { return placeOf(*entry->Product); });
  if (found == entries.end()) {
    _use.Analytics->LogConsumeFailedLocalDataIsNull(product->ProductName);
    _logger->Warning("localPurchaseDataEntry is not found in ConsumeShopProduct for shopProduct " +
                     product->ProductName);
    return false;
  }
  if (_use.Record->IsInDoubt()) return false;  // the map shows it later
  auto& entry = **found;
  _use.Purchases->GrantOnce(FreePaymentIdOf(entry), [&] { _use.Rewards->AddRewards(entry, false); });
  _use.Analytics->LogConsumedEvent(entry, FreePriceOf(*entry.Product));
  // If the save hasn't succeeded, the entry stays, and a later OpenPurchases removes it or, should
  // the grant be lost, offers it again.
  if (_use.Purchases->AreGrantsSaved()) _use.Purchases->RemoveFree(entry.ZebPaymentsTransactionTicket);
  return true;
}

}  // namespace Features::Payments
