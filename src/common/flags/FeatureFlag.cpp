#include "common/flags/FeatureFlag.h"

#include <map>

#include "base/Errors.h"

std::vector<std::string_view> Common::FeatureFlag::All() {
  std::map<int, std::string_view> keys;
  for (auto* flag = _first; flag; flag = flag->_next) {
    if (!keys.emplace(flag->_place, flag->_key).second) {
      throw InvalidOperation("Two flags have the place " + std::to_string(flag->_place) + ".");
    }
  }
  auto all = keys | std::views::values;
  return {all.begin(), all.end()};
}
