#pragma once
#include "base/SharedTask.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/ShopProduct.h"
#include "framework/flows/contracts/Loader.h"
#include "framework/states/State.h"

namespace Common {

/// Popups that say one thing and have one button.
struct IStockPopups {
  virtual ~IStockPopups() = default;
  struct Texts {
    SharedTask<std::string> Title, Body;
  };
  /// Its button leads to the store's page of the application; nothing closes it.
  virtual StackEntry ForceUpdate(Texts texts) = 0;
  /// Its button goes to the state.
  virtual StackEntry SyncStarted(Texts texts, StackEntry onClickGotIt) = 0;
};

/// Which version players must have, from the server.
struct ForceUpdateConfigData : SegmentedConfig {
  static constexpr auto ConfigId = "version_force_update_v2";
  std::string MinVersion;
  std::string VersionUpdateTextHead, VersionUpdateTextBody;  ///< terms; empty: the usual texts
  static void Describe(Fields<ForceUpdateConfigData>& f);
};

/// Products that were paid for while no screen waited for them. Whoever has such a queue is bound under this, the one
/// to serve first before the others.
struct IRestoredProducts {
  virtual ~IRestoredProducts() = default;
  virtual bool HasProductInQueue() const = 0;
  virtual Ref<ShopProduct> DequeueProduct() = 0;
  Event<> ProductRestored;  ///< right after it was queued
};
struct PurchaseRestorePayload {
  Engine::Link<Engine::Node> ParentTransform;
  Ref<ShopProduct> Product;
};
/// Grants the product and shows it.
class PurchaseRestoredState : public State<PurchaseRestorePayload> {};

}  // namespace Common
