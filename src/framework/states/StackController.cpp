/*
 * Runs the top entry of a stack as a child controller, over and over, until a final answer comes
 * or the stack is empty. Each turn goes through Step: HandleState creates and executes the state
 * and returns its answer, the answer is applied to the stack, and EndCurrentController disposes of
 * the state. Outside requests either change the stack directly or leave a target in
 * _controllerSwitchTo and cancel _executeSource, which HandleState reads once the state has ended.
 */
#include "framework/states/StackController.h"

#include "base/FrameLoop.h"
#include "framework/controllers/ControllerLoop.h"
#include "framework/controllers/RunController.h"
#include "framework/states/ManyStatesAFrame.h"
#include "framework/states/StateController.h"

// ---- the stack, for others

void StackController::AddState(std::vector<StackEntry> states) {
  for (auto& state : states) _stacked.Push(std::move(state));
}

void StackController::ChangeActiveController(StackEntry next) {
  // Cancelling may resume the state's code at once, and that may let go of the machine; this
  // reference keeps it alive until the call returns.
  auto keep = Self(this);
  // Stored before the cancel, because HandleState looks for it as soon as the execution ends.
  _controllerSwitchTo = std::move(next);
  if (_executeSource) _executeSource->Cancel();
}

void StackController::ShowNow(StackEntry next) {
  if (_isStateUnderWay) {
    ChangeActiveController(std::move(next));
  } else {
    // With no state under way there is nothing to cancel; the next step simply takes this entry
    // from the top.
    AddState({std::move(next)});
  }
}

bool StackController::ContainsAny(const std::function<bool(const StackedControllerInfo&)>& predicate) const {
  return std::ranges::any_of(_stacked.Entries(), [&](auto& entry) { return predicate(*entry); });
}

bool StackController::Contains(const StackEntry& entry) const {
  return ContainsAny([&](auto& other) { return other.ArgsEqualsTo(*entry); });
}

bool StackController::ContainsByType(const ClassId& type) const {
  return ContainsAny([&](auto& entry) { return entry.ControllerType == type; });
}

bool StackController::HasFailed(const ClassId& type) const { return std::ranges::count(_failed, type); }

// ---- the machine

Task<> StackController::OnInitialize(std::vector<StackEntry> chain, CancellationToken) {
  AddState(std::move(chain));
  return {};
}

Task<StackInstruction> StackController::RunningForResult(CancellationToken) {
  _executeSource.emplace();
  // The result if the stack runs empty without a final answer.
  _resultState = StateMachineTools::GoBack();
  int most = dynamic_cast<ManyStatesAFrame*>(this) ? ManyStatesAFrame::kMostStates : 1;
  // The lambda takes itself by value, so its captures live in the coroutine's own frame while it
  // is suspended. A turn ends early once a state has taken longer than the frame. Three states
  // that answer at once share one turn in a ManyStatesAFrame machine and need three turns in any
  // other.
  co_await LoopAsync(
      *this, [this] { return !_stacked.IsEmpty(); },
      [this, most](this auto, CancellationSource loop) -> Task<> {
        auto frame = FrameLoop::Main().Frame();
        for (int i = 0; i < most && !_stacked.IsEmpty(); ++i) {
          co_await Step(loop);
          bool hasEnded = loop.IsCancelled() || GetCancellationToken().IsCancelled();
          if (hasEnded || FrameLoop::Main().Frame() != frame) co_return;
        }
      });
  // A copy, since entries are shared and const.
  auto result = *_resultState;
  result.IsFinalState = false;  // for the caller it is a state to go to, like any other
  co_return std::make_shared<const StackedControllerInfo>(std::move(result));
}

Task<> StackController::OnStop(bool) {
  _stacked.Clear();
  if (_executeSource) _executeSource->Cancel();  // a state that is still on its way doesn't run any more
  return {};
}

/// A window whose inside has failed closes like any other, so this counts for the state that runs.
bool StackController::HandleEvent(const ControllerEvent& event) {
  if (event.As<ControllerFailedEvent>() && !_stacked.IsEmpty()) _failed.push_back(_stacked.Top()->ControllerType);
  return false;
}

