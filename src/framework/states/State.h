#pragma once
#include "base/CompletionSource.h"
#include "framework/states/StateController.h"
#include "framework/states/StateMirrorEvent.h"

struct IBackButtonProcessor {
  virtual ~IBackButtonProcessor() = default;
  virtual void OnBackKeyPressed() = 0;
};

/// Where a state's answer arrives; the first one counts.
using StateAnswer = CompletionSource<StackInstruction>;

/// The answer, or Exit() when the token is cancelled before.
Task<StackInstruction> WaitForAnswer(StateAnswer answer, CancellationToken token);
/// The task's instruction, if it gives one, becomes the answer. Nobody waits for the task.
void WithChangingState(Task<StackInstruction> task, StateAnswer answer);

/// One screen, popup or step of a flow. It runs until one of its handlers completes it with where to go next:
///
///   void ShopState::OnBuy(int item) { Complete(GoTo(_success).WithPayload(item)); }
template <class T = Unit>
class State : public StateController<T>, public IBackButtonProcessor {
 public:
  void OnBackKeyPressed() override {}

 protected:
  /// The first answer counts, later ones do nothing.
  void Complete(StackInstruction answer) { Answer.TrySetResult(std::move(answer)); }
  void GoToPreviousState() { Complete(this->GoBack()); }

  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    return WaitForAnswer(Answer, std::move(token));
  }

  const StateAnswer Answer;
};

/// One of the states between which the root machine switches: the map, a level, a farm. With a payload it hands the
/// events that a StateMirrorEvent carries to everything below it.
template <class T = Unit>
class RootState : public State<T> {
 protected:
  bool HandleEvent(const ControllerEvent& event) override {
    if constexpr (!std::is_same_v<T, Unit>) {
      if (auto* mirror = event.As<StateMirrorEvent>()) this->DivingEvent(mirror->CertainEvent());
    }
    return false;
  }
};
