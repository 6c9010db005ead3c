/*
 * Builds the entries that mean leaving or going back, and lets a task or a cancelled token settle
 * the answer that a state's run waits for.
 */
#include "framework/states/StateController.h"

#include "framework/states/State.h"

template class ResultKeeper<StackInstruction>;

StackEntry StateMachineTools::Exit() {
  StackedControllerInfo marker;
  marker.IsFinalState = true;
  return std::make_shared<const StackedControllerInfo>(std::move(marker));
}

StackEntry StateMachineTools::GoBack() {
  StackedControllerInfo marker;
  marker.IsGoBack = true;
  return std::make_shared<const StackedControllerInfo>(std::move(marker));
}

StackInstruction MultipleStackedControllerInfoBuilder::Exit() {
  // The front of the list is pushed first and so lies deepest: the marker is reached only after
  // the states above it.
  _infos.insert(_infos.begin(), StateMachineTools::Exit());
  return Done();
}

Task<StackInstruction> WaitForAnswer(StateAnswer answer, CancellationToken token) {
  // Cancellation completes the awaited answer with an exit, so the wait ends with an instruction.
  auto cancelled = token.Register([answer] { answer.TrySetResult(StateMachineTools::Exit()); });
  co_return co_await answer;
}

static Task<> PassAnswerOn(Task<StackInstruction> task, StateAnswer answer) {
  auto instruction = co_await std::move(task);
  // An instruction without a value leaves the answer open for another.
  if (instruction.HasValue()) answer.TrySetResult(std::move(instruction));
}

void WithChangingState(Task<StackInstruction> task, StateAnswer answer) {
  PassAnswerOn(std::move(task), std::move(answer)).Forget();
}
