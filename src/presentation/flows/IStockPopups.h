#pragma once
#include "base/SharedTask.h"
#include "framework/states/StackedControllerInfo.h"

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

}  // namespace Common
