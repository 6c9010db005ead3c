#pragma once
#include "base/Log.h"
#include "framework/controllers/ControllerResources.h"
#include "framework/controllers/SupervisorStrategy.h"

class ControllerBase;

/// Gives each controller its parts when it joins the tree. The application replaces it with its own.
struct IControllerSystem {
  virtual ~IControllerSystem() = default;
  virtual Ref<ControllerResources> GetResourcesHolder(ControllerBase& controller,
                                                      ControllerResourcesScopeType type) = 0;
  virtual Ref<ILogger> GetLogger(ControllerBase& controller) = 0;
  virtual Ref<ISupervisorStrategy> GetSupervisorStrategy(ControllerBase& controller) = 0;
  /// Watches the controller's life; what it returns is disposed last of all. May be none.
  virtual Ref<IDisposable> Track(ControllerBase& controller) = 0;
};

/// Plain scopes, no log, one restart for each failed child that asks for it.
class DefaultControllerSystem : public IControllerSystem {
 public:
  Ref<ControllerResources> GetResourcesHolder(ControllerBase& controller, ControllerResourcesScopeType type) override;
  Ref<ILogger> GetLogger(ControllerBase& controller) override;
  Ref<ISupervisorStrategy> GetSupervisorStrategy(ControllerBase& controller) override;
  Ref<IDisposable> Track(ControllerBase& controller) override;
};
