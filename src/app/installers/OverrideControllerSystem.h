#pragma once
#include "framework/controllers/ControllerSystem.h"
#include "framework/states/StoredResources.h"

namespace Common {

/// Controllers log under the name of their class; those that are marked keep their resources.
class OverrideControllerSystem : public DefaultControllerSystem {
 public:
  explicit OverrideControllerSystem(Ref<StoredResourcesManager> manager)
      : _storedResourcesManager(std::move(manager)) {}
  Ref<ControllerResources> GetResourcesHolder(ControllerBase& controller, ControllerResourcesScopeType type) override;
  Ref<ILogger> GetLogger(ControllerBase& controller) override;

 private:
  Ref<StoredResourcesManager> _storedResourcesManager;
};

}  // namespace Common
