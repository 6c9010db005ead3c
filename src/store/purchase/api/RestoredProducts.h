#pragma once
#include "base/Event.h"
#include "common/player/records/ShopProduct.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/State.h"

namespace Common {

/// Products that were paid for while no screen waited for them. A class with such a queue is bound under this, the one
/// to serve first before the others.
struct IRestoredProducts {
  virtual ~IRestoredProducts() = default;
  virtual bool HasRestoredProductInQueue() const = 0;
  virtual Ref<ShopProduct> DequeueRestoredProduct() = 0;
  Event<> ProductTransactionRestored;  ///< right after it was queued
};
struct PurchaseRestorePayload {
  Engine::Link<Engine::Node> ParentTransform;
  Ref<ShopProduct> Product;
};
/// Grants the product and shows it.
class PurchaseRestoredState : public State<PurchaseRestorePayload> {};

}  // namespace Common
