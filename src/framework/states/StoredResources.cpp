/*
 * Lets the resource scope of a marked controller outlive it, so that a successor of the same class
 * can start before the old scope goes. The manager picks a context by the controller's mark; the
 * context files a holder under the controller's class and, if older holders exist, starts a wait
 * that later releases one side or the other. Changes of root state reach the manager through the
 * decorator and end whole contexts, and so does the stop of the root machine. Ending a context
 * also cancels its waits, which share one cancellation source.
 */
#include "framework/states/StoredResources.h"

#include "base/Container.h"
#include "base/EnumNames.h"
#include "base/WhenAll.h"

namespace {
/// The scope of one controller.
struct Holder {
  explicit Holder(ControllerBase& controller)
      : Controller(Self(&controller)), Name(DottedName(TypeNameOf(typeid(controller)))) {}
  ControllerState State() const {
    auto controller = Controller.lock();
    // A controller that no longer exists counts as disposed, so its holder can still be compared
    // and released.
    return controller ? controller->CurrentState() : ControllerState::Disposed;
  }
  // Weak, because the scope is what is stored here: the holder must not keep the controller itself
  // alive.
  Weak<ControllerBase> Controller;
  // Taken at the start, since the log lines about a release may come when the controller is gone.
  std::string Name;
  Ref<StoredResourceController> Resources = std::make_shared<StoredResourceController>();
};
using Holders = std::vector<Ref<Holder>>;
}  // namespace

/// The scopes of one context, for each class the oldest first.
class StoredResourceContext : public Object {
 public:
  Ref<ControllerResources> CreateResourceController(ControllerBase& controller);
  void DisposeResources();

 private:
  Task<> ReleaseWhenInitialized(Ref<ControllerBase> second, Holders previous, CancellationToken token);
  Task<> ReleaseWhenDisposed(Ref<Holders> holders, CancellationToken token);

  // The lists are shared with running waits: ReleaseWhenDisposed erases from the same list that
  // new controllers are added to.
  std::map<std::type_index, Ref<Holders>> _storedControllerResources;
  CancellationSource _disposed;
  Ref<ILogger> _logger = GetLogger<StoredResourceContext>();
};

// Files the new controller's scope and decides how the older ones of its class end. If they have
// stopped, they go once the new one is initialized; if one still lives, the first to be disposed
// goes.
Ref<ControllerResources> StoredResourceContext::CreateResourceController(ControllerBase& controller) {
  auto& holders = _storedControllerResources[typeid(controller)];
  if (!holders) holders = std::make_shared<Holders>();
  auto added = std::make_shared<Holder>(controller);
  bool isFirst = holders->empty();
  // Also true for an empty list, so the first controller of a class starts neither wait.
  bool othersHaveStopped =
      std::ranges::all_of(*holders, [](auto& holder) { return holder->State() >= ControllerState::Stopped; });
  if (!isFirst && othersHaveStopped) {
    // The old holders leave the list and belong to the wait alone from here on. The new controller
    // then starts a list of its own, and a third one won't release them again.
    ReleaseWhenInitialized(Self(&controller), std::exchange(*holders, {}), _disposed.Token()).Forget();
  }
  // Added before the wait below begins, because that wait watches the controllers in the list and
  // the new one may be the first to end.
  holders->push_back(added);
  if (!othersHaveStopped) ReleaseWhenDisposed(holders, _disposed.Token()).Forget();
  return added->Resources;
}

/// One after the other: the new controller takes over what it needs, then the old scopes go.
Task<> StoredResourceContext::ReleaseWhenInitialized(Ref<ControllerBase> second, Holders previous,
                                                     CancellationToken token) {
  try {
    co_await WaitForStateExact(second, ControllerState::Initialized, token);
  } catch (const OperationCanceled&) {  // the whole context goes, and with it these
  }
  // Reached after a cancellation too. These holders are no longer in the map, so DisposeResources
  // can't find them and they have to be released here.
  for (auto& holder : previous) holder->Resources->InternalDispose();
  auto& controller = *second;
  _logger->Debug("[StoredResources] DisposeResources for " + DottedName(TypeNameOf(typeid(controller))) +
                 " in cause of run second controller when first is stopped");
}

/// Side by side: the scope of the one that is disposed first goes, the last one's stays.
Task<> StoredResourceContext::ReleaseWhenDisposed(Ref<Holders> holders, CancellationToken token) {
  std::vector<Task<WaitForStateResult>> disposals;
  for (auto& holder : *holders) {
    if (auto controller = holder->Controller.lock()) {
      disposals.push_back(WaitForStateExact(controller, ControllerState::Disposed, token));
    }
  }
  co_await WhenAny(std::move(disposals));
  // Walks a copy, because the body erases from the shared list. It also keeps the reference handed
  // to erase valid while the list shifts its elements.
  for (auto& holder : Holders(*holders)) {
    // Checked before the state, so the last scope stays even if its controller is disposed. With 1
    // and 2 both disposed by now, 1 goes and 2 stays for a successor.
    if (holders->size() == 1) break;
    if (holder->State() != ControllerState::Disposed) continue;
    holder->Resources->InternalDispose();
    _logger->Debug("[StoredResources] DisposeResources for " + holder->Name +
                   " in cause of run second controller when first is running");
    std::erase(*holders, holder);
  }
}

