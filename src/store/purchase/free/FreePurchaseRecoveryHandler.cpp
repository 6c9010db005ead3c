/*
 * Runs open free purchases through the payments facade again, once at Initialize and once at each
 * resume. StartRecovery launches one detached RecoverProduct per open entry. These share
 * _recovering, the tickets in flight, and _recovered, the rewarded entries that wait to be
 * dequeued.
 */
#include "store/purchase/free/FreePurchaseRecoveryHandler.h"

#include "base/FrameLoop.h"

namespace Features::Payments {

Task<> FreePurchaseRecoveryHandler::Initialize() {
  _pauses = _use.Lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (!isPaused) StartRecovery();
  });
  StartRecovery();
  return {};
}

void FreePurchaseRecoveryHandler::StartRecovery() {
  for (auto& entry : _use.Payments->OpenPurchases()) {
    // Skips tickets in flight and entries already queued, so that repeated resumes don't queue a
    // purchase twice.
    if (_recovering.contains(entry->ZebPaymentsTransactionTicket) || std::ranges::count(_recovered, entry)) continue;
    RecoverProduct(entry).Forget();
  }
}

Task<> FreePurchaseRecoveryHandler::RecoverProduct(PurchaseEntry entry) {
  // The destructor runs on each way out of the coroutine, an exception included, so a later
  // StartRecovery can retry the ticket.
  struct Mark {
    std::set<std::string>& Tickets;
    std::string Ticket;
    ~Mark() { Tickets.erase(Ticket); }
  } mark{_recovering, entry->ZebPaymentsTransactionTicket};
  _recovering.insert(mark.Ticket);
  auto token = _use.Lifetime->Token();
  co_await WaitUntil([this] { return _use.Record->IsCertain(); }, token);
  // Asked again after the wait, during which the entry may have been consumed.
  if (!IsOpen(entry)) co_return;
  auto result = co_await _use.Payments->ContinuePurchaseShopProductTransaction(
      {entry->Product, {entry->PurchaseSourceType}, mark.Ticket}, token);
  if (result.Result != PurchasingResult::Rewarded) co_return;
  _recovered.push_back(entry);
  ProductTransactionRestored.SafeInvoke();
}

bool FreePurchaseRecoveryHandler::IsOpen(const PurchaseEntry& entry) const {
  return std::ranges::count(_use.Purchases->Free(), entry) > 0;
}

bool FreePurchaseRecoveryHandler::HasRestoredProductInQueue() const {
  return !_use.Record->IsInDoubt() && std::ranges::any_of(_recovered, [this](auto& entry) { return IsOpen(entry); });
}

Ref<ShopProduct> FreePurchaseRecoveryHandler::DequeueRestoredProduct() {
  // Drops consumed entries first, so the front is still open.
  std::erase_if(_recovered, [this](auto& entry) { return !IsOpen(entry); });
  if (_recovered.empty()) return nullptr;
  auto product = _recovered.front()->Product;
  _recovered.pop_front();
  return product;
}

}  // namespace Features::Payments
