#pragma once
#include "base/Container.h"
#include "base/Disposables.h"
#include "base/Errors.h"

/// Makes releases safe whose owners overlap: only the latest one does something.
class VersionedDisposing {
 public:
  /// Runs the action when it is disposed, unless another one was made meanwhile.
  Ref<IDisposable> GetDisposable(std::function<void()> disposeAction) {
    int version = ++*_versionOfBind;
    return std::make_shared<Disposable>([latest = _versionOfBind, version, action = std::move(disposeAction)] {
      if (*latest == version && action) action();
    });
  }

 private:
  Ref<int> _versionOfBind = std::make_shared<int>(0);
};

/// Hands an object from the controller that made it to those that start after it. The application has one for each
/// type; a class that takes the type gets it, without a binding. Main thread only.
template <class TObj>
class ObjectHolderAcrossControllersChildren {
 public:
  using BoundTo = ObjectHolderAcrossControllersChildren;

  /// The current object from now on, until the result is disposed; keep it in Resources() or Subscriptions().
  [[nodiscard]] Ref<IDisposable> GetDisposableFromBindObject(Ref<TObj> value) {
    *_currentValue = std::move(value);
    return _versionedDisposing.GetDisposable([held = _currentValue] { *held = nullptr; });
  }

  bool HasValue() const { return *_currentValue != nullptr; }
  const Ref<TObj>& CurrentValue() const {
    if (!*_currentValue) {
      throw ObjectDisposed("_currentValue", "Value of holder was disposed or wasn't initialized " +
                                                std::string(ShortName(TypeName<TObj>)));
    }
    return *_currentValue;
  }

 private:
  VersionedDisposing _versionedDisposing;
  Ref<Ref<TObj>> _currentValue = std::make_shared<Ref<TObj>>();
};

/// A class that takes a T is given the holder's current one.
template <class T>
void BindHolder(Container& container) {
  container
      .Bind<T>([](InjectContext& context) {
        return context.Resolve<ObjectHolderAcrossControllersChildren<T>>()->CurrentValue();
      })
      .Transient();
}
