#pragma once
#include "framework/controllers/Controller.h"

namespace Common {

/// Marks a state that is shown over the dark popup background.
struct UseBackgroundAttribute {
  virtual ~UseBackgroundAttribute() = default;
};

/// Shows the dark background while it runs. What draws it derives from this and is bound under it.
class BackgroundController : public Controller<> {};

struct IBackgroundPool {
  virtual ~IBackgroundPool() = default;
  /// Loads the background and keeps one ready until the result is disposed.
  virtual Task<Ref<IDisposable>> KeepReady(CancellationToken token) = 0;
};

}  // namespace Common
