/*
 * Gives every controller parts that work without an application: new holders and strategies at
 * each call, a null logger and no tracker.
 */
#include "framework/controllers/ControllerSystem.h"

// The scope type makes no difference: separate holders let subscriptions be released before
// resources.
Ref<ControllerResources> DefaultControllerSystem::GetResourcesHolder(ControllerBase&, ControllerResourcesScopeType) {
  return std::make_shared<ControllerResources>();
}

Ref<ILogger> DefaultControllerSystem::GetLogger(ControllerBase&) { return NullLogger(); }

Ref<ISupervisorStrategy> DefaultControllerSystem::GetSupervisorStrategy(ControllerBase&) {
  return std::make_shared<OneForOneSupervisorStrategy>();
}

Ref<IDisposable> DefaultControllerSystem::Track(ControllerBase&) { return nullptr; }
