#pragma once
#include "app/monitoring/PerformanceTracker.h"
#include "framework/controllers/ControllerSystem.h"
#include "framework/states/StoredResources.h"

namespace Common {

/// Controllers log under the name of their class; those that are marked keep their resources.
class OverrideControllerSystem : public DefaultControllerSystem {
 public:
  OverrideControllerSystem(Ref<StoredResourcesManager> manager, Ref<PerformanceTracker> tracker)
      : _storedResourcesManager(std::move(manager)), _performanceTracker(std::move(tracker)) {}
  Ref<ControllerResources> GetResourcesHolder(ControllerBase& controller, ControllerResourcesScopeType type) override;
  Ref<ILogger> GetLogger(ControllerBase& controller) override;
  Ref<IDisposable> Track(ControllerBase& controller) override;

 private:
  Ref<StoredResourcesManager> _storedResourcesManager;
  Ref<PerformanceTracker> _performanceTracker;
};

}  // namespace Common
