/*
 * Finds registered set-ups by their actual class and switches them on or off.
 */
#include "framework/systems/EcsFeatureSetup.h"

#include "base/Errors.h"

namespace Common::Ecs {

void EcsFeatureSetupsHolder::RegisterEcsFeatureSetups(const std::vector<Ref<EcsFeatureSetup>>& setups) {
  // Filled aside and moved in at the end, so a duplicate leaves the earlier registration
  // untouched. An empty list clears it.
  decltype(_setups) registered;
  for (auto& setup : setups) {
    auto& held = *setup;
    auto& type = typeid(held);
    if (!registered.emplace(type, setup).second) {
      throw ArgumentError("Two set-ups are of the class " + DottedName(TypeNameOf(type)) + ".", "setups");
    }
  }
  _setups = std::move(registered);
}

void EcsFeatureSetupsHolder::SetEnableFeature(bool isActive, const std::vector<std::type_index>& types) {
  for (auto& type : types) {
    if (auto found = _setups.find(type); found != _setups.end()) found->second->SetEnable(isActive);
  }
}

void EcsFeatureSetupsHolder::SetEnableAllBy(const Predicate& isActive) {
  // The predicate is asked about every registered set-up, so those it refuses are switched off,
  // not left as they were.
  for (auto& [type, setup] : _setups) setup->SetEnable(isActive(type));
}

}  // namespace Common::Ecs
