/*
 * Changes three answers of the default controller system: where resources are held, which logger
 * is used and how a controller is tracked.
 */
#include "app/installers/OverrideControllerSystem.h"

#include "framework/controllers/ControllerBase.h"

namespace Common {

Ref<ControllerResources> OverrideControllerSystem::GetResourcesHolder(ControllerBase& controller,
                                                                      ControllerResourcesScopeType type) {
  if (type == ControllerResourcesScopeType::Resources) {
    // Only this scope asks the store; if it has nothing for the controller, the default below
    // decides.
    if (auto stored = _storedResourcesManager->TryGetStoredResources(controller)) return stored;
  }
  return DefaultControllerSystem::GetResourcesHolder(controller, type);
}

Ref<ILogger> OverrideControllerSystem::GetLogger(ControllerBase& controller) {
  // typeid of a reference gives the class of the object itself, not ControllerBase.
  return ::GetLogger(std::string(ShortName(TypeNameOf(typeid(controller)))));
}

Ref<IDisposable> OverrideControllerSystem::Track(ControllerBase& controller) {
  return _performanceTracker->AddForTrackDisposable(controller);
}

}  // namespace Common
