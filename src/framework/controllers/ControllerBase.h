#pragma once
#include <map>
#include <string>

#include "base/Event.h"
#include "base/Log.h"
#include "framework/controllers/ControllerChildren.h"
#include "framework/controllers/ControllerEvent.h"
#include "framework/controllers/ControllerResources.h"
#include "framework/controllers/ControllerState.h"

struct IControllerSystem;
struct ISupervisorStrategy;

/// Whatever runs in the client: a screen, a flow, a system, a service with a lifetime. All controllers form one tree.
///
/// Its life: its parent's Children() create it, then come Initialize (see Controller<T>), Execute, Stop and Dispose. A
/// failure of one of these steps goes to the supervisor strategy, which decides what the caller sees of it.
class ControllerBase : public Object {
 public:
  /// The container makes a controller anew for each run, so its binding names no lifetime.
  static constexpr bool kIsTransient = true;

  /// Ends when Running has ended. The controller stays in the state Running until it is stopped.
  Task<> Execute(CancellationToken token = {});
  Task<> Stop(bool isForced = false);
  /// Ends the controller at once, in any state, and never fails. A task that still runs sees its token cancelled.
  void Dispose();

  ControllerState CurrentState() const { return _state; }
  Event<ControllerStateChangedArgs> StateChanged;

  /// The class without its namespaces and without "Controller" at the end.
  std::string Name() const;
  const std::string& Key() const { return _key; }
  /// "Shop(1)"; without a key "Shop".
  std::string NameWithKey() const;
  /// The way from the root: "/GameRoot/Map/Shop(1)".
  std::string FullName() const;

  Ref<ControllerBase> Parent() const { return _parent.lock(); }
  ControllerChildren& Children() { return _children; }
  const ControllerChildren& Children() const { return _children; }
  /// Released when the controller is disposed.
  ControllerResources& Resources() { return *_resources; }
  /// Released when the controller stops.
  ControllerResources& Subscriptions() { return *_subscriptions; }
  ILogger& Logger();

  /// Cancelled with the given one, and when the controller stops or is disposed.
  CancellationToken GetCancellationToken(CancellationToken token = {}) const;

  /// Offers the event to the ancestors, the parent first, until one answers that it has handled it. It ends unheard at
  /// one that is neither Initialized nor Running.
  void BubbleEvent(const ControllerEvent& event);
  /// The same, beginning with this controller.
  void DispatchEvent(const ControllerEvent& event);
  /// Offers the event to this controller and to all below it, the newest child first, whatever they answer.
  void DivingEvent(const ControllerEvent& event);

 protected:
  ControllerBase() = default;

  /// Subscribes until the controller stops: Listen(_view->Buy, &ShopState::OnBuy), or with a lambda.
  template <class C, class E, class Handler>
  void Listen(this C& self, E& event, Handler handler) {
    self.Subscriptions().Attach(event.Subscribe(&self, std::move(handler)));
  }

  /// The controller's work.
  virtual Task<> Running(CancellationToken token) = 0;
  /// Stops the children that run.
  virtual Task<> Stopping(bool isForced);
  /// Called after the children have stopped.
  virtual Task<> OnStop(bool isForced);
  /// Once, last of all.
  virtual void OnDispose() {}
  /// True when the event needs to go no further.
  virtual bool HandleEvent(const ControllerEvent& event);
  /// Told of each failure that escalates, after it was logged.
  virtual void LogError(const std::exception_ptr& failure);

  // Controller<T> knows the argument; the steps around it are here.
  Task<> Initialize(CancellationToken token);
  virtual Task<> CallOnInitialize(CancellationToken token) = 0;
  /// A child was made anew after a failure.
  virtual Task<> InitializeRestored(ControllerBase& child, CancellationToken token) = 0;

  /// Holds from OnInitialize on; before, the system's strategy holds.
  void SetSupervisorStrategy(Ref<ISupervisorStrategy> strategy) { _supervisorStrategy = std::move(strategy); }
  /// Puts it at the top of a tree, where no children create it.
  void BecomeRoot(Ref<IControllerSystem> system);

  bool HandleResourcesDisposalManually = false;
  bool HandleChildrenDisposalManually = false;

 private:
  friend class ControllerChildren;
  void SetUp(Ref<IControllerSystem> system);
  void SetState(ControllerState state);
  void CheckForState(ControllerState expected);
  ISupervisorStrategy& Supervisor();

  Task<> InitializeStep(CancellationToken token);
  Task<> ExecuteStep(CancellationToken token);
  Task<> StopStep(bool isForced);
  Task<> Process(Task<> step);
  Task<> HandleFailure(std::exception_ptr failure);
  Task<> RestartProcess(std::exception_ptr failure);
  Task<> RestartChild(Ref<ControllerBase> child, CancellationToken token);
  void LogFailure(LogLevel level, const std::exception_ptr& failure);

  ControllerState _state = ControllerState::None;
  bool _createdInsideTree = false;
  std::string _key;
  Weak<ControllerBase> _parent;
  CreateFunc _createFunc;  // makes another one like this
  Ref<IControllerSystem> _system;
  Ref<ControllerResources> _resources, _subscriptions;
  Ref<ILogger> _logger;                          // asked for when needed
  Ref<ISupervisorStrategy> _supervisorStrategy;  // the same
  Ref<IDisposable> _tracking;
  ControllerChildren _children{*this};
  CancellationSource _disposeSource;
  std::optional<CancellationSource> _stopSource;   // from Execute on; a disposal cancels it too
  std::map<std::string, int> _restartChildCounts;  // by path
};
