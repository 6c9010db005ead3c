/*
 * Carries a controller through its life, from None over Initialized, Running and Stopping to
 * Stopped, with Disposed reachable from every state. Initialize, Execute and Stop each pass a step
 * to Process, and the step checks the state before it does its work. Two cancellation sources
 * bound that work: one lasts until disposal, the other is made by Execute and cancelled by Stop or
 * Dispose. Events climb through the parents or dive through the children.
 */
#include "framework/controllers/ControllerBase.h"

#include "base/Utf8.h"
#include "framework/controllers/ControllerErrors.h"
#include "framework/controllers/ControllerSystem.h"

// ---- names

std::string ControllerBase::Name() const {
  // Takes the dynamic type, so ShopController gives "Shop", while ShopState keeps its whole name.
  std::string_view name = ShortName(TypeNameOf(typeid(*this)));
  constexpr std::string_view kEnding = "Controller";
  if (name.ends_with(kEnding)) name.remove_suffix(kEnding.size());
  return std::string(name);
}

std::string ControllerBase::NameWithKey() const { return IsBlank(_key) ? Name() : Name() + "(" + _key + ")"; }

std::string ControllerBase::FullName() const {
  auto parent = Parent();
  return (parent ? parent->FullName() : "") + "/" + NameWithKey();
}

// ---- joining the tree

void ControllerBase::SetUp(Ref<IControllerSystem> system) {
  _system = system ? std::move(system) : std::make_shared<DefaultControllerSystem>();
  _resources = _system->GetResourcesHolder(*this, ControllerResourcesScopeType::Resources);
  _subscriptions = _system->GetResourcesHolder(*this, ControllerResourcesScopeType::Subscriptions);
  // Cleared so that both are asked of the new system when next needed.
  _logger = nullptr;
  _supervisorStrategy = nullptr;
  _tracking = _system->Track(*this);
}

void ControllerBase::BecomeRoot(Ref<IControllerSystem> system) {
  // Attach sets this for a child; a root has no parent to do it, and CheckForState would refuse
  // its first step.
  _createdInsideTree = true;
  SetUp(std::move(system));
}

ILogger& ControllerBase::Logger() {
  if (!_logger) _logger = _system ? _system->GetLogger(*this) : GetLogger(Name());
  return *_logger;
}

// ---- the steps of its life

void ControllerBase::CheckForState(ControllerState expected) {
  using enum ControllerState;
  // Remove clears this flag, so a detached controller can't be initialized, executed or stopped;
  // Dispose doesn't ask.
  if (!_createdInsideTree) throw ControllerOutsideOfTreeException(*this);
  // The expected state is the one a step starts from, not the one it leads to: None for
  // Initialize, Initialized for Execute, Running for Stop.
  if (_state == expected) return;
  std::string refusal, reason;
  if (expected == None) {
    refusal = "You cannot initialize controller";
    reason = _state == Initialized ? "Controller is already initialized. Check if you call MakeInitialized twice"
                                   : "You cannot initialize controller from the state";
  } else if (expected == Initialized) {
    refusal = "Method Start cannot be called";
    reason = _state == Running ? "Don't call Start twice"
             : _state == None  ? "Probably you forgot to initialize the Controller. Check if your controller calls "
                                 "MakeInitialized"
                               : "You cannot reuse stopped controllers. Create a new one";
  } else {
    refusal = "Method Stop cannot be called";
    reason = _state == Stopping || _state == Stopped ? "Controller is already stopped or stopping"
                                                     : "You cannot stop controller in this state";
  }
  throw ControllerInvalidStateException(
      *this, Name() + ": " + refusal + " when the state is " + ToString(_state) + ". " + reason + ".");
}

void ControllerBase::SetState(ControllerState state) {
  if (_state == state || _state == ControllerState::Disposed) return;  // a task may end after the disposal
  auto previous = std::exchange(_state, state);
  StateChanged({previous, state});
}

CancellationToken ControllerBase::GetCancellationToken(CancellationToken token) const {
  // Before Execute the token hangs on the disposal alone, so a later Stop doesn't cancel a token
  // taken in OnInitialize.
  return GetLinkedToken((_stopSource ? *_stopSource : _disposeSource).Token(), std::move(token));
}

