/*
 * Carries a purchase from the first checks to the goods. A transaction is opened where the product
 * needs one, its entry is stored, the store is asked for payment, and the finalizer checks the
 * store's response. _purchasing holds a slot for each running purchase by product name: the slot
 * blocks a second purchase of that product, and SetStoreResponseResult puts the response there for
 * the waiting coroutine. Responses for which nobody waits are settled without a screen.
 */
#include "store/purchase/flow/PaymentsPurchaseController.h"

#include "base/FrameLoop.h"
#include "base/Timeout.h"
#include "common/player/purchases/ShopProducts.h"

namespace Features::Payments {

using Common::ShopProductOrigin;

bool PaymentsPurchaseController::CanPurchaseProduct(const Ref<ShopProduct>& product) const {
  if (!product) return false;
  // A product the store has no information on is turned down here, before a transaction is opened.
  if (!_use.Executor->GetProductInfo(product->ProductName).IsSuccessful) {
    _use.Analytics->LogUnregisteredProductOnPurchase(product->ProductName);
    return false;
  }
  if (product->Origin == ShopProductOrigin::UNDEFINED) {
    _use.Analytics->LogUnknownOriginOfPurchaseError(product->ProductName);
    return false;
  }
  // Without the key the receipt would be refused after the player has paid.
  return product->Origin != ShopProductOrigin::CLIENT || !_use.Receipts->PublicKey().empty();
}

bool PaymentsPurchaseController::IsBusyWith(const std::string& productName) const {
  if (_purchasing.contains(productName)) {
    _use.Analytics->LogStartPurchasingFailed("PURCHASING_IS_ALREADY_IN_PROCESS", productName);
    return true;
  }
  // The product may also be busy outside this controller, with a restored transaction or a payment
  // still pending in the store.
  return _use.Finalizer->IsTransactionAlreadyInRestoringProcess(productName) ||
         _use.Executor->HasPendingPurchase(productName);
}

Task<PurchasingResultDescription> PaymentsPurchaseController::PurchaseShopProduct(PurchaseRequest request,
                                                                                  CancellationToken token) {
  using enum PurchasingErrorResult;
  auto product = request.Product ? request.Product : std::make_shared<ShopProduct>();
  auto name = product->ProductName;
  _logger->Debug("Start purchasing product " + name);
  if (!CanPurchaseProduct(request.Product)) {
    co_return PurchasingResultDescription::Failed(PurchaseWasFailedButUserWasNotCharged, product);
  }
  if (IsBusyWith(name)) co_return PurchasingResultDescription::Failed(StoreIsNotPurchasable, product);

  // Creates the empty slot. Nothing is awaited between the busy check and this line, so no second
  // purchase of the product can slip in between.
  _purchasing[name];
  try {
    auto result = co_await Purchase(std::move(request), token);
    _purchasing.erase(name);
    co_return result;
  } catch (...) {
    // The slot must be gone before the response is passed on. SetStoreResponseResult then finds
    // nobody waiting and settles it, instead of putting it back into the slot.
    auto response = _purchasing.extract(name).mapped();
    // If the screen is cancelled after the store has answered, a paid purchase goes on in the
    // background.
    if (response && IsCancellation(std::current_exception())) SetStoreResponseResult(*response);
    throw;
  }
}

Task<PurchasingResultDescription> PaymentsPurchaseController::Purchase(PurchaseRequest request,
                                                                       CancellationToken token) {
  auto product = request.Product;
  auto entry = co_await CreateTransaction(request, token);
  _logger->Debug(std::string("Transaction created ") + (entry ? "True" : "False"));
  // The last point at which cancelling keeps the store from being asked for payment.
  token.ThrowIfCancelled();
  if (!entry) {
    co_return PurchasingResultDescription::Failed(PurchasingErrorResult::PurchaseWasFailedButUserWasNotCharged,
                                                  product);
  }

  _use.Executor->MakeRequest({StoreRequestType::PurchaseProduct, {product}});
  _use.Analytics->LogPurchaseStartedEvent(*entry);
  // The reference stays valid while purchases of other products enter and leave the map.
  auto& response = _purchasing.at(product->ProductName);
  co_await WaitUntil([&] { return response.has_value(); }, token);
  if (!response->IsSuccess()) {
    co_return PurchasingResultDescription::Failed(ProcessStoreFailure(entry, response->Error), product);
  }
  constexpr double kLongestCheck = 10;  // seconds; then the payment goes on without its screen, and the map tells of it
  // Ends with the caller's token or after ten seconds, whichever comes first.
  auto check = CancellationSource::Linked({token});
  CancelAfter(check, kLongestCheck);
  try {
    auto result = co_await _use.Finalizer->CheckForScreen(*response, request.UseDefaultAnimation, check.Token());
    _logger->Debug("Verified on server with result " + ToText(result.Result));
    co_return result;
  } catch (const OperationCanceled&) {
    // Tells the two apart: if the caller cancelled, this throws; if only the time ran out, the
    // payment goes on below. A check that needs 12 seconds is cut off at 10 and started again in
    // the background.
    token.ThrowIfCancelled();
  }
  _use.Finalizer->CheckInBackground(*response);
  co_return PurchasingResultDescription::Failed(PurchasingErrorResult::PurchaseWasFailedAndRecoveryWillProceed,
                                                product);
}

Task<PurchaseEntry> PaymentsPurchaseController::CreateTransaction(PurchaseRequest request, CancellationToken token) {
  auto ticket = request.TransactionTicket.value_or("");
  // A ticket that came with the request is used as it is. Otherwise only ZEB_PAYMENTS products get
  // a transaction, and a CLIENT product keeps an empty ticket.
  if (!request.TransactionTicket && request.Product->Origin == ShopProductOrigin::ZEB_PAYMENTS) {
    std::optional<std::int64_t> opened;
    try {
      auto call = _use.Validator->CreateTransaction(request.Product->PaymentPageAttributeId, token);
      // Only a timeout is handled here; other exceptions reach PurchaseShopProduct, which frees
      // the slot and throws them on.
      opened = co_await WithTimeout(std::move(call));
    } catch (const TimedOut&) {  // nothing is charged for a transaction alone
    }
    if (!opened) co_return nullptr;
    ticket = std::to_string(*opened);
  }
  // The store holds no payment for this product, so an older entry of it is one that was never paid.
  auto entry = Common::CreateEntry(ticket, request.Product, request.AdditionalData, request.Source.PurchaseSourceType,
                                   request.Source.SourceUuid);
  // Stored before the store is asked for payment, so that a payment that arrives in a later run
  // still finds its entry.
  _use.Purchases->AddPaid(entry);
  co_return entry;
}

PurchasingErrorResult PaymentsPurchaseController::ProcessStoreFailure(const PurchaseEntry& entry,
                                                                      const std::string& reason) {
  using enum Engine::PurchaseFailureReason;
  // Empty for a reason that isn't in the enum. Such a failure matches neither case below, so the
  // entry stays and no event is logged.
  auto known = FromText<Engine::PurchaseFailureReason>(reason);
  // After any other failure the store may still deliver a payment.
  if (known == UserCancelled || known == PaymentDeclined) _use.Purchases->RemovePaid(entry);
  if (known == UserCancelled) {
    _use.Analytics->LogPurchaseCancelledEvent(*entry);
    return PurchasingErrorResult::PurchaseWasCancelled;
  }
  if (known) _use.Analytics->LogPurchaseFailedEvent(*entry, reason);
  return PurchasingErrorResult::PurchaseWasFailedButUserWasNotCharged;
}

void PaymentsPurchaseController::SetStoreResponseResult(const StoreResponse& response) {
  // Relies on the store's product id being the product's name, which is the key of the slots.
  if (auto waiting = _purchasing.find(response.ProductId); waiting != _purchasing.end()) {
    waiting->second = response;
  } else if (response.IsSuccess()) {
    // Reached when the purchase's coroutine has ended, or when none was started in this run.
    _use.Finalizer->CheckInBackground(response);
  } else {
    _use.Purchases->RemovePaid(_use.Purchases->FindPaid(response.ProductId));
  }
}

}  // namespace Features::Payments
