/*
 * Drives whole machines frame by frame and checks the order of calls, the state that runs and the
 * stack that is left. Running builds a machine below a test root, starts it and steps the frame
 * loop; Answer completes the screen in Screen::Current and steps again. Screens and tracers write
 * to the shared gTrace, which Running clears, so a test must read the lines of one machine before
 * it builds the next.
 */
#include "framework/states/StateMachine.h"

#include <doctest/doctest.h>

#include <set>

#include "base/LogCapture.h"
#include "framework/controllers/TestTree.h"
#include "framework/states/ManyStatesAFrame.h"
#include "framework/states/State.h"

using Lines = std::vector<std::string>;

namespace {
Lines gTrace;

/// Answers what the test gives it. Its payload is its name.
struct Screen : State<std::string> {
  static inline Screen* Current = nullptr;
  static inline std::set<void*> Frames;  // where on the stack states begin to run
  std::string Name;

  Task<> OnInitialize(std::string name, CancellationToken) override {
    // Until here the name is empty, so a hook that comes earlier writes a blank one.
    Name = name;
    gTrace.push_back("initialize " + Name);
    if (Name == "broken") throw InvalidOperation("broken");
    return {};
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    gTrace.push_back("run " + Name);
    // A state that ran nested inside the call of the one before would add another address to the
    // set.
    Frames.insert(__builtin_frame_address(0));
    Current = this;
    return State::RunningForResult(std::move(token));
  }
  Task<> OnStop(bool) override {
    gTrace.push_back("stop " + Name);
    return {};
  }
  void OnDispose() override {
    gTrace.push_back("dispose " + Name);
    // A screen that has started since must stay the current one.
    if (Current == this) Current = nullptr;
  }
  using State::Complete;
  using State::Exit;
  using State::ExitTo;
  using State::GoBack;
  using State::GoTo;
  using State::ManyStates;
};

StackEntry ToScreen(std::string name) { return StateMachineTools::GoTo(New<Screen>()).WithPayload(std::move(name)); }

/// Writes each hook with the state's name and the size of the stack.
struct Tracer : BaseStateMachineDecorator {
  static std::string NameOf(ControllerBase& state) { return static_cast<Screen&>(state).Name; }
  void Trace(const char* hook, ControllerBase& state, const StateStack& stacked) {
    gTrace.push_back("  " + Key() + " " + hook + " " + static_cast<Screen&>(state).Name + " " +
                     std::to_string(stacked.Size()));
  }
  Task<> OnBeforeInitialize(Ref<ControllerBase> state, const StateStack& stacked) override {
    Trace("before initialize", *state, stacked);
    return {};
  }
  Task<> OnBeforeExecute(Ref<ControllerBase> state, const StateStack& stacked) override {
    Trace("before execute", *state, stacked);
    // Keeps the hook pending for a frame, which shows that the next tracer is called all the same
    // and gives a test a gap in which to stop the machine.
    co_await NextFrame();
  }
  Task<> OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) override {
    Trace("before stop", *state, stacked);
    return {};
  }
  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack& stacked) override {
    Trace("after stop", *state, stacked);
    return {};
  }
  Task<> OnAfterDispose(Ref<ControllerBase> state, const StateStack& stacked) override {
    Trace("after dispose", *state, stacked);
    return {};
  }
};

struct PlainMachine : StateMachine {};
struct TracedMachine : StateMachine {
  TracedMachine() {
    Decorate(New<Tracer>());
    Decorate(New<Tracer>());
  }
};

/// A machine that runs below a root.
template <class M>
struct Running {
  // With zero frames a test sees only what the machine does without waiting for the frame loop.
  explicit Running(std::vector<StackEntry> chain, int frames = 3) {
    gTrace.clear();
    Machine = Tree.Children().Create(New<M>());
    RunToEnd(Machine->Initialize(std::move(chain)));
    End = Machine->Execute();
    Step(frames);
  }
  void Step(int frames = 3) {
    while (frames--) FrameLoop::Main().Step(0.1);
  }
  void Answer(StackInstruction answer) {
    // Ends the test here when no screen runs, before the null pointer is used.
    REQUIRE(Screen::Current);
    Screen::Current->Complete(std::move(answer));
    Step();
  }
  std::string Now() const { return Screen::Current ? Screen::Current->Name : "none"; }

  // Declared first and so destroyed last, after the task and the reference to the machine.
  TestTree Tree;
  Ref<M> Machine;
  Task<> End;
};
}  // namespace

