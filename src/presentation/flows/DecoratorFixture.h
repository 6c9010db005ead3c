#pragma once
#include "base/Container.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "framework/controllers/TestTree.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/flows/FlowsInstaller.h"
#include "presentation/flows/IStockPopups.h"
#include "presentation/flows/Loader.h"

// For tests of decorators: a machine with a hub, and stand-ins for all that decorators ask for. Everything writes into
// one trace.

namespace Common::StandIns {

inline std::vector<std::string> gTrace;
// Joins the lines and empties the trace: after "Hub" and "Popup" the first call gives "Hub,
// Popup", a second one "".
inline std::string TakeTrace() {
  std::string all;
  for (auto& line : std::exchange(gTrace, {})) all += (all.empty() ? "" : ", ") + line;
  return all;
}

/// A contract's stand-in: says when it runs and ends, and waits to be answered.
template <class Base>
class Shown : public Base {
 public:
  using Base::Complete;
  using Base::GoBack;
  // One for each Base, so Hub and Popup have separate ones. It is weak so that the test doesn't
  // keep a state alive that the machine has let go.
  static inline Weak<Shown> Current;

 protected:
  Task<> OnInitializeWith(typename Base::ArgsType, CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    gTrace.push_back(std::string(ShortName(TypeName<Base>)));
    // Set before the base's run begins, so that Answer finds the state once its name is in the
    // trace.
    Current = Self(this);
    return Base::RunningForResult(std::move(token));
  }
};
// For contracts whose OnInitialize takes a payload; ShownPlain below is for those without one.
template <class Base>
class ShownWith : public Shown<Base> {
  Task<> OnInitialize(typename Base::ArgsType, CancellationToken) override { return {}; }
};
template <class Base>
class ShownPlain : public Shown<Base> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
};

class Hub : public State<> {};
// Marked for the background while Hub isn't, so the two together give every kind of change between
// marked and unmarked states.
class Popup : public State<>, public UseBackgroundAttribute {};

/// Shows and hides, each for a frame.
template <class Base>
class Shows : public Base {
 protected:
  Task<> Running(CancellationToken) override {
    // The line is written after the frame has passed, so it marks the end of showing or hiding and
    // not its start.
    co_await NextFrame();
    gTrace.push_back("show " + this->NameWithKey());
  }
  Task<> OnStop(bool) override {
    co_await NextFrame();
    gTrace.push_back("hide " + this->NameWithKey());
  }
};
class Background : public Shows<BackgroundController> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
};
class Loader : public Shows<ElasticLoaderController> {
  Task<> OnInitialize(ElasticLoaderPayload payload, CancellationToken) override {
    // The template's key goes into the trace first, which tells clouds from the plain loader.
    gTrace.push_back(payload.PrefabKey);
    return {};
  }
};

struct Overlay : IOverlayCanvas {
  Engine::Node Canvas;
  Engine::Link<Engine::Node> Transform() const override { return const_cast<Engine::Node&>(Canvas); }
};
struct Screen : IBackgroundPool, IBlackoutMaintenanceActivityProvider, IBadgesAlignerFacade {
  bool IsInMaintenance = false;
  Task<Ref<IDisposable>> KeepReady(CancellationToken) override {
    co_return std::make_shared<Disposable>([] { gTrace.push_back("pool released"); });
  }
  bool IsBlackoutMaintenanceActive() const override { return IsInMaintenance; }
  void ClearBadgesAligner() override { gTrace.push_back("badges"); }
};

/// A machine that begins with the hub.
class Flow {
 public:
  Flow() {
    // The trace is global and would otherwise still hold lines from the test case before.
    gTrace.clear();
    In->Bind<Overlay>().As<IOverlayCanvas>().Single();
    In->Bind<Screen>().As<IBackgroundPool, IBlackoutMaintenanceActivityProvider, IBadgesAlignerFacade>().Single();
    In->Bind<Background>().As<BackgroundController>();
    In->Bind<Loader>().As<ElasticLoaderController>();
    In->Bind<ShownPlain<Hub>>().As<Hub>();
    In->Bind<ShownPlain<Popup>>().As<Popup>();
    InstallStateMachineDecorators(*In);
  }
  ~Flow() { Machine = nullptr; }

  template <class M>
  void Start() {
    // CoreStateMachine is already bound by the installer; a MachineWith<D> is bound here at its
    // first use.
    if (!In->Has<M>()) In->Bind<M>();
    Machine = Tree.Children().Create(Factory<M>(In));
    // Initialization has to end before Execute; the latter isn't awaited, as it lasts as long as
    // the machine runs.
    RunToEnd(std::static_pointer_cast<M>(Machine)->Initialize({To<Hub>()}));
    Machine->Execute().Forget();
    Step();
  }
  template <class S>
  StackEntry To() {
    return StateMachineTools::GoTo(Factory<S>(In)).WithoutPayload();
  }
  /// The state that runs answers.
  template <class S>
  void Answer(StackInstruction answer = StateMachineTools::GoBack(), int frames = 12) {
    auto state = Shown<S>::Current.lock();
    if (!state) throw InvalidOperation("no such state runs");
    state->Complete(std::move(answer));
    // Let go before the frames run, so that this reference doesn't prolong the state's life while
    // the machine moves on.
    state = nullptr;
    Step(frames);
  }
  void Step(int frames = 12) {
    while (frames--) {
      // Work on other threads is finished first, so the outcome doesn't depend on their speed.
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(0.1);
    }
  }

  // Members are destroyed from the last to the first: the machine goes before the tree, and the
  // container outlasts both.
  Ref<Container> In = std::make_shared<Container>();
  TestTree Tree;
  Ref<StackController> Machine;
};

/// The one decorator that a test is about.
template <class D>
class MachineWith : public StateMachine {
 public:
  explicit MachineWith(Factory<D> decorator) { Decorate(decorator); }
};

}  // namespace Common::StandIns
