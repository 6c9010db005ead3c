#include <doctest/doctest.h>

#include "app/root/GameRootController.h"
#include "app/root/GameRootInstaller.h"
#include "base/LogCapture.h"
#include "framework/controllers/TestTree.h"

using namespace Common;

namespace {
std::string gTrace;
std::string TakeTrace() { return std::exchange(gTrace, ""); }

// Writes its letter before and after waiting one frame, so a step that runs to its end leaves
// "aa", and a cancelled one may leave a single letter.
template <char Letter>
class Step : public Controller<> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    gTrace += Letter;
    co_await NextFrame(token);
    gTrace += Letter;
  }
};

class Session : public GameSessionController {
 public:
  static inline Weak<Session> Current;

 private:
  Task<> OnInitialize(CancellationToken token) override {
    Current = Self(this);
    gTrace += " init";
    co_await NextFrame(token);
  }
  Task<> Running(CancellationToken) override {
    gTrace += " run";
    return {};
  }
  Task<> OnStop(bool) override {
    gTrace += " stop";
    return {};
  }
};

class Progress : public LoadingProgressController {
  Task<> OnInitialize(Ref<LoadingProgressModel> model, CancellationToken) override {
    // Progress is written as a whole percentage: with two steps, 0.5 gives "50" before the first
    // and 1.0 gives "100" before the second.
    _progress = model->OnProgress.Subscribe(
        [](const LoadingProgressModel& now) { gTrace += std::to_string(int(now.CurrentProgress * 100)); });
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool) override {
    gTrace += " hidden";
    return {};
  }
  Subscription _progress;
};

struct RootTest {
  RootTest() {
    InstallGameRoot(*In);
    In->Bind<TestControllerSystem>().As<IControllerSystem>().Single();
    In->Bind(std::make_shared<IRequestSaveNotifier>());
    In->Bind<Session>().As<GameSessionController>();
    In->Bind<Progress>().As<LoadingProgressController>();
    BindStep<'a'>();
    BindStep<'b'>();
    // Drops what the teardown of an earlier test may have written.
    TakeTrace();
  }
  ~RootTest() {
    Root->Dispose();
    // Lets tasks that are still waiting for a frame finish before the next test.
    Frames(3);
  }
  template <char Letter>
  void BindStep() {
    // The step is made by a function, so a restart gets a fresh controller.
    In->Bind(
        std::make_shared<LoadingStepData>(std::string(1, Letter), [] { return std::make_shared<Step<Letter>>(); }));
  }
  void Start() {
    Root = In->Resolve<RootController>();
    RunToEnd(Root->Initialize());
    // Not awaited: the root keeps running while the test steps the frames.
    Root->Execute().Forget();
  }
  void Frames(int count) {
    while (count--) FrameLoop::Main().Step(0.1);
  }

  Ref<Container> In = std::make_shared<Container>();
  Ref<RootController> Root;
};
}  // namespace

TEST_CASE("the pipeline runs, then the session is initialized, shown and run") {
  RootTest test;
  test.Start();
  test.Frames(6);
  CHECK(TakeTrace() == "50aa100bb init hidden run");
}

TEST_CASE("a restart begins anew with another session; other events change nothing") {
  RootTest test;
  test.Start();
  test.Frames(6);
  // Holding the first session keeps its address in use, so the comparison at the end can't be
  // fooled by a new session in the same place.
  auto first = Session::Current.lock();
  TakeTrace();
  first->BubbleEvent(ControllerEventWith<int>(5));
  test.Frames(3);
  CHECK(TakeTrace() == "");
  first->BubbleEvent(RestartGameRequest());
  test.Frames(8);
  // Only the session writes its stop here; the loading was hidden in the first round.
  CHECK(TakeTrace() == " stop50aa100bb init hidden run");
  CHECK(Session::Current.lock() != first);
}

TEST_CASE("a restart while it loads begins anew as well") {
  RootTest test;
  test.Start();
  // One frame isn't enough for both steps, so the restart arrives during loading.
  test.Frames(1);
  TakeTrace();
  LogCapture log;  // it tells of what was cancelled
  test.Root->Children().Controllers().front()->BubbleEvent(RestartGameRequest());
  test.Frames(10);
  // Only the end is compared, as the cancelled round may leave its own traces in front.
  CHECK(TakeTrace().ends_with("50aa100bb init hidden run"));
  CHECK(log.Lines(LogLevel::Error).empty());
}

TEST_CASE("steps that stand before what they depend on are named") {
  auto step = [](std::string name, std::vector<std::string> needs) {
    return std::make_shared<LoadingStepData>(name, nullptr, needs);
  };
  // B needs A but stands before it, which gives the one message; C comes after both and is fine.
  CHECK(LoadingPipeline::FindMisplaced({step("B", {"A"}), step("A", {}), step("C", {"A", "B"})}) ==
        std::vector<std::string>{"A should be placed before B"});
}
