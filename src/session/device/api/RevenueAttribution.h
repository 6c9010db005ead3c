#pragma once

#include <string>

#include "base/Event.h"
#include "base/Object.h"

namespace Common {
struct ShopProduct;
}

namespace Features::Device {

struct ValidatedProductDescription {
  std::string PurchaseId;  ///< of the purchase's entry on this device
  bool IsFirstPurchase = false;
  std::string ZebPaymentsTransactionTicket;
  Ref<Common::ShopProduct> Product;
};

/// A finished purchase with the store's proof of it.
struct PurchaseToValidate {
  ValidatedProductDescription Description;
  std::string PublicKey;        ///< of the store's listing, Base64
  std::string Json, Signature;  ///< both empty where the store's receipt can't be read
  double Price = 0;
  std::string Currency;
};

/// Reports purchases to the attribution service, which checks their receipts one at a time.
class IPurchaseAttribution {
 public:
  virtual ~IPurchaseAttribution() = default;
  virtual void ValidatePurchase(PurchaseToValidate purchase) = 0;
  /// Once for each purchase, in their order: whether its receipt is valid.
  Event<bool, const ValidatedProductDescription&> ReceiptValidationFinished;
};

}  // namespace Features::Device
