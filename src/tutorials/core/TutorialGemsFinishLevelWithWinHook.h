#pragma once
#include "base/Disposables.h"
#include "base/Task.h"
#include "framework/controllers/ObjectHolder.h"

namespace Common::Tutorial {

/// Lets the lesson about gems play in the middle of the counting at the end of a won level.
struct ITutorialGemsFinishLevelWithWinHook {
  using Routine = std::function<Task<>(CancellationToken)>;
  virtual ~ITutorialGemsFinishLevelWithWinHook() = default;
  /// Runs the routine that is set, once.
  virtual Task<> TryExecute(CancellationToken token) = 0;
  /// In place of any earlier one, until the result is disposed: keep that in the step's Subscriptions.
  [[nodiscard]] virtual Ref<IDisposable> SetTask(Routine task) = 0;
};

class TutorialGemsFinishLevelWithWinHook : public Object, public ITutorialGemsFinishLevelWithWinHook {
 public:
  Task<> TryExecute(CancellationToken token) override {
    if (auto routine = std::exchange(_func, nullptr)) co_await routine(std::move(token));
  }
  Ref<IDisposable> SetTask(Routine task) override {
    _func = std::move(task);
    return _versions.GetDisposable([self = Self(this)] { self->_func = nullptr; });
  }

 private:
  Routine _func;
  VersionedDisposing _versions;
};

}  // namespace Common::Tutorial