TEST_CASE("the order of everything around one change of state") {
  Running<TracedMachine> flow({ToScreen("under"), ToScreen("a")});
  flow.Answer(ToScreen("x"));
  // The first state initializes before its hooks because StateMachine::OnInitialize sets it up
  // before there are decorators; x gets the hooks first, and its name is still blank in them. The
  // stack changes before the old state stops: a starts with 2 entries, and its stop already shows
  // 3, with x on top. Within each moment tracer 0 comes before tracer 1.
  CHECK(gTrace == Lines{
                      "initialize a",
                      "  0 before initialize a 2",
                      "  1 before initialize a 2",
                      "  0 before execute a 2",
                      "  1 before execute a 2",
                      "run a",
                      "  0 before stop a 3",
                      "  1 before stop a 3",
                      "stop a",
                      "  0 after stop a 3",
                      "  1 after stop a 3",
                      "dispose a",
                      "  0 after dispose a 3",
                      "  1 after dispose a 3",
                      "  0 before initialize  3",
                      "  1 before initialize  3",
                      "initialize x",
                      "  0 before execute x 3",
                      "  1 before execute x 3",
                      "run x",
                  });
}

TEST_CASE("a state that failed to initialize goes back, in the log") {
  LogCapture log;
  Running<TracedMachine> flow({ToScreen("a")});
  gTrace.clear();
  flow.Answer(ToScreen("broken"));
  flow.Step();
  CHECK(flow.Now() == "a");
  // The hook is still called, with broken on top of a and thus 2 entries. The failure then keeps
  // the state from running.
  CHECK(std::ranges::count(gTrace, "  0 before execute broken 2") == 1);
  CHECK(std::ranges::count(gTrace, "run broken") == 0);
  CHECK(log.Lines(LogLevel::Error) ==
        Lines{"[Screen] Controller '/TestRoot/TracedMachine/Screen((anonymous namespace).Screen)'",
              "[TracedMachine] Exception in state. Returning to previous state"});
}

TEST_CASE("a failure leads back past the states that had only led to it") {
  // Answers while it initializes, so the player never stays there. Going back just one state from
  // broken would create it again, and it would lead to broken once more.
  struct Passage : State<> {
    Task<> OnInitialize(CancellationToken) override {
      Complete(ToScreen("broken"));
      return {};
    }
  };
  auto passage = [] { return StateMachineTools::GoTo(New<Passage>()).WithoutPayload(); };
  LogCapture log;
  Running<PlainMachine> flow({ToScreen("idle"), ToScreen("next"), passage()}, 6);
  CHECK(flow.Now() == "next");
  flow.Answer(passage());
  flow.Step();
  CHECK(flow.Now() == "next");  // the player was there
  // Both broken and the passage are gone, which leaves next on top of idle.
  CHECK(flow.Machine->StackSize() == 2);
  CHECK(log.Lines(LogLevel::Error).size() == 4);  // the machine tells each failure once more
  // Failures are kept by class: next is a Screen too and runs on, yet the class counts as failed
  // because of broken.
  CHECK(flow.Machine->HasFailed(ClassId::Of<Screen>()));
  CHECK(!flow.Machine->HasFailed(ClassId::Of<Passage>()));
}

TEST_CASE("a failure leads back to a state that once led on at once, and has been seen since") {
  struct Guide : Screen {
    // Running clears the trace before it creates the machine, so this holds only for the first
    // guide. Later ones find lines there and wait for an answer.
    bool IsFirst = gTrace.empty();
    Task<> OnInitialize(std::string name, CancellationToken token) override {
      if (IsFirst) Complete(ToScreen("next"));
      return Screen::OnInitialize(std::move(name), std::move(token));
    }
  };
  LogCapture log;
  auto guide = StateMachineTools::GoTo(New<Guide>()).WithPayload(std::string("guide"));
  // The same entry lies there twice. Whichever guide ran after a failure, the name would be the
  // same, so the size of the stack has to tell them apart.
  Running<PlainMachine> flow({guide, guide}, 6);
  CHECK(flow.Now() == "next");
  flow.Answer(StateMachineTools::GoBack());
  CHECK(flow.Now() == "guide");
  flow.Answer(ToScreen("broken"));
  // The upper guide waited for an answer after the way back and is no longer passed over. Only
  // broken has left the stack; without the guide the size would be 1.
  CHECK(flow.Machine->StackSize() == 2);
}

