/*
 * Starts a machine with its first state and then its decorators, and passes each moment in a
 * state's life on to them. The five hooks share CallDecorators, which starts the decorators' tasks
 * in the order of _decorators and then waits for the unfinished ones together.
 */
#include "framework/states/StateMachine.h"

#include "base/WhenAll.h"

Task<> StateMachine::OnInitialize(std::vector<StackEntry> chain, CancellationToken token) {
  AddState(std::move(chain));
  // The copy keeps the entry alive while its initialization is awaited. Top throws when the stack
  // is empty.
  auto first = Stacked().Top();
  co_await first->Props.Initialize(*ControllerFor(*first), {});
  token.ThrowIfCancelled();
  co_await InitDecorators(token);
}

Task<> StateMachine::InitDecorators(CancellationToken token) {
  for (auto& factory : _decoratorFactories) {
    auto key = std::to_string(_decorators.size());  // no state has such a key
    auto decorator = Children().Create(factory, key);
    _decorators.push_back(decorator);
    co_await decorator->Initialize(this, token);
    token.ThrowIfCancelled();
    // Not awaited, so the next decorator is set up while this one runs.
    decorator->Execute(token).Forget();
  }
}

Task<> StateMachine::CallDecorators(Hook hook, Ref<ControllerBase> state) {
  std::vector<Task<>> waiting;
  for (auto& decorator : _decorators) {
    if (CurrentState() != ControllerState::Running) co_return;  // stopped meanwhile, and the decorators with it
    auto task = ((*decorator).*hook)(state, Stacked());
    if (task.IsDone()) {
      co_await std::move(task);  // a failure keeps the next ones from being called
    } else {
      // A pending hook does not hold back the next decorator's call; all pending ones are awaited
      // after the loop.
      waiting.push_back(std::move(task));
    }
  }
  if (!waiting.empty()) co_await WhenAllOrFirstFailure(std::move(waiting));
}

Task<> StateMachine::OnBeforeInitialize(Ref<ControllerBase> state, const StateStack&) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeInitialize, std::move(state));
}
Task<> StateMachine::OnBeforeExecute(Ref<ControllerBase> state, const StateStack&) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeExecute, std::move(state));
}
Task<> StateMachine::OnBeforeStop(Ref<ControllerBase> state, const StateStack&) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeStop, std::move(state));
}
Task<> StateMachine::OnAfterStop(Ref<ControllerBase> state, const StateStack&) {
  return CallDecorators(&BaseStateMachineDecorator::OnAfterStop, std::move(state));
}
Task<> StateMachine::OnAfterDispose(Ref<ControllerBase> state, const StateStack&) {
  return CallDecorators(&BaseStateMachineDecorator::OnAfterDispose, std::move(state));
}
