/*
 * Gives decorators a default life: keep the machine, stay Running until cancelled, and answer
 * every hook with a finished task, so a subclass overrides just what it needs.
 */
#include "framework/states/BaseStateMachineDecorator.h"

#include "base/CompletionSource.h"

Task<> BaseStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken) {
  // A plain pointer that owns nothing: the machine must outlive its use here.
  _stackController = machine;
  return {};
}

Task<> BaseStateMachineDecorator::Running(CancellationToken token) {
  CompletionSource<> ended;
  // Cancelling completes the wait with a result, so Running returns normally instead of throwing.
  auto cancelled = token.Register([ended] { ended.TrySetResult(); });
  co_await ended;
}

Task<> BaseStateMachineDecorator::OnBeforeInitialize(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> BaseStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> BaseStateMachineDecorator::OnBeforeStop(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> BaseStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) { return {}; }
Task<> BaseStateMachineDecorator::OnAfterDispose(Ref<ControllerBase>, const StateStack&) { return {}; }
