#pragma once
#include <functional>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/Object.h"
#include "framework/systems/SystemType.h"

namespace Common::Ecs {

/// An ordered list of systems that can be switched on and off while their world runs. The order is that of every phase
/// of a tick. Switched on the thread that ticks the world; each pass of a tick looks anew.
class EcsFeatureSetup : public Object {
 public:
  explicit EcsFeatureSetup(bool isEnabled = true) : _isEnabled(isEnabled) {}
  virtual std::vector<SystemType> GetSystemsTypes() const = 0;
  void SetEnable(bool isEnabled) { _isEnabled = isEnabled; }
  bool IsEnabled() const { return _isEnabled; }

 private:
  bool _isEnabled;
};

class CustomEcsFeatureSetup : public EcsFeatureSetup {
 public:
  explicit CustomEcsFeatureSetup(std::vector<SystemType> types, bool isEnabled = true)
      : EcsFeatureSetup(isEnabled), _types(std::move(types)) {}
  std::vector<SystemType> GetSystemsTypes() const override { return _types; }

 private:
  std::vector<SystemType> _types;
};

/// The present set-ups by their classes, for those who switch them. One for the whole application: it holds what was
/// registered last, until some world ends.
class EcsFeatureSetupsHolder {
 public:
  using Predicate = std::function<bool(std::type_index setup)>;

  /// Refuses two of one class and then keeps what it had.
  void RegisterEcsFeatureSetups(const std::vector<Ref<EcsFeatureSetup>>& setups);
  void CleanUp() { _setups.clear(); }

  /// Nothing happens to classes that are not registered.
  template <class... T>
  void SetEnableFeature(bool isActive) {
    SetEnableFeature(isActive, {typeid(T)...});
  }
  void SetEnableFeature(bool isActive, const std::vector<std::type_index>& types);
  void SetEnableAll() {
    SetEnableAllBy([](auto) { return true; });
  }
  void DisableAll() {
    SetEnableAllBy([](auto) { return false; });
  }
  void SetEnableAllBy(const Predicate& isActive);

 private:
  std::unordered_map<std::type_index, Ref<EcsFeatureSetup>> _setups;
};

}  // namespace Common::Ecs
