/*
 * Stress test: for 60 seeds it builds a tree of nested machines and lets random actions complete,
 * stop, dispose or redirect the steps that are alive. Steps enter themselves in a static list of
 * weak references, from which the test picks its next target and by which it sees at the end
 * whether one was left over. Hooks and stops that take a frame let actions land in the middle of a
 * transition.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/Random.h"
#include "framework/controllers/TestTree.h"
#include "framework/states/State.h"
#include "framework/states/StateMachine.h"

namespace {
struct Decorator : BaseStateMachineDecorator {
  Task<> OnBeforeStop(Ref<ControllerBase>, const StateStack&) override { return DelayFrames(1); }
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override {
    CHECK(state->CurrentState() > ControllerState::Running);
    CHECK(!stacked.IsEmpty());  // its top is the next state
    return DelayFrames(1);
  }
};
struct Machine : StateMachine {
  Machine() { Decorate(New<Decorator>()); }
};

/// Waits, fails and starts others, depending on its number.
struct Step : State<int> {
  static inline std::vector<Weak<Step>> All;
  Task<> OnInitialize(int number, CancellationToken token) override {
    All.push_back(Self(this));
    Subscriptions().Attach([this] { ++Released; });
    // The number picks the behaviour and shrinks on the way down, so the nesting ends. 99 starts
    // 49 as a child, which waits 4 frames and starts a machine with 16, which waits one frame and
    // fails.
    if (number % 3 == 1) co_await DelayFrames(number % 5, token);
    if (number % 7 == 2) throw InvalidOperation("step");
    if (number % 4 == 3) co_await Children().InitAndRun(New<Step>(), number / 2, token);
    if (number % 5 == 4) {
      co_await Children().InitAndRun(New<Machine>(), {StateMachineTools::GoTo(New<Step>()).WithPayload(number / 3)},
                                     token);
    }
  }
  Task<> OnStop(bool) override { co_await NextFrame(); }
  int Released = 0;
  using State::Complete;
  using State::ExitTo;
  using State::GoBack;
  using State::GoTo;
};
}  // namespace

TEST_CASE("anything in the tree may end at any time, also by its own doing") {
  Step::All.clear();
  LogCapture log;  // many of these steps are refused
  auto& loop = FrameLoop::Main();
  for (int seed = 0; seed < 60; ++seed) {
    Random random(seed);
    TestTree tree;
    auto to = [&] { return StateMachineTools::GoTo(New<Step>()).WithPayload(random.Next(0, 100)); };
    // Held strongly, so calls may also reach a machine that has already ended.
    Ref<Machine> machine;
    for (int i = 0; i < 100; ++i) {
      std::erase_if(Step::All, [](auto& step) { return step.expired(); });
      if (Step::All.empty() || i % 20 == 0) {
        tree.Children().InitAndRun(New<Machine>(), {to(), to()}).Forget();
        // Relies on InitAndRun having added the machine to the children before it returns.
        machine = std::static_pointer_cast<Machine>(tree.Children().Controllers().back());
        continue;
      }
      auto step = Step::All[size_t(random.Next(0, int(Step::All.size())))].lock();
      switch (random.Next(0, 12)) {
        case 0: step->Complete(step->GoBack()); break;
        case 1: step->Complete(to()); break;
        case 2: step->Complete(step->GoTo(New<Step>()).Forward().WithPayload(i)); break;
        case 3: step->Complete(step->ExitTo(New<Step>()).WithPayload(i)); break;
        case 4: step->Stop().Forget(); break;
        case 5: step->Dispose(); break;
        case 6: machine->ChangeActiveController(to()); break;
        case 7: machine->ShowNow(to()); break;
        case 8: machine->AddStateAsNext(to()); break;
        case 9: step->Children().RunToDispose(New<Step>(), i).Forget(); break;
        case 10: Kill(step).Forget(); break;
        case 11:
          if (i % 3 == 0) machine->Stop().Forget();
          break;
      }
      step = nullptr;
      // Only odd turns advance a frame, so two actions can meet within the same one.
      if (i % 2) loop.Step(0.1);
    }
  }
  // The trees are gone by now, so a step that still lives is held by something that should have
  // let go.
  std::erase_if(Step::All, [](auto& step) { return step.expired(); });
  CHECK(Step::All.empty());
}
