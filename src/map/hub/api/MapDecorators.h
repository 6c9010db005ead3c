#pragma once
#include "base/JoinTable.h"
#include "framework/states/BaseStateMachineDecorator.h"

namespace Features::Hub {

/// What brings outside notices onto the map, after the machine's background, log and back key. A decorator shows its
/// state only while the hub is alone on the stack: with ChangeActiveController at the notice, else with AddState in
/// OnAfterStop. The first five are the hub's own; each joins by itself once the service that it watches is bound.
///
///   container.Bind<GiftCouponsStateMachineDecorator>().Joins<MapDecorators>("GiftCoupons");
struct MapDecorators {
  using Entry = BaseStateMachineDecorator;
  static constexpr std::string_view Rows[] = {
      "Sync",
      "FacebookFirstLogin",
      "PurchaseRestore",
      "ForceUpdate",
      "ForceLink",
      "Restore",
      "GiftCoupons",
      "AccountSwitch",
      "ShowPersonalOffer",
      "ShowInApp",
      "FarmerPassDataUpdateByRestore",
  };
};

}  // namespace Features::Hub
