#pragma once
#include "base/Event.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/controllers/Controller.h"
#include "framework/states/StackedControllerInfo.h"

namespace Features::Store {

/// The open shop, as the features that add to it see it.
class StorePopupViewModel : public Object {
 public:
  Engine::Link<Engine::Node> ShelfParent;               ///< a place beside the products
  std::vector<Engine::Link<Engine::Node>> IconParents;  ///< a place on each product, in their order

  /// The products then give a start when a mark arrives on them after the opening, and when it leaves after a purchase.
  bool IsProductUpdateAnimationRequired = false, IsAfterPurchaseAnimationRequired = false;

  Event<> OpenStoreAnimationFinished;
  Event<> PurchaseFinished;  ///< before the product is consumed

  /// A part raises this to put another state in the shop's place; it should be a Forward. Offline the shop says so and
  /// stays, and during a purchase nothing happens.
  Event<const StackInstruction&> LeaveRequested;
};

/// Runs beside the shop from its layout until it closes.
class StorePopupPart : public Controller<Ref<StorePopupViewModel>> {};

struct StorePopupParts {
  using Entry = StorePopupPart;
};

}  // namespace Features::Store