TEST_CASE("a machine ends with the last instruction, which names where its caller goes") {
  SUBCASE("exit to a state") {
    Running<PlainMachine> flow({ToScreen("under"), ToScreen("a")});
    auto* a = Screen::Current;
    flow.Answer(a->ExitTo(New<Screen>()).WithPayload("outside"));
    REQUIRE(flow.End.IsDone());
    auto result = flow.Machine->Result().Get().Entry;
    // The answer was built as final, but the result no longer is. StateStack::Apply would end a
    // calling machine on a final entry, whereas this one can be gone to.
    CHECK(!result->IsFinalState);
    CHECK(!result->IsExitControllerInfo());
    CHECK(result->ControllerArgs == StatePayload(std::string("outside")));
    // Ending does not stop the last state: its entry is popped, which leaves under alone on the
    // stack, while the object runs on.
    CHECK(a->CurrentState() == ControllerState::Running);
    CHECK(flow.Machine->StackSize() == 1);
  }
  SUBCASE("exit") {
    Running<PlainMachine> flow({ToScreen("a")});
    flow.Answer(Screen::Current->Exit());
    auto result = flow.Machine->Result().Get().Entry;
    CHECK(result->IsExitControllerInfo());
    CHECK(!result->IsGoBack);
  }
  SUBCASE("nothing left to go back to") {
    Running<PlainMachine> flow({ToScreen("a")});
    // Popping the only entry empties the stack, and the machine hands the same go-back marker to
    // its caller.
    flow.Answer(Screen::Current->GoBack());
    CHECK(flow.Machine->Result().Get().Entry->IsGoBack);
    CHECK(gTrace.back() == "run a");  // the last state ends with the machine
  }
}

TEST_CASE("states run one after the other and come back as new objects with the same payload") {
  Running<PlainMachine> flow({ToScreen("a")});
  // The builder puts each entry in front, so its list is q, p. Pushed in that order they give the
  // stack p, q, a, and p runs first.
  flow.Answer(
      Screen::Current->ManyStates().GoTo(New<Screen>()).WithPayload("p").GoTo(New<Screen>()).WithPayload("q").Done());
  CHECK(flow.Now() == "p");
  flow.Answer(Screen::Current->GoBack());
  CHECK(flow.Now() == "q");
  flow.Answer(Screen::Current->GoBack());
  CHECK(flow.Now() == "a");
  flow.Answer(Screen::Current->GoTo(New<Screen>()).IgnoreInHistory().WithPayload("ignored"));
  flow.Answer(ToScreen("top"));
  flow.Answer(Screen::Current->GoBack());
  // The stack was top, ignored, a. Going back pops top and then also the entry that is ignored in
  // history.
  CHECK(flow.Now() == "a");
  CHECK(flow.Machine->StackSize() == 1);
}

TEST_CASE("others change the stack under a running state, or put another in its place") {
  Running<PlainMachine> flow({ToScreen("a")});
  flow.Machine->AddStateAsNext(ToScreen("next"));
  // ToScreen makes a new entry each time, so this finds next by its contents and not by its
  // address.
  CHECK(flow.Machine->Contains(ToScreen("next")));
  CHECK(!flow.Machine->Contains(ToScreen("other")));
  CHECK(flow.Machine->ContainsByType(ClassId::Of<Screen>()));
  // Screen derives from this class, but a base class does not count here.
  CHECK(!flow.Machine->ContainsByType(ClassId::Of<State<std::string>>()));
  flow.Answer(Screen::Current->GoBack());
  CHECK(flow.Now() == "next");

  flow.Machine->ChangeActiveController(ToScreen("urgent"));
  flow.Step();
  CHECK(flow.Now() == "urgent");
  flow.Answer(Screen::Current->GoBack());
  // The switch left next below urgent, so going back finds it.
  CHECK(flow.Now() == "next");
}

TEST_CASE("a stopped machine stops its state and answers with its exit") {
  Running<PlainMachine> flow({ToScreen("under"), ToScreen("a")});
  RunToEnd(flow.Machine->Stop());
  flow.Step();
  CHECK(flow.End.IsDone());
  // The state below is dropped as well, without having run.
  CHECK(flow.Machine->StackSize() == 0);
  CHECK(flow.Machine->Result().Get().Entry->IsExitControllerInfo());
  CHECK(!flow.Machine->Result().Get().Entry->IsGoBack);
  CHECK(gTrace.back() == "stop a");
}

TEST_CASE("a machine that is stopped between two states runs no other") {
  Running<TracedMachine> flow({ToScreen("a")});
  // Answer would step three frames and let x run. One frame leaves the machine inside the hook
  // before execute, where the tracers wait for the next frame.
  Screen::Current->Complete(ToScreen("x"));
  flow.Step(1);
  REQUIRE(gTrace.back() == "  1 before execute x 2");
  RunToEnd(flow.Machine->Stop());
  flow.Step();
  CHECK(flow.End.IsDone());
  CHECK(std::ranges::count(gTrace, "run x") == 0);
}

TEST_CASE("a machine remembers no more states than it may") {
  struct Forgetful : StateMachine {
    Forgetful() { MaxHistorySize = 1; }
  };
  Running<Forgetful> flow({ToScreen("a")});
  flow.Answer(ToScreen("b"));
  // Pushing b makes two entries, one more than allowed, so a is dropped from the bottom. Going
  // back from b then finds nothing and ends the machine.
  CHECK(flow.Machine->StackSize() == 1);
  flow.Answer(Screen::Current->GoBack());
  CHECK(flow.End.IsDone());
}

