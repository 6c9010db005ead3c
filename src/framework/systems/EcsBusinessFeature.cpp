/*
 * Filters a list of systems by the features that name them, either keeping only the named ones or
 * dropping them.
 */
#include "framework/systems/EcsBusinessFeature.h"

#include <unordered_set>

namespace Common::Ecs::FeaturePresets {

namespace {
// With isIn set, named types pass, otherwise the rest. The preset gives the order: a, b, c, b
// filtered by a feature of c and a yields a, c. Repeats are dropped in both modes.
std::vector<SystemType> Select(const std::vector<SystemType>& preset, const EcsBusinessFeatures& features, bool isIn) {
  std::unordered_set<SystemType> named, taken;
  for (auto* feature : features) named.insert(feature->SystemTypes.begin(), feature->SystemTypes.end());
  std::vector<SystemType> selected;
  for (auto type : preset) {
    if (named.contains(type) == isIn && taken.insert(type).second) selected.push_back(type);
  }
  return selected;
}
}  // namespace

std::vector<SystemType> OnlyFeatures(const std::vector<SystemType>& preset, const EcsBusinessFeatures& enabled) {
  return Select(preset, enabled, true);
}
std::vector<SystemType> DisableFeatures(const std::vector<SystemType>& preset, const EcsBusinessFeatures& disabled) {
  return Select(preset, disabled, false);
}

}  // namespace Common::Ecs::FeaturePresets
