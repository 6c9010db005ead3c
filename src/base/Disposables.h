#pragma once
#include <concepts>
#include <functional>
#include <optional>
#include <vector>

#include "base/Event.h"

/// Runs an action once: when it is disposed.
class Disposable : public IDisposable {
 public:
  explicit Disposable(std::function<void()> action) : _action(std::move(action)) {}
  void Dispose() override {
    if (auto action = std::exchange(_action, nullptr)) action();
  }

 private:
  std::function<void()> _action;
};

/// Holds any movable thing until it is disposed: a subscription, a place in a semaphore, a reference.
template <class T>
class Held : public IDisposable {
 public:
  explicit Held(T value) : _value(std::move(value)) {}
  void Dispose() override { _value.reset(); }

 private:
  std::optional<T> _value;
};

/// Things that are released together, once, in the order in which they came. Main thread only.
class CompositeDisposable : public IDisposable {
 public:
  /// While the release runs, the item is disposed at once. What comes after it stays until Clear.
  void Add(Ref<IDisposable> item);
  void Attach(Subscription subscription);
  /// The same with an action to run at the release, or with anything that releases something when it goes.
  template <class T>
  void Attach(T item) {
    if constexpr (std::convertible_to<T, Ref<IDisposable>>) {
      Add(std::move(item));
    } else if constexpr (std::invocable<T>) {
      Add(std::make_shared<Disposable>(std::move(item)));
    } else {
      Add(std::make_shared<Held<T>>(std::move(item)));
    }
  }
  /// False when it is not held. Disposes it otherwise.
  bool Remove(const Ref<IDisposable>& item);
  int Count() const { return int(_items.size()); }

  /// Disposes every item, also when some fail; then throws the failures together.
  void Dispose() override;
  /// The same, any number of times.
  void Clear();

 private:
  enum class Release { ToCome, Running, Done };
  std::vector<Ref<IDisposable>> _items;
  Release _release = Release::ToCome;
};
