#pragma once
#include <cstdint>

#include "base/Object.h"

namespace Common {
struct PurchaseData;
}

namespace Features::Payments {

class IPurchaseCountController {
 public:
  virtual ~IPurchaseCountController() = default;
  /// Counts the purchases for money; never below the length of the older list of purchases.
  virtual std::int32_t PurchasesCount() = 0;
  /// Adds it to the older list.
  virtual void AddPurchase(Ref<Common::PurchaseData> purchaseData) = 0;
  /// Nothing for a player who never paid.
  virtual void IncrementLevelsWonSinceLastPurchase() = 0;
  virtual void IncrementPurchasesCount() = 0;
};

}  // namespace Features::Payments
