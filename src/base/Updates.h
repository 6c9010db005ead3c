#pragma once
#include <utility>

#include "base/Object.h"
#include "base/RaisedFlag.h"
#include "base/Task.h"

/// Brings something up to date, once at a time. Who asks while that is under way doesn't wait: it is done once more.
///
///   Task<> UpdateBadge() { return _updates.Run(this, &FarmBadge::UpdateOnce); }
class Updates {
 public:
  template <class TOwner>
  Task<> Run(TOwner* owner, Task<> (TOwner::*update)()) {
    _isWanted = true;
    if (_isRunning) co_return;
    auto keep = Self(owner);
    RaisedFlag running(_isRunning);
    while (std::exchange(_isWanted, false)) co_await (owner->*update)();
  }

 private:
  bool _isRunning = false, _isWanted = false;
};