TEST_CASE("states that answer at once may share a frame, where the machine is marked so") {
  struct Passing : Screen {
    Task<StackInstruction> RunningForResult(CancellationToken token) override {
      // Called for the trace line and for Screen::Current. Its own answer is not waited for, since
      // the line below gives one at once.
      Screen::RunningForResult(std::move(token)).Forget();
      co_return Name == "again" ? StackInstruction(StateMachineTools::GoTo(New<Passing>()).WithPayload("again"))
                                : GoBack();
    }
  };
  struct QuickMachine : StateMachine, ManyStatesAFrame {};
  auto passing = [](std::string name) { return StateMachineTools::GoTo(New<Passing>()).WithPayload(std::move(name)); };
  auto run = [] { return std::ranges::count_if(gTrace, [](auto& line) { return line.starts_with("run"); }); };

  Running<QuickMachine> chain({ToScreen("hub"), passing("a"), passing("b"), passing("c")}, 0);
  CHECK(gTrace.back() == "run hub");
  // c, b and a each go back at once, and hub then waits for an answer: four runs before the first
  // frame.
  CHECK(run() == 4);
  Running<QuickMachine> circle({passing("again")}, 0);
  // This state leads to itself without end, so only the limit stops it. The trace was cleared for
  // the new machine and counts its runs alone.
  CHECK(run() == ManyStatesAFrame::kMostStates);
  circle.Step(1);
  // The next frame allows the full number again. The frame loop also steps the first machine, but
  // hub still waits and writes nothing.
  CHECK(run() == 2 * ManyStatesAFrame::kMostStates);
}

TEST_CASE("fifty states deep, ten thousand changes") {
  std::vector<StackEntry> chain;
  for (int i = 0; i < 50; ++i) chain.push_back(ToScreen(std::to_string(i)));
  Running<PlainMachine> flow(std::move(chain));
  // Forgets the run of the first state, which began from the constructor and not from the loop
  // below.
  Screen::Frames.clear();
  for (int i = 0; i < 10'000; ++i) {
    auto* now = Screen::Current;
    REQUIRE(now);
    // Each round of three pushes a state, replaces it and goes back, so the size runs 51, 51, 50.
    auto to = now->GoTo(New<Screen>());
    now->Complete(i % 3 == 0   ? to.WithPayload("pushed")
                  : i % 3 == 1 ? to.Forward().WithPayload("instead")
                               : now->GoBack());
    flow.Step(1);
    // Keeps the trace from growing over ten thousand changes.
    gTrace.clear();
  }
  CHECK(Screen::Frames.size() == 1);  // the stack has not grown
  // 10,000 changes are 3,333 full rounds, which end at 50, and one more push.
  CHECK(flow.Machine->StackSize() == 51);
  // Entries that wait on the stack have no controller; only the running state has one.
  CHECK(flow.Machine->Children().Controllers().size() == 1);
}

TEST_CASE("a root state hands a mirrored event to everything below it") {
  struct Shown : AnonymousControllerEvent {};
  struct Meter : Controller<> {
    int Seen = 0;
    Task<> OnInitialize(CancellationToken) override { return {}; }
    Task<> Running(CancellationToken) override { return {}; }
    bool HandleEvent(const ControllerEvent& event) override { return event.As<Shown>() && ++Seen; }
  };
  // The mirror works at a root state that has a payload, hence the int.
  struct Map : RootState<int> {
    Task<> OnInitialize(int, CancellationToken) override { return {}; }
  };
  TestTree tree;
  auto map = RunToEnd(tree.Children().InitAndRun(New<Map>(), 1));
  auto sender = RunToEnd(map->Children().Run(New<Meter>()));
  auto meter = RunToEnd(map->Children().Run(New<Meter>()));
  // The two meters are siblings, so an event that only bubbled up would not reach the other one.
  // The wrapper climbs to the map, which offers the event inside it to those below.
  sender->BubbleEvent(StateMirrorEvent(*sender, Shown()));
  CHECK(meter->Seen == 1);
}

TEST_CASE("a switch that is pending when its state fails still happens") {
  struct Switching : Screen {
    Task<StackInstruction> RunningForResult(CancellationToken) override {
      // The switch is asked for while this state runs and has to wait. The throw that follows must
      // not lose it.
      static_cast<PlainMachine&>(*Parent()).ChangeActiveController(ToScreen("wanted"));
      throw InvalidOperation("broken");
    }
  };
  LogCapture log;
  Running<PlainMachine> flow({StateMachineTools::GoTo(New<Switching>()).WithPayload("a")});
  // The failing screen does not set Screen::Current, so this name can only come from the state
  // that was switched to.
  CHECK(flow.Now() == "wanted");
  CHECK(!flow.Machine->HasPendingSwitch());
}
