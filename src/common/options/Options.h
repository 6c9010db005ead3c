#pragma once
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/Container.h"
#include "base/Errors.h"
#include "base/Event.h"

// Typed settings: a provider has them, a monitor builds, keeps and watches them, a root knows the monitor of each type.
// A class that needs settings takes Ref<IOptionsMonitor<ThoseSettings>> in its constructor. Main thread only.

namespace Common {

template <class T>
class RootOptionsMonitor;

template <class T>
class IOptionsMonitor {
 public:
  using BoundTo = RootOptionsMonitor<T>;
  virtual ~IOptionsMonitor() = default;
  /// Code that holds it across a change keeps the old one.
  virtual Ref<const T> CurrentValue() = 0;
  virtual Subscription OnChange(std::function<void(const T&)> listener) = 0;
};

/// A value that a validation step refuses.
class OptionsValidationError : public Error {
  using Error::Error;
};

template <class T>
class IOptionsProvider {
 public:
  virtual ~IOptionsProvider() = default;
  virtual void Configure(T& options) = 0;
  /// Raised when Configure will do something else from now on.
  Event<> Changed;
};

/// How a value comes about: the providers configure a new T in their order, then the other steps do.
template <class T>
struct OptionsSteps {
  std::vector<Ref<IOptionsProvider<T>>> Providers;
  std::vector<std::function<void(T&)>> PostConfigures;
  std::vector<std::function<std::string(const T&)>> Validations;  ///< each says what is wrong, or nothing
};

template <class T>
class OptionsMonitor final : public IOptionsMonitor<T> {
 public:
  explicit OptionsMonitor(OptionsSteps<T> steps) : _steps(std::move(steps)) {
    for (auto& provider : _steps.Providers) {
      _subscriptions.push_back(provider->Changed.Subscribe([this] {
        _value = nullptr;
        auto value = CurrentValue();
        _changed(*value);
      }));
    }
  }

  Ref<const T> CurrentValue() override {
    if (_value) return _value;
    auto value = std::make_shared<T>();
    for (auto& provider : _steps.Providers) provider->Configure(*value);
    for (auto& configure : _steps.PostConfigures) configure(*value);
    for (auto& validate : _steps.Validations) {
      if (auto fault = validate(*value); !fault.empty()) throw OptionsValidationError(fault);
    }
    return _value = value;
  }
  Subscription OnChange(std::function<void(const T&)> listener) override {
    return _changed.Subscribe(std::move(listener));
  }

 private:
  OptionsSteps<T> _steps;
  Ref<const T> _value;
  Event<const T&> _changed;
  std::vector<Subscription> _subscriptions;
};

/// The monitors of all types, one each.
class OptionsRoot : public Object {
 public:
  /// Replaces an earlier one.
  template <class T>
  void RegisterMonitor(Ref<IOptionsMonitor<T>> monitor) {
    _monitors[&KeyOf<T>] = std::move(monitor);
  }
  /// None when nobody registered one.
  template <class T>
  Ref<IOptionsMonitor<T>> GetMonitor() const {
    auto found = _monitors.find(&KeyOf<T>);
    return found == _monitors.end() ? nullptr : std::static_pointer_cast<IOptionsMonitor<T>>(found->second);
  }

 private:
  std::unordered_map<const TypeKey*, Ref<void>> _monitors;
};

struct IOptionsRegistrator {
  virtual ~IOptionsRegistrator() = default;
  virtual void RegisterInRoot(OptionsRoot& root) = 0;
};

/// Has a value that code may replace.
template <class T>
class OptionsProvider : public Object, public IOptionsProvider<T>, public IOptionsRegistrator {
 public:
  explicit OptionsProvider(T value = {}) : _value(std::move(value)) {}
  void Configure(T& options) override { options = _value; }
  void ChangeValue(T value) {
    _value = std::move(value);
    this->Changed();
  }
  void RegisterInRoot(OptionsRoot& root) override {
    root.RegisterMonitor<T>(std::make_shared<OptionsMonitor<T>>(OptionsSteps<T>{.Providers = {Self(this)}}));
  }

 private:
  T _value;
};

/// Registers several. What it has itself takes the place of what it inherits, a later one that of an earlier one.
struct OptionsSet : IOptionsRegistrator {
  Ref<IOptionsRegistrator> InheritedFrom;
  std::vector<Ref<IOptionsRegistrator>> Providers;
  void RegisterInRoot(OptionsRoot& root) override {
    if (InheritedFrom) InheritedFrom->RegisterInRoot(root);
    for (auto& provider : Providers) provider->RegisterInRoot(root);
  }
};

/// What constructors get: the root's monitor, looked up on first use, because providers may need options themselves.
template <class T>
class RootOptionsMonitor final : public Object, public IOptionsMonitor<T> {
 public:
  explicit RootOptionsMonitor(Lazy<OptionsRoot> root) : _root(std::move(root)) {}
  Ref<const T> CurrentValue() override { return Monitor().CurrentValue(); }
  Subscription OnChange(std::function<void(const T&)> listener) override {
    return Monitor().OnChange(std::move(listener));
  }

 private:
  IOptionsMonitor<T>& Monitor() {
    if (!_monitor) _monitor = _root->template GetMonitor<T>();
    if (!_monitor) throw InvalidOperation("No options are registered for " + DottedName(TypeName<T>));
    return *_monitor;
  }
  Lazy<OptionsRoot> _root;
  Ref<IOptionsMonitor<T>> _monitor;
};

}  // namespace Common
