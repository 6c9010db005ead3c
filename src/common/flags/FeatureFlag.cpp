/*
 * Walks the list that the flags' constructors link together and returns the keys by place, then
 * alphabetically, without repeated pairs.
 */
#include "common/flags/FeatureFlag.h"

#include <ranges>
#include <set>

std::vector<std::string_view> Common::FeaturesID::AllFeatures() {
  std::set<std::pair<int, std::string_view>> flags;
  for (auto* flag = FeatureFlag::_first; flag; flag = flag->_next) flags.emplace(flag->_place, flag->_key);
  auto keys = flags | std::views::values;
  return {keys.begin(), keys.end()};
}
