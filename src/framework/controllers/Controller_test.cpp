/*
 * Drives controllers through their lives in a small tree and checks what can be seen from outside:
 * states, paths, logs, events and results. Handlers write into one shared trace, which a case
 * clears or replaces before it compares. A task starts when it is made and goes on to its first
 * wait; RunToEnd brings it to its end. A case that has to cancel, stop or dispose something in the
 * middle therefore keeps the task in a variable first.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "framework/controllers/ControllerErrors.h"
#include "framework/controllers/ControllerLoop.h"
#include "framework/controllers/TestTree.h"

using Lines = std::vector<std::string>;

namespace {
Lines gTrace;

// An empty text means that nothing was thrown, so a refusal that doesn't come fails the
// comparison.
std::string MessageOfFailure(auto run) {
  try {
    run();
  } catch (const std::exception& failure) {
    return failure.what();
  }
  return "";
}

/// Does nothing by itself.
struct Plain : Controller<> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override { return {}; }
};

/// Runs until it is cancelled.
struct Waiting : Plain {
  // The delay is too long to run out in a test, so only the token ends it.
  Task<> Running(CancellationToken token) override { co_await Delay(1e9, token); }
};

namespace Levels {
struct C : Plain {
  Task<> Running(CancellationToken) override {
    // Waits a frame first, so the failure comes while both parents are suspended in their own
    // runs, not during the calls that started them.
    co_await NextFrame();
    throw InvalidOperation("boom");
  }
};
template <class Child>
struct Level : Plain {
  Task<> Running(CancellationToken) override {
    std::exception_ptr failure;
    try {
      co_await Children().Run(New<Child>());
    } catch (...) {
      gTrace.push_back(MessageOf(std::current_exception()));
      // Rethrown so that this level's own supervisor gets it too; swallowing it would end the
      // chain here.
      throw;
    }
  }
  bool HandleEvent(const ControllerEvent& event) override {
    if (event.As<ControllerFailedEvent>()) gTrace.push_back(Name() + " hears of " + event.Sender()->Name());
    // Not answered, so the event goes on to the next ancestor.
    return false;
  }
};
struct B : Level<C> {};
struct AController : Level<B> {
  // No children made this one, so it needs a system of its own; without one its steps would do
  // nothing but warn. Its name appears as A in the paths.
  AController() { BecomeRoot(std::make_shared<TestControllerSystem>()); }
};
}  // namespace Levels
}  // namespace

TEST_CASE("every step of a life is told once, in order, and releases what belongs to it") {
  struct Screen : Controller<int> {
    Task<> OnInitialize(int level, CancellationToken) override {
      gTrace.push_back("initialize " + std::to_string(level));
      Subscriptions().Attach([] { gTrace.push_back("subscription"); });
      Resources().Attach([] { gTrace.push_back("resource"); });
      return {};
    }
    Task<> Running(CancellationToken) override {
      gTrace.push_back("run");
      return {};
    }
    Task<> OnStop(bool) override {
      gTrace.push_back("stop");
      return {};
    }
    void OnDispose() override { gTrace.push_back("dispose"); }
  };
  gTrace.clear();
  TestTree tree;
  auto screen = tree.Children().Create(New<Screen>(), "7");
  // Subscribed before the first step, so that the change from None is heard as well.
  auto changes = screen->StateChanged.Subscribe(
      [](auto change) { gTrace.push_back(std::string(ToString(change.Previous)) + " > " + ToString(change.New)); });
  RunToEnd(screen->Initialize(7));
  RunToEnd(screen->Execute());
  RunToEnd(screen->Stop());
  CHECK(screen->FullName() == "/TestRoot/Screen(7)");
  screen->Dispose();
  // The second disposal must add nothing to the trace.
  screen->Dispose();
  // A disposed controller no longer has a parent, so the path begins with itself.
  CHECK(screen->FullName() == "/Screen(7)");
  // Initialized, Stopped and Disposed are told after their hooks, but Running before the work
  // begins. Subscriptions go at the stop, ahead of OnStop, so no handler is called into a
  // controller that is shutting down; resources last until the disposal.
  CHECK(gTrace == Lines{"initialize 7", "None > Initialized", "Initialized > Running", "run", "Running > Stopping",
                        "subscription", "stop", "Stopping > Stopped", "resource", "dispose", "Stopped > Disposed"});
}

TEST_CASE("a failure is logged once, wrapped at each level and leaves all Faulted") {
  gTrace.clear();
  LogCapture log;
  auto a = std::make_shared<Levels::AController>();
  RunToEnd(a->Initialize());
  CHECK_THROWS_AS(RunToEnd(a->Execute()), ControllerUnhandledException);
  // Only C logs: what reaches B and A is already a ControllerUnhandledException, which is not
  // logged again.
  CHECK(log.Lines(LogLevel::Warning) == Lines{"[C] Controller '/A/B/C'"});
  // Both ancestors hear of C before B catches anything, since the event is sent before the throw.
  // B's own failure is then heard by A alone, and its message holds two paths, the outer one
  // first.
  CHECK(gTrace == Lines{"B hears of C", "A hears of C", "[At Path: /A/B/C]Unhandled Exception Occured. boom",
                        "A hears of B",
                        "[At Path: /A/B]Unhandled Exception Occured. [At Path: /A/B/C]Unhandled Exception Occured. "
                        "boom"});
  // A failure takes no one out of the tree; the Faulted children are still found in the lists.
  auto b = a->Children().Controllers()[0];
  CHECK(a->CurrentState() == ControllerState::Faulted);
  CHECK(b->CurrentState() == ControllerState::Faulted);
  CHECK(b->Children().Controllers()[0]->CurrentState() == ControllerState::Faulted);
  a->Dispose();
}

TEST_CASE("steps out of their order are refused with the reason") {
  LogCapture log;
  TestTree tree;
  // "iese" stands for initialize, execute, stop and a second execute, which is the one refused.
  // The messages call that step Start.
  struct Case {
    std::string Steps;  // i: initialize, e: execute, s: stop; the last one is refused
    std::string Message;
  };
  const std::string start = "Plain: Method Start cannot be called when the state is ";
  const std::string stop = "Plain: Method Stop cannot be called when the state is ";
  for (auto& [steps, message] : std::vector<Case>{
           {"e", start + "None. Probably you forgot to initialize the Controller. Check if your controller calls "
                         "MakeInitialized."},
           {"iee", start + "Running. Don't call Start twice."},
           {"iese", start + "Stopped. You cannot reuse stopped controllers. Create a new one."},
           {"is", stop + "Initialized. You cannot stop controller in this state."},
           {"iess", stop + "Stopped. Controller is already stopped or stopping."},
           {"ii",
            "Plain: You cannot initialize controller when the state is Initialized. Controller is already "
            "initialized. Check if you call MakeInitialized twice."},
           {"iei",
            "Plain: You cannot initialize controller when the state is Running. You cannot initialize "
            "controller from the state."}}) {
    // Each row needs a new child, because a refusal leaves it Faulted and no state leads back.
    auto child = tree.Children().Create(New<Plain>());
    // The first throw ends the steps, so a refusal that came too early would show up as a
    // different message.
    auto last = MessageOfFailure([&] {
      for (char step : steps) {
        RunToEnd(step == 'i' ? child->Initialize() : step == 'e' ? child->Execute() : child->Stop());
      }
    });
    // The message has one path and no wrapping text, because the failure already names the
    // controller that rethrows it.
    CHECK(last == "[At Path: /TestRoot/Plain]" + message);
    // Even a controller that had stopped properly becomes Faulted by the refused call.
    CHECK(child->CurrentState() == ControllerState::Faulted);
  }
}

TEST_CASE("a controller that no children made does nothing but warn, and so does a disposed one") {
  LogCapture log;
  // Made directly rather than by a parent's children, so it has no place in a tree.
  auto alone = std::make_shared<Plain>();
  RunToEnd(alone->Initialize());
  CHECK(alone->CurrentState() == ControllerState::None);
  TestTree tree;
  auto child = tree.Children().Create(New<Plain>());
  child->Dispose();
  RunToEnd(child->Initialize());
  CHECK(child->CurrentState() == ControllerState::Disposed);
  // One line for each refused Initialize. Both paths are bare, since neither controller has a
  // parent at that moment.
  CHECK(log.Lines() == Lines{"[Plain] Controller '/Plain'", "[Plain] Controller '/Plain'"});
}

TEST_CASE("neither a cancelled initialization nor what follows it is a failure") {
  LogCapture log;
  TestTree tree;
  CancellationSource source;
  // Cancelled before the first step, so OnInitialize's result must not count.
  source.Cancel();
  auto child = tree.Children().Create(New<Plain>());
  RunToEnd(child->Initialize({}, source.Token()));
  // Without the cancelled token this call would be refused, as the state is still None.
  RunToEnd(child->Execute(source.Token()));
  CHECK(child->CurrentState() == ControllerState::None);
  CHECK(log.Lines(LogLevel::Error).empty());
}

TEST_CASE("a cancelled controller stops; one that is disposed while it runs ends in silence") {
  LogCapture log;
  TestTree tree;
  CancellationSource source;
  auto running = tree.Children().Run(New<Waiting>(), {}, {.Token = source.Token()});
  // The child is in the list already, because the run has gone on to its first wait.
  auto cancelled = tree.Children().Controllers()[0];
  source.Cancel();
  // The run ends without throwing: a cancellation from outside is treated as a stop.
  RunToEnd(std::move(running));
  CHECK(cancelled->CurrentState() == ControllerState::Stopped);

  auto other = tree.Children().Run(New<Waiting>());
  // Index 1, because the stopped controller keeps its place in the list; only a disposal takes one
  // out, as the size below shows.
  auto disposed = tree.Children().Controllers()[1];
  disposed->Dispose();
  CHECK(disposed->CurrentState() == ControllerState::Disposed);
  CHECK(tree.Children().Controllers().size() == 1);
  // The run that was left behind still has to finish, and it must neither throw nor move the state
  // away from Disposed.
  RunToEnd(std::move(other));
  CHECK(disposed->CurrentState() == ControllerState::Disposed);
  CHECK(log.Lines(LogLevel::Error).empty());
}

TEST_CASE("a disposal does every step, whatever fails") {
  struct Broken : Plain {
    Task<> OnInitialize(CancellationToken token) override {
      // Fails in the middle of the release, ahead of the resources and OnDispose, which must have
      // their turn all the same.
      Subscriptions().Attach([] { throw InvalidOperation("subscription"); });
      Resources().Attach([] { gTrace.push_back("resource"); });
      // Run within the initialization, so that the disposal finds a child to dispose.
      co_await Children().Run(New<Plain>(), {}, {.Token = token});
    }
    void OnDispose() override { throw InvalidOperation("dispose"); }
  };
  gTrace.clear();
  LogCapture log;
  TestTree tree;
  auto broken = RunToEnd(tree.Children().Run(New<Broken>()));
  // Held here because the disposal takes it from its parent's list, and its state is read
  // afterwards.
  auto child = broken->Children().Controllers()[0];
  broken->Dispose();
  CHECK(child->CurrentState() == ControllerState::Disposed);
  CHECK(gTrace == Lines{"resource"});
  // The subscription and OnDispose each log their own failure, and neither hides the other.
  CHECK(log.Lines(LogLevel::Error) ==
        Lines{"[Broken] Controller '/TestRoot/Broken'", "[Broken] Controller '/TestRoot/Broken'"});
}

TEST_CASE("a child that asks for it is made anew, with its key and its parent's argument, once") {
  struct Child : Controller<std::string> {
    Task<> OnInitialize(std::string name, CancellationToken) override {
      gTrace.push_back("new " + name);
      // Turns this child's plain failure into a restart request to its parent. The new child sets
      // the same strategy again in its own initialization.
      SetSupervisorStrategy(std::make_shared<OneForOneSupervisorStrategy>([](auto&) { return Directive::Restart; }));
      return {};
    }
    Task<> Running(CancellationToken) override { throw InvalidOperation("again"); }
  };
  struct Parent : Controller<std::string> {
    Task<> OnInitialize(std::string, CancellationToken) override { return {}; }
    Task<> Running(CancellationToken) override { co_await Children().Run(New<Child>(), "first", {.Key = "key"}); }
  };
  gTrace.clear();
  LogCapture log;
  TestTree tree;
  auto parent = RunToEnd(tree.Children().Run(New<Parent>(), "parent's"));
  // The first child gets the argument given to Run, the new one the argument of its parent. It
  // fails as well, and with one restart used up there is no third.
  CHECK(gTrace == Lines{"new first", "new parent's"});
  // Reaching the limit is logged but not thrown, so the parent's own run ends normally.
  CHECK(parent->CurrentState() == ControllerState::Running);
  // The new child took the old one's place instead of standing beside it.
  REQUIRE(parent->Children().Controllers().size() == 1);
  CHECK(parent->Children().Controllers()[0]->FullName() == "/TestRoot/Parent/Child(key)");
  CHECK(log.Lines(LogLevel::Error) == Lines{"[Parent] Restart Controller limit exceeded '/TestRoot/Parent'"});
}

TEST_CASE("who stands above the parent hears of a child that was made anew and goes on") {
  // Static because a local class cannot capture variables, and because the count must span the
  // failed child and its successor.
  static int runs;
  runs = 0;
  struct Child : Plain {
    Task<> OnInitialize(CancellationToken) override {
      SetSupervisorStrategy(std::make_shared<OneForOneSupervisorStrategy>([](auto&) { return Directive::Restart; }));
      return {};
    }
    Task<> Running(CancellationToken) override {
      // Only the first object fails; the one made after it runs through.
      if (++runs == 1) throw InvalidOperation("once");
      return {};
    }
  };
  struct Parent : Plain {
    Task<> Running(CancellationToken) override { co_await Children().Run(New<Child>()); }
  };
  LogCapture log;
  TestTree tree;
  RunToEnd(tree.Children().Run(New<Parent>()));
  CHECK(runs == 2);
  // The event starts above the parent that did the restart and, unanswered, ends at the root.
  CHECK(std::ranges::count(tree.Root->Unhandled, "ControllerRestartEvent") == 1);
}

TEST_CASE("events rise until they are answered, and dive to everything below") {
  struct Asked : ControllerEventWith<int> {
    using ControllerEventWith::ControllerEventWith;
  };
  struct Listener : Plain {
    bool Answers = false;
    bool HandleEvent(const ControllerEvent& event) override {
      if (!event.As<Asked>()) return false;
      gTrace.push_back(Key());
      return Answers;
    }
  };
  gTrace.clear();
  TestTree tree;
  // The tree is a above b and c, with d below b.
  auto a = RunToEnd(tree.Children().Run(New<Listener>(), {}, {.Key = "a"}));
  auto b = RunToEnd(a->Children().Run(New<Listener>(), {}, {.Key = "b"}));
  auto c = RunToEnd(a->Children().Run(New<Listener>(), {}, {.Key = "c"}));
  auto d = RunToEnd(b->Children().Run(New<Listener>(), {}, {.Key = "d"}));
  // Whatever rose while the tree was built is dropped, so that the count below is of Asked alone.
  tree.Root->Unhandled.clear();

  d->BubbleEvent(Asked(*d, 1));
  // The sender is not asked itself; its nearest ancestor comes first.
  CHECK(gTrace == Lines{"b", "a"});
  CHECK(tree.Root->Unhandled.size() == 1);
  b->Answers = true;
  // Now b answers, so the trace grows by one entry and a is not asked.
  d->BubbleEvent(Asked(*d, 1));
  CHECK(gTrace == Lines{"b", "a", "b"});

  gTrace.clear();
  a->DivingEvent(Asked(*a, 1));
  // Unlike a rising event, a diving one reaches its sender too. The later child c comes before b,
  // and d after its parent b.
  CHECK(gTrace == Lines{"a", "c", "b", "d"});

  gTrace.clear();
  // Reset, so that the silence of a below cannot come from an answer given by b.
  b->Answers = false;
  RunToEnd(b->Stop());
  d->BubbleEvent(Asked(*d, 1));
  // With b stopped the event gets no further: neither b nor a is asked.
  CHECK(gTrace.empty());
}

namespace {
/// Answers its argument, fails at 13 and never answers 0.
struct Question : ControllerWithResult<int, int> {
  int Argument = 0;
  Task<> OnInitialize(int argument, CancellationToken) override {
    Argument = argument;
    return {};
  }
  Task<int> RunningForResult(CancellationToken token) override {
    if (Argument == 13) throw InvalidOperation("thirteen");
    // Zero waits for the token, which leaves time to look at a child that has no result yet.
    if (!Argument) co_await Delay(1e9, token);
    co_return Argument;
  }
  Task<> OnStop(bool) override {
    // Fails only after the value is there, which tells a failed stop from a failed run.
    if (Argument == 99) throw InvalidOperation("stop");
    return {};
  }
};
}  // namespace

TEST_CASE("ways to run a child: what they give and what they leave") {
  LogCapture log;
  TestTree tree;
  auto& children = tree.Children();
  auto count = [&] { return children.Controllers().size(); };

  CHECK(RunToEnd(children.RunToDisposeForResult(New<Question>(), 5)) == 5);
  // At 13 the run itself fails, at 99 the stop after a good run; in both cases the child must be
  // disposed and the failure passed on.
  CHECK_THROWS_AS(RunToEnd(children.RunToDisposeForResult(New<Question>(), 13)), ControllerUnhandledException);
  CHECK_THROWS_AS(RunToEnd(children.RunToDisposeForResult(New<Question>(), 99)), ControllerUnhandledException);
  RunToEnd(children.RunToDispose(New<Question>(), 5));
  CHECK_THROWS_AS(RunToEnd(children.RunToDispose(New<Question>(), 99)), ControllerUnhandledException);
  CHECK(count() == 0);
  // RunToDispose leaves a child whose run failed, so this is the first one to stay in the list.
  CHECK_THROWS_AS(RunToEnd(children.RunToDispose(New<Question>(), 13)), ControllerUnhandledException);
  CHECK(count() == 1);

  CHECK(RunToEnd(children.RunForResult(New<Question>(), 6)).Value == 6);
  CHECK(RunToEnd(children.RunForQuickResult(New<Question>(), 7)) == 7);
  CHECK(RunToEnd(children.Run(New<Question>(), 8, {.Key = "k"}))->NameWithKey() == "Question(k)");
  // One left from the failed run with 13, and one each from 6, 7 and 8.
  CHECK(count() == 4);
  auto started = RunToEnd(children.InitAndRun(New<Question>(), 0));
  CHECK(started->CurrentState() == ControllerState::Running);
  // InitAndRun came back without waiting, so there is neither a value nor a failure yet.
  CHECK(started->Result().IsIncomplete());
  CHECK(RunToEnd(TryStop(started)));
  // The second try reports false, where a plain Stop would throw in this state.
  CHECK(!RunToEnd(TryStop(started)));
  RunToEnd(Kill(started));
  FrameLoop::Main().Step(0.1);  // only now its wait sees that it is cancelled
  // The run's end still writes its outcome, and the reference held here keeps it readable.
  CHECK(IsCancellation(started->Result().Failure));

  CancellationSource cancelled;
  cancelled.Cancel();
  // Run passes the cancellation on to its caller. The child has been created by then, so it stays
  // in the list, in state None.
  CHECK_THROWS_AS(RunToEnd(children.Run(New<Question>(), 8, {.Key = "late", .Token = cancelled.Token()})),
                  OperationCanceled);
  CHECK(children.Controllers().back()->NameWithKey() == "Question(late)");
  CHECK(children.Controllers().back()->CurrentState() == ControllerState::None);

  children.Dispose();
  CHECK_THROWS_WITH(RunToEnd(children.Run(New<Question>(), 1)), "Object has been already disposed");
}

TEST_CASE("waiting for a state tells whether it came, had passed or was left out") {
  TestTree tree;
  auto child = tree.Children().Create(New<Plain>());
  // Both waits are started before the first step, so they have to follow the changes.
  auto running = WaitForStateExact(child, ControllerState::Running);
  auto stopped = WaitForStateExact(child, ControllerState::Stopped);
  RunToEnd(child->Initialize());
  RunToEnd(child->Execute());
  CHECK(RunToEnd(std::move(running)) == WaitForStateResult::Reached);
  // The controller is Running (200), already past Initialized (100).
  CHECK(RunToEnd(WaitForStateExact(child, ControllerState::Initialized)) == WaitForStateResult::Skipped);
  child->Dispose();
  // A disposal straight from Running never enters Stopped, so the wait learns that the state was
  // passed over.
  CHECK(RunToEnd(std::move(stopped)) == WaitForStateResult::NeverReached);
}

TEST_CASE("a loop runs once a frame and ends with its controller") {
  TestTree tree;
  auto child = RunToEnd(tree.Children().Run(New<Plain>()));
  int turns = 0;
  auto loop = LoopAsync(
      *child, [] { return true; },
      [&](CancellationSource) -> Task<> {
        ++turns;
        return {};
      });
  // The first turn belongs to the call itself, before any frame has passed.
  CHECK(turns == 1);
  FrameLoop::Main().Step(0.1);
  FrameLoop::Main().Step(0.1);
  // One turn from the call and one for each of the two frames.
  CHECK(turns == 3);
  RunToEnd(child->Stop());
  // The stop ends the loop without an exception and without another turn.
  RunToEnd(std::move(loop));
  CHECK(turns == 3);
  // The state is checked before anything else, so the null functions are not called.
  CHECK_THROWS_WITH(RunToEnd(LoopAsync(*child, nullptr, nullptr)),
                    "[At Path: /TestRoot/Plain]You can't use async loops, while controller is not running");
}

TEST_CASE("a controller outlives the event by which it is disposed") {
  struct Sender : Plain {
    // The event lives inside its sender, so it would be destroyed together with it. The long text
    // needs memory of its own, which makes a read after that more likely to be noticed.
    ControllerEventWith<std::string> Goodbye{"a text too long to be kept inside the string"};
  };
  struct Parent : Plain {
    bool HandleEvent(const ControllerEvent& event) override {
      auto* goodbye = event.As<ControllerEventWith<std::string>>();
      if (!goodbye) return false;
      // Takes the sender out of the list that owns it while its event is still being handled; the
      // payload is read only afterwards.
      Children().Dispose();
      gTrace = {goodbye->Payload};
      return true;
    }
  };
  TestTree tree;
  auto parent = tree.Children().Create(New<Parent>());
  RunToEnd(parent->Initialize());
  // A bare reference: the test holds no share in the sender, so BubbleEvent has to keep it alive.
  auto& sender = *parent->Children().Create(New<Sender>());
  sender.BubbleEvent(sender.Goodbye);
  CHECK(gTrace == Lines{"a text too long to be kept inside the string"});
}