void StoredResourceContext::DisposeResources() {
  // The map is emptied first, so the loop works on a list of its own while the disposals run.
  auto stored = std::exchange(_storedControllerResources, {});
  // Wakes the waits of controllers that haven't been initialized yet, which then release their old
  // scopes. The fresh source gives later controllers a token that isn't cancelled.
  std::exchange(_disposed, CancellationSource()).Cancel();
  for (auto& [type, holders] : stored) {
    for (auto& holder : *holders) {
      _logger->Debug("[StoredResources] DisposeResources of " + holder->Name + " in case of dispose full context");
      holder->Resources->InternalDispose();
    }
  }
}

// ---- the contexts

StoredResourcesManager::StoredResourcesManager(DeviceTier deviceTier)
    : _deviceTier(deviceTier), _logger(GetLogger<StoredResourcesManager>()) {}
StoredResourcesManager::~StoredResourcesManager() = default;

Ref<ControllerResources> StoredResourcesManager::TryGetStoredResources(ControllerBase& controller) {
  // The mark is no base of ControllerBase, so this casts across to another base of the actual
  // class.
  auto* marked = dynamic_cast<IKeepResources*>(&controller);
  if (!marked) return nullptr;
  auto& context = _contexts[marked->KeptIn()];
  if (!context) context = std::make_shared<StoredResourceContext>();
  return context->CreateResourceController(controller);
}

namespace {
struct Hold {
  ContextType Context;
  DeviceTier LowestDeviceTier;
};
// Collects the marks that a state's class carries for one context. Tiers are template arguments,
// so each needs its own check, and a new tier needs another line.
template <ContextType Context>
void AddMarks(const ClassId& type, std::vector<Hold>& held, std::vector<ContextType>& kept) {
  if (type.Is<HoldResourceAttribute<Context, DeviceTier::Tier1>>()) held.push_back({Context, DeviceTier::Tier1});
  if (type.Is<HoldResourceAttribute<Context, DeviceTier::Tier2>>()) held.push_back({Context, DeviceTier::Tier2});
  if (type.Is<HoldResourceAttribute<Context, DeviceTier::Tier3>>()) held.push_back({Context, DeviceTier::Tier3});
  if (type.Is<KeepResourcesAttribute<Context>>()) kept.push_back(Context);
}
}  // namespace

void StoredResourcesManager::TryDisposeUnusedContext(const ClassId& stateType) {
  std::vector<Hold> held;
  std::vector<ContextType> kept, staying;
  // Runs AddMarks for each value from 0 up to, but without, MAX_COUNT, so a context added before
  // MAX_COUNT is covered.
  [&]<int... I>(std::integer_sequence<int, I...>) {
    (AddMarks<ContextType(I)>(stateType, held, kept), ...);
  }(std::make_integer_sequence<int, int(ContextType::MAX_COUNT)>());
  // Only hold marks make the rule apply. A state with nothing but a keep mark ends here as well
  // and releases nothing.
  if (held.empty()) return;

  _logger->Debug("[StoredResources] Check available to unload unused resource Context");
  for (auto& [context, lowestTier] : held) {
    auto tiers = " tier expected:" + ToText(lowestTier) + "  actual: " + ToText(_deviceTier);
    // Higher is stronger: on a Tier2 device (1) a mark asking for Tier2 holds, while one asking
    // for Tier1 (2) doesn't.
    if (_deviceTier >= lowestTier) {
      _logger->Debug("[StoredResources] Hold context " + ToText(context) + tiers);
      staying.push_back(context);
    } else {
      _logger->Debug("[StoredResources] TryDisposeUnusedContext context " + ToText(context) +
                     " won't hold because not allow" + tiers);
    }
  }
  // A context the state keeps its own resources in stays on every tier, even if a hold mark for it
  // was turned down above.
  for (auto context : kept) {
    _logger->Debug("[StoredResources] Hold context " + ToText(context) + " in case of reloading");
    staying.push_back(context);
  }
  std::erase_if(_contexts, [&](auto& entry) {
    auto& [type, context] = entry;
    if (std::ranges::find(staying, type) != staying.end()) return false;
    _logger->Debug("[StoredResources] TryUnloadUnusedContext dispose context " + ToText(type));
    context->DisposeResources();
    return true;
  });
}

void StoredResourcesManager::DisposeAll() {
  for (auto& [type, context] : std::exchange(_contexts, {})) context->DisposeResources();
}

// The rule looks at the state on top of the stack, the one to come, not at the one that has
// stopped.
Task<> StoredResourceStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack& stacked) {
  _storedResourcesManager->TryDisposeUnusedContext(stacked.Top()->ControllerType);
  return {};
}

Task<> StoredResourceStateMachineDecorator::OnStop(bool) {
  _storedResourcesManager->DisposeAll();
  return {};
}

void InstallStoredControllerResources(Container& container) {
  // The tier is fixed here and not measured: with Tier2, marks that ask for Tier1 don't hold. A
  // single manager is bound, so the decorator works on the same contexts as others that ask for
  // it.
  container
      .Bind<StoredResourcesManager>(
          [](InjectContext&) { return std::make_shared<StoredResourcesManager>(DeviceTier::Tier2); })
      .Single();
  container.Bind<StoredResourceStateMachineDecorator>();
}
