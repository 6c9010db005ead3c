#pragma once
#include <variant>
#include <vector>

#include "common/data/StorePopupResult.h"
#include "framework/states/State.h"
#include "map/scene/api/RootMapStatePayload.h"
#include "store/offers/api/InAppTriggers.h"

// The doors of the in-app messages. A flow announces its moment early (InAppTriggerNotifier), and shows what has come
// by then:
//
//   GoTo(_inApps).WithPayload(GenericTriggerInAppsRootPayload{{{InAppsTrigger::FarmOpening}}})
namespace Features::Offers {

struct ActiveInAppInfo;

/// The messages of these triggers, in this order.
struct GenericTriggerInAppsRootPayload {
  std::vector<InAppsConditionalTrigger> Triggers;
  bool operator==(const GenericTriggerInAppsRootPayload&) const = default;
};

/// The messages of an entry into the map.
struct SequentialInAppsRootPayload {
  Common::GoToMapFlowType FlowType;
  bool operator==(const SequentialInAppsRootPayload&) const = default;
};

/// One message again, from its badge.
struct ShowInAppRootPayload {
  Ref<Offers::ActiveInAppInfo> ActiveInAppInfo;
  bool operator==(const ShowInAppRootPayload&) const = default;
};

/// The messages that follow a purchase.
struct CommonPurchaseTriggerInAppsRootPayload {
  bool operator==(const CommonPurchaseTriggerInAppsRootPayload&) const = default;
};

/// The same if the shop has sold something; otherwise they are dropped.
struct StorePurchaseTriggerInAppsRootPayload {
  Ref<const Common::StorePopupResult> StorePopupResult;
  bool operator==(const StorePurchaseTriggerInAppsRootPayload&) const = default;
};

using InAppsRootStatePayload =
    std::variant<GenericTriggerInAppsRootPayload, SequentialInAppsRootPayload, ShowInAppRootPayload,
                 CommonPurchaseTriggerInAppsRootPayload, StorePurchaseTriggerInAppsRootPayload>;

/// Shows messages one after the other and goes back. Where a button leads to another root state, it exits to that: a
/// machine that runs it inside a state has to pass that exit on.
class RootInAppState : public State<InAppsRootStatePayload> {};

/// Fetches the messages of a trigger and ends. For a flow that has to wait for them.
class InAppsRefreshController : public Controller<InAppsConditionalTrigger> {};

struct IInAppAction {
  virtual ~IInAppAction() = default;
  /// The state to go to, or for a root state to exit to. None while the feature is off: the button then only closes.
  virtual StackEntry Make() = 0;
};

/// Where the buttons of messages lead in other features; a row has the name of its action.
struct InAppActions {
  using Entry = IInAppAction;
  static constexpr std::string_view Rows[] = {"OpenPiggyPopup", "OpenDiceQuest"};
};

}  // namespace Features::Offers
