#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Task.h"

namespace Engine {

enum class InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

enum class PurchaseFailureReason {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
};

struct StoreProduct {
  std::string Title, PriceText, Currency;
  double Price = 0;
};

struct StorePurchase {
  std::string ProductId, TransactionId;
  std::string Receipt;  ///< a JSON object whose "Payload" is in the store's own form
};

/// The store that takes the player's money. All products are consumable. Main thread only.
class IAppStore {
 public:
  virtual ~IAppStore() = default;
  /// Tells the reason where it failed. The purchases that were never confirmed follow it.
  Event<std::optional<InitializationFailureReason>> Initialized;
  /// The player was charged. The purchase comes again after every initialization until it is confirmed.
  Event<const StorePurchase&> Purchased;
  Event<const std::string&, PurchaseFailureReason> PurchaseFailed;

  virtual void Initialize(const std::vector<std::string>& productIds) = 0;
  /// Asks for more products; answers with the reason where that failed.
  virtual Task<std::optional<InitializationFailureReason>> FetchProducts(std::vector<std::string> productIds) = 0;
  /// None for a product that wasn't asked for, or that the store doesn't sell.
  virtual const StoreProduct* Find(const std::string& productId) const = 0;
  virtual void Purchase(const std::string& productId) = 0;
  virtual bool HasPendingPurchase(const std::string& productId) const = 0;
  virtual void ConfirmPendingPurchase(const std::string& productId) = 0;
};

}  // namespace Engine
