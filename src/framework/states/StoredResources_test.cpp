/*
 * Checks when stored scopes are released, by letting each controller attach a callback that writes
 * its name to a shared string. A small controller system hands out scopes from a real manager for
 * a Tier2 device, and a fixture builds a tree on it. The cases cover a successor, two controllers
 * side by side, the marks of root states, the end of a context during a wait, and a complete root
 * machine.
 */
#include "framework/states/StoredResources.h"

#include <doctest/doctest.h>

#include "framework/controllers/TestTree.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "framework/states/State.h"
#include "framework/states/StateMachine.h"

namespace {
/// Does what the application's system does.
struct StoringSystem : TestControllerSystem {
  Ref<StoredResourcesManager> Manager = std::make_shared<StoredResourcesManager>(DeviceTier::Tier2);
  Ref<ControllerResources> GetResourcesHolder(ControllerBase& controller, ControllerResourcesScopeType type) override {
    // Only this kind of scope is stored; other kinds, and controllers without a mark, get the
    // default.
    if (type == ControllerResourcesScopeType::Resources) {
      if (auto stored = Manager->TryGetStoredResources(controller)) return stored;
    }
    return DefaultControllerSystem::GetResourcesHolder(controller, type);
  }
};

// The names in the order of release, so a check sees both what went and when.
std::string gReleased;

/// Its resource is its name.
struct Animal : Controller<std::string>, KeepResourcesAttribute<ContextType::Map> {
  Task<> OnInitialize(std::string name, CancellationToken) override {
    Resources().Attach([name] { gReleased += name; });
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }
};
struct Cow : Animal {};

struct Plain : State<> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
  using State::Complete;
};
// The hold mark is for another context, but it makes the rule apply at all. The map then stays by
// the keep mark alone.
struct MapState : Plain,
                  KeepResourcesAttribute<ContextType::Map>,
                  HoldResourceAttribute<ContextType::Playfield, DeviceTier::Tier2> {};
// Asks for exactly the tier of the test's manager, which is enough.
struct LevelState : Plain, HoldResourceAttribute<ContextType::Map, DeviceTier::Tier2> {};
struct FarmState : Plain, HoldResourceAttribute<ContextType::Map, DeviceTier::Tier1> {};
struct LeagueState : Plain {};

struct Storing {
  // The string outlives each fixture, and the destructor of the one before may have added to it.
  Storing() { gReleased.clear(); }
  // Declared before Top, whose initializer already needs it.
  Ref<StoringSystem> System = std::make_shared<StoringSystem>();
  struct Root : TestRoot {
    explicit Root(Ref<IControllerSystem> system) { BecomeRoot(std::move(system)); }
  };
  Ref<Root> Top = std::make_shared<Root>(System);
  ~Storing() {
    // The tree goes first. Its marked controllers leave their scopes behind, and DisposeAll then
    // releases these.
    Top->Dispose();
    System->Manager->DisposeAll();
  }
  template <class T>
  Ref<T> Run(std::string name) {
    return RunToEnd(Top->Children().Run(New<T>(), std::move(name)));
  }
};
}  // namespace

TEST_CASE("what a marked controller held goes when the next one of its class is initialized") {
  Storing storing;
  auto first = storing.Run<Cow>("1");
  first->Dispose();
  CHECK(gReleased == "");
  // Created but not initialized: it has joined the tree and started the wait, so the scope of the
  // first must still be there.
  auto second = storing.Top->Children().Create(New<Cow>());
  CHECK(gReleased == "");
  RunToEnd(second->Initialize("2"));
  CHECK(gReleased == "1");
  second->Dispose();
  // The second is alone in its list by now, so disposing it released nothing and only the end of
  // the context does.
  storing.System->Manager->DisposeAll();
  CHECK(gReleased == "12");
}

TEST_CASE("of two that live together the one that ends first lets go") {
  Storing storing;
  // Its run has ended but it isn't stopped, so the second controller meets it as a living one.
  auto first = storing.Run<Cow>("1");
  auto second = storing.Run<Cow>("2");
  CHECK(gReleased == "");
  second->Dispose();
  // The wait goes on in a frame, so the release is checked after a step.
  FrameLoop::Main().Step(0.1);
  CHECK(gReleased == "2");
  // Now the last of its class: its scope stays until the fixture ends.
  first->Dispose();
  FrameLoop::Main().Step(0.1);
  CHECK(gReleased == "2");
}

TEST_CASE("a root state decides which contexts stay") {
  for (auto& [next, released] : std::vector<std::pair<ClassId, std::string>>{
           {ClassId::Of<MapState>(), ""},        // keeps the context itself
           {ClassId::Of<LevelState>(), ""},      // holds it
           {ClassId::Of<FarmState>(), "1"},      // would hold it on a stronger device
           {ClassId::Of<LeagueState>(), ""}}) {  // holds everything
    Storing storing;
    storing.Run<Cow>("1")->Dispose();
    storing.System->Manager->TryDisposeUnusedContext(next);
    CHECK(gReleased == released);
  }
}

TEST_CASE("a context that is released takes along what waited for the next controller") {
  Storing storing;
  storing.Run<Cow>("1")->Dispose();
  // Moves the first scope out of the context's list into the wait, where only the cancellation
  // reaches it.
  auto second = storing.Top->Children().Create(New<Cow>());
  storing.System->Manager->DisposeAll();
  CHECK(gReleased == "1");
}

TEST_CASE("a root machine tells its switches and applies the rule at each") {
  struct RootMachine : StateMachine {
    RootMachine(Ref<StoredResourcesManager> manager, Ref<RootStateSwitcherNotifier> notifier) {
      Decorate([manager] { return std::make_shared<StoredResourceStateMachineDecorator>(manager); });
      Decorate([notifier] { return std::make_shared<RootStateSwitchStateMachineDecorator>(notifier); });
      MaxHistorySize = 1;
    }
  };
  Storing storing;
  auto notifier = std::make_shared<RootStateSwitcherNotifier>();
  std::string trace;
  auto switched = notifier->RootStateSwitched.Subscribe(
      [&](Ref<ControllerBase> state) { trace += "switched " + (state ? state->Name() : "none") + ", "; });
  auto stopped = notifier->RootStateStopped.Subscribe(
      [&](Ref<ControllerBase> state) { trace += "stopped " + state->Name() + ", "; });

  // Leaves a scope in the map context for the machine's switches to keep or release.
  storing.Run<Cow>("1")->Dispose();
  auto manager = storing.System->Manager;
  auto machine = storing.Top->Children().Create([=] { return std::make_shared<RootMachine>(manager, notifier); });
  RunToEnd(machine->Initialize({StateMachineTools::GoTo(New<MapState>()).WithoutPayload()}));
  auto end = machine->Execute();
  auto map = std::dynamic_pointer_cast<MapState>(machine->Children().Controllers()[0]);
  map->Complete(StateMachineTools::GoTo(New<FarmState>()).WithoutPayload());
  FrameLoop::Main().Step(0.1);
  // The old state is reported as stopped before the switch to none, and the new state comes last.
  CHECK(trace == "switched MapState, stopped MapState, switched none, switched FarmState, ");
  // MapState keeps the context; FarmState wants Tier1, so the switch to it releases the scope.
  CHECK(gReleased == "1");
}