Task<> ControllerBase::Initialize(CancellationToken token) { return Process(InitializeStep(std::move(token))); }
Task<> ControllerBase::Execute(CancellationToken token) { return Process(ExecuteStep(std::move(token))); }
Task<> ControllerBase::Stop(bool isForced) { return Process(StopStep(isForced)); }

Task<> ControllerBase::InitializeStep(CancellationToken token) {
  CheckForState(ControllerState::None);
  token = GetCancellationToken(std::move(token));
  token.ThrowIfCancelled();
  co_await CallOnInitialize(std::move(token));
  // Not reached when the initialization throws: the state stays None, and Execute refuses it.
  SetState(ControllerState::Initialized);
}

Task<> ControllerBase::ExecuteStep(CancellationToken token) {
  // An initialization that was cancelled, by the caller or by the disposal, is no failure either.
  if (_state == ControllerState::None) GetCancellationToken(token).ThrowIfCancelled();
  CheckForState(ControllerState::Initialized);
  // Made before the state becomes Running, because StopStep relies on it being there in that
  // state.
  _stopSource.emplace();
  token = GetCancellationToken(std::move(token));
  SetState(ControllerState::Running);
  // A listener told of Running may have stopped the controller already; then its work doesn't
  // begin.
  token.ThrowIfCancelled();
  co_await Running(std::move(token));
}

Task<> ControllerBase::StopStep(bool isForced) {
  CheckForState(ControllerState::Running);
  SetState(ControllerState::Stopping);
  // Subscriptions go first, so no input arrives while the work is cancelled and the children stop.
  // If a later step throws, the state stays Stopping and another Stop is refused.
  _subscriptions->Dispose();
  _stopSource->Cancel();
  co_await Stopping(isForced);
  co_await OnStop(isForced);
  SetState(ControllerState::Stopped);
}

Task<> ControllerBase::Stopping(bool isForced) { return _children.Stop(isForced); }
Task<> ControllerBase::OnStop(bool) { return {}; }

void ControllerBase::Dispose() {
  auto keep = Self(this);  // leaving the parent may drop the last reference
  // Taken now, since after leaving the parent the path would lose its upper part.
  auto path = FullName();
  // Each step gets its own try, so one that throws is logged and the rest still run.
  auto attempt = [&](auto step) {
    try {
      step();
    } catch (...) {
      Logger().Error("Controller '" + path + "'", std::current_exception());
    }
  };
  // Running work hears of the end before its children and resources are taken away.
  attempt([&] { _disposeSource.Cancel(); });
  attempt([&] {
    if (_stopSource) _stopSource->Cancel();
  });
  attempt([&] { _subscriptions->Dispose(); });
  attempt([&] {
    if (auto parent = Parent()) parent->_children.Remove(*this);
  });
  if (!HandleChildrenDisposalManually) attempt([&] { _children.Dispose(); });
  if (!HandleResourcesDisposalManually) attempt([&] { _resources->Dispose(); });
  // Unless the two flags above leave them to the derived class, children and resources are already
  // gone when OnDispose runs. A later Dispose skips it.
  if (_state != ControllerState::Disposed) attempt([&] { OnDispose(); });
  attempt([&] { SetState(ControllerState::Disposed); });
  // Cleared after the change to Disposed, so listeners still hear of that one.
  StateChanged.Clear();
  if (auto tracking = std::exchange(_tracking, nullptr)) attempt([&] { tracking->Dispose(); });
}

// ---- events

bool ControllerBase::HandleEvent(const ControllerEvent&) { return false; }

void ControllerBase::BubbleEvent(const ControllerEvent& event) {
  auto parent = Parent();
  if (!parent) return;
  auto keep = Self(this);  // a handler may dispose the sender, and the event may lie in it
  parent->DispatchEvent(event);
}

void ControllerBase::DispatchEvent(const ControllerEvent& event) {
  // An event stops here for good, even if an ancestor would handle it. When Shop sends one while
  // its parent Map is still in None, GameRoot above Map hears nothing.
  if (_state != ControllerState::Initialized && _state != ControllerState::Running) return;
  auto keep = Self(this);
  if (!HandleEvent(event)) BubbleEvent(event);
}

void ControllerBase::DivingEvent(const ControllerEvent& event) {
  auto keep = Self(this);
  // Neither the answer nor the state counts here, so a controller that is stopped also gets the
  // event.
  HandleEvent(event);
  auto children = _children.Controllers();  // a handler may change the list
  for (auto& child : children | std::views::reverse) child->DivingEvent(event);
}
