/*
 * Finds features by name in a map that Initialize fills. Before that, and for unknown names, the
 * answers are false or an empty subscription, with an error in the log.
 */
#include "common/flags/FeatureProvider.h"

namespace Common {

Task<> FeatureProvider::Initialize() {
  _registeredFeatures.clear();  // the game may begin anew
  for (auto& feature : _features) {
    // The first feature of a name stays; a later one is logged and can't be reached by name.
    if (!_registeredFeatures.try_emplace(feature->GetName(), feature).second) {
      _logger->Error("Feature with name " + feature->GetName() + " already registered.");
    }
  }
  co_return;
}

IFeature* FeatureProvider::Find(const std::string& name, std::string_view consequence) const {
  auto found = _registeredFeatures.find(name);
  if (found != _registeredFeatures.end()) return found->second.get();
  _logger->Error("Feature with name " + name + " not found. " + std::string(consequence));
  return nullptr;
}

bool FeatureProvider::IsFeatureFlagEnabled(const std::string& name) const {
  auto* feature = Find(name, "Feature flag is false by default");
  return feature && feature->IsFeatureFlagEnabled();
}
bool FeatureProvider::IsFeatureAvailable(const std::string& name) const {
  auto* feature = Find(name, "Feature availability is false by default");
  return feature && feature->IsFeatureAvailable();
}
Subscription FeatureProvider::SubscribeStatusChanged(const std::string& name, std::function<void(IFeature&)> callback) {
  auto* feature = Find(name, "Can't subscribe.");
  if (!feature) return {};
  // The plain pointer is enough, since the callback is kept by the event of that same feature.
  return feature->StateChanged.Subscribe([feature, callback = std::move(callback)] { callback(*feature); });
}

}  // namespace Common
