#include "framework/states/StateMachine.h"

#include "base/WhenAll.h"

Task<> StateMachine::OnInitialize(std::vector<StackEntry> chain, CancellationToken token) {
  AddState(std::move(chain));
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
    decorator->Execute(token).Forget();
  }
}

Task<> StateMachine::CallDecorators(Hook hook, Ref<ControllerBase> state, const StateStack& stacked) {
  std::vector<Task<>> waiting;
  for (auto& decorator : _decorators) {
    auto task = ((*decorator).*hook)(state, stacked);
    if (task.IsDone()) {
      co_await std::move(task);  // a failure keeps the next ones from being called
    } else {
      waiting.push_back(std::move(task));
    }
  }
  if (!waiting.empty()) co_await WhenAllOrFirstFailure(std::move(waiting));
}

Task<> StateMachine::OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeInitialize, std::move(state), stacked);
}
Task<> StateMachine::OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeExecute, std::move(state), stacked);
}
Task<> StateMachine::OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) {
  return CallDecorators(&BaseStateMachineDecorator::OnBeforeStop, std::move(state), stacked);
}
Task<> StateMachine::OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) {
  return CallDecorators(&BaseStateMachineDecorator::OnAfterStop, std::move(state), stacked);
}
Task<> StateMachine::OnAfterDispose(Ref<ControllerBase> state, const StateStack& stacked) {
  return CallDecorators(&BaseStateMachineDecorator::OnAfterDispose, std::move(state), stacked);
}