/// One state, from its creation to its disposal.
Task<> StackController::Step(CancellationSource loop) {
  // Kept from before the run, because the state's code and its answer may change the top.
  auto state = _stacked.Top();
  auto begin = FrameLoop::Main().Frame();
  auto failures = _failed.size();
  _isStateUnderWay = true;
  auto result = co_await HandleState(state);
  _isStateUnderWay = false;
  // The marks start afresh when only the lowest state is left. After that a state's old mark is
  // replaced by how it did this time: one that now lasted beyond its first frame is no longer
  // passed over.
  if (_stacked.Size() == 1) _unseen.clear();
  std::erase(_unseen, state);
  if (FrameLoop::Main().Frame() == begin) _unseen.push_back(state);
  bool isLast = result && result->Value && result->Value->Entry && result->Value->Entry->IsFinalState;
  // A final answer is still applied when the machine has been stopped; other answers are dropped.
  if (GetCancellationToken().IsCancelled() && !isLast) co_return;  // the machine itself was stopped
  if (result) {
    if (result->IsIncomplete()) {
      throw InvalidOperation("Controller [" + FullName() + "] is stopped before result of the controller is set");
    }
    if (auto last = _stacked.Apply(result->Get())) {
      // Also set as the pending switch and never taken up, so HasPendingSwitch() stays true after
      // the last answer.
      _resultState = _controllerSwitchTo = last;
      loop.Cancel();
      co_return;  // the state stays a child and ends with the machine
    }
    // A failure was reported during this step. With A, B and C stacked and C going back after it,
    // B is popped too if it is marked as unseen, while A stays even if it is marked.
    if (_failed.size() > failures) {
      while (_stacked.Size() > 1 && std::ranges::count(_unseen, _stacked.Top())) _stacked.Pop();
    }
  }
  if (_stacked.IsEmpty()) {
    loop.Cancel();
    co_return;
  }
  // A marker entry creates no controller, so there may be none to end.
  if (_currentController) co_await EndCurrentController();
  // A cancelled source stays cancelled and would end the next state as it starts.
  _executeSource.emplace();
}

Task<> StackController::EndCurrentController() {
  co_await OnBeforeStop(_currentController, _stacked);
  co_await TryStop(_currentController);
  co_await OnAfterStop(_currentController, _stacked);
  _currentController->Dispose();
  // The member is cleared before the last hook, while the local reference keeps the disposed
  // object alive for it.
  auto ended = std::exchange(_currentController, nullptr);
  co_await OnAfterDispose(ended, _stacked);
}

/// Runs the state and gives its answer; none when it left the stack without one.
Task<std::optional<ControllerResult<StackInstruction>>> StackController::HandleState(StackEntry entry) {
  using Result = ControllerResult<StackInstruction>;
  if (entry->IsFinalState || entry->IsGoBack)
    co_return Result{entry, nullptr};  // a marker that was pushed like a state
  // Drops at most one entry a step, the oldest: with a limit of 3 and four stacked, the lowest is
  // forgotten.
  if (MaxHistorySize != -1 && _stacked.Size() > MaxHistorySize) _stacked.PopBottom();

  _currentController = ControllerFor(*entry);
  co_await OnBeforeInitialize(_currentController, _stacked);
  std::exception_ptr failure;
  try {
    // A child found by its key may be initialized already and must not be initialized twice.
    if (_currentController->CurrentState() == ControllerState::None) {
      co_await entry->Props.Initialize(*_currentController, GetCancellationToken());
    }
  } catch (...) {
    // Kept instead of handled here, so that OnBeforeExecute still comes and both kinds of failure
    // end in the same place below.
    failure = std::current_exception();
  }
  co_await OnBeforeExecute(_currentController, _stacked);
  try {
    bool isStopped = GetCancellationToken().IsCancelled();  // the machine, while the state was on its way
    if (!failure && !isStopped) co_await _currentController->Execute(_executeSource->Token());
  } catch (...) {
    failure = std::current_exception();
  }
  if (failure) {
    Logger().Error("Exception in state. Returning to previous state", failure);
    auto pending = std::exchange(_controllerSwitchTo, nullptr);  // a switch that was asked for still happens
    co_return Result{pending ? pending : StateMachineTools::GoBack(), nullptr};
  }

  auto* answers = dynamic_cast<IWithResult<StackInstruction>*>(_currentController.get());
  // The state's own answer counts only if its execution wasn't cancelled. Otherwise a requested
  // switch is the answer, and without one the state just leaves the stack, as does a plain
  // controller that has run to its end.
  if (answers && !_executeSource->IsCancelled()) co_return answers->Result();
  if (_controllerSwitchTo) co_return Result{std::exchange(_controllerSwitchTo, nullptr), nullptr};
  if (!_stacked.IsEmpty()) _stacked.Pop();  // a machine that was stopped has none left
  co_return std::nullopt;
}

// An entry whose key matches a living child reuses that child; the factory is called only when
// there is none.
Ref<ControllerBase> StackController::ControllerFor(const StackedControllerInfo& entry) {
  for (auto& child : Children().Controllers()) {
    if (child->Key() == entry.Key) return child;
  }
  return Children().Create(entry.Props.FactoryFunc, entry.Key);
}

Task<> StackController::OnBeforeInitialize(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> StackController::OnBeforeExecute(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> StackController::OnBeforeStop(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> StackController::OnAfterStop(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> StackController::OnAfterDispose(Ref<ControllerBase>, const StateStack&) { return {}; }
