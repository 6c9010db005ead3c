#pragma once
#include <any>
#include <map>
#include <optional>
#include <string>

namespace Corvane {

/// Values that outlast the connections of one client. A value of another type than asked counts as absent.
class CorvaneContext {
 public:
  template <class T>
  std::optional<T> TryGetValue(const std::string& key) const {
    auto found = _values.find(key);
    auto* value = found == _values.end() ? nullptr : std::any_cast<T>(&found->second);
    return value ? std::optional(*value) : std::nullopt;
  }
  template <class T>
  T GetValueOrDefault(const std::string& key, T defaultValue) const {
    return TryGetValue<T>(key).value_or(std::move(defaultValue));
  }
  template <class T>
  void SetValue(const std::string& key, T value) {
    _values[key] = std::move(value);
  }

 private:
  std::map<std::string, std::any> _values;
};

}  // namespace Corvane
