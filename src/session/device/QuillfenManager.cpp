/*
 * Queues purchases and validates the front one; each answer, from the kit or from a failed
 * handover, reports that purchase and starts the next.
 */
#include "session/device/QuillfenManager.h"

#include <fmt/format.h>

namespace Features::Device {

QuillfenManager::QuillfenManager(Ref<Engine::IAttributionKit> kit)
    : _kit(std::move(kit)),
      _answers(_kit->ReceiptValidationFinished.Subscribe([this](bool isValid) { OnValidationFinished(isValid); })) {}

void QuillfenManager::ValidatePurchase(PurchaseToValidate purchase) {
  _purchases.push_back(std::move(purchase));
  if (_purchases.size() == 1) ValidateOldest();
}

void QuillfenManager::ValidateOldest() {
  auto& purchase = _purchases.front();
  if (!_kit->IsStarted() || purchase.Json.empty()) return OnValidationFinished(false);
  _kit->ValidateAndSendPurchase(
      {purchase.PublicKey, purchase.Signature, purchase.Json, fmt::format("{}", purchase.Price), purchase.Currency});
}

void QuillfenManager::OnValidationFinished(bool isValid) {
  if (_purchases.empty()) return;
  // The purchase leaves the queue only after the event: a handler that adds another then finds the
  // queue occupied and doesn't start a second validation.
  ReceiptValidationFinished.SafeInvoke(isValid, _purchases.front().Description);
  _purchases.pop_front();
  if (!_purchases.empty()) ValidateOldest();
}

}  // namespace Features::Device
