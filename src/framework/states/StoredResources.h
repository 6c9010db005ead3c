#pragma once
#include <map>
#include <typeindex>
#include <vector>

#include "base/ClassId.h"
#include "framework/controllers/ControllerResources.h"
#include "framework/states/BaseStateMachineDecorator.h"

class Container;
class StoredResourceContext;

// What a marked controller holds in its Resources outlives it: the map's views stay while a level is played. They go
// when the next controller of the same class is initialized, or when a root state comes that doesn't hold their
// context.

enum class ContextType {
  Nothing,
  Map,
  Mine,
  Playfield,
  Farm,
  FarmV2,
  Dice,
  MasterLeagues,
  Glade,
  HallOfFarms,
  Album,
  MAX_COUNT
};

/// A higher value is a stronger device.
enum class DeviceTier { Tier3, Tier2, Tier1 };

/// Marks a class whose Resources stay in the context: class RootMapState : public ..., public
/// KeepResourcesAttribute<...>. As a root state it also holds the context.
struct IKeepResources {
  virtual ~IKeepResources() = default;
  virtual ContextType KeptIn() const = 0;
};
template <ContextType Context>
struct KeepResourcesAttribute : IKeepResources {
  ContextType KeptIn() const final { return Context; }
};

/// Marks a root state that leaves the context alone on devices that are strong enough. It may have several.
template <ContextType Context, DeviceTier LowestDeviceTier>
struct HoldResourceAttribute {
  virtual ~HoldResourceAttribute() = default;
};

/// A scope that a disposal of its controller leaves as it is.
class StoredResourceController : public ControllerResources {
 public:
  void Dispose() override {}
  void InternalDispose() { ControllerResources::Dispose(); }
};

/// Keeps the stored scopes of the application.
class StoredResourcesManager {
 public:
  explicit StoredResourcesManager(DeviceTier deviceTier);
  ~StoredResourcesManager();

  /// For a controller system: the Resources of a marked controller that joins the tree; none for others.
  Ref<ControllerResources> TryGetStoredResources(ControllerBase& controller);
  /// Releases what the coming root state doesn't hold. One without HoldResourceAttribute holds everything.
  void TryDisposeUnusedContext(const ClassId& stateType);
  void DisposeAll();

 private:
  DeviceTier _deviceTier;
  std::map<ContextType, Ref<StoredResourceContext>> _contexts;
  Ref<ILogger> _logger;
};

/// Applies the rule at each change of root state; the root machine carries it.
class StoredResourceStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  explicit StoredResourceStateMachineDecorator(Ref<StoredResourcesManager> manager)
      : _storedResourcesManager(std::move(manager)) {}
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override;

 protected:
  Task<> OnStop(bool isForced) override;

 private:
  Ref<StoredResourcesManager> _storedResourcesManager;
};

void InstallStoredControllerResources(Container& container);
