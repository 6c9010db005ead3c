/*
 * Runs small worlds of tracing systems under the three runners and compares the steps they record
 * with the order expected. The systems write to one shared Trace, which can also be told to fail
 * at a given step. Worlds sets up the container, the tracing systems and the tree of controllers
 * for each case. Its Create() loads a runner but does not start it, so a case calls Execute(),
 * Tick() or a ticking method itself.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "framework/controllers/TestTree.h"
#include "framework/systems/EcsInstaller.h"
#include "framework/systems/ForceRunEcsSystemController.h"
#include "framework/systems/InfrastructureSystems.h"
#include "framework/systems/ManualRunEcsSystemsController.h"
#include "framework/systems/RunEcsSystemsController.h"

using namespace Common::Ecs;
using Systems::Infrastructure::EcsSystemController;
using Systems::Infrastructure::ReactiveEcsSystemController;
using M = PlayFieldMatcher;
using Lines = std::vector<std::string>;

namespace {
struct Trace {
  Lines Steps;
  std::string Failing;
  // The step is recorded before it fails, so the failed one is in the list too.
  void Step(std::string step) {
    Steps.push_back(step);
    if (step == Failing) throw InvalidOperation(step + " failed");
  }
  Lines Take() { return std::exchange(Steps, {}); }
};

/// Has every role.
template <char Letter>
class Traced : public EcsSystemController,
               public IInitializeSystem,
               public IExecuteSystem,
               public ICleanupSystem,
               public ITearDownSystem {
 public:
  explicit Traced(Ref<Trace> trace) : _trace(std::move(trace)) {}
  void Initialize() override { Step("init"); }
  void Execute() override { Step("execute"); }
  void Cleanup() override { Step("cleanup"); }
  void TearDown() override { Step("teardown"); }

 protected:
  Task<> OnInitialize(CancellationToken) override {
    Step("prepare");
    return {};
  }
  Task<> OnStop(bool) override {
    Step("stop");
    return {};
  }

 private:
  void Step(std::string what) { _trace->Step(what + " " + Letter); }
  Ref<Trace> _trace;
};
using SystemA = Traced<'A'>;
using SystemB = Traced<'B'>;
using SystemC = Traced<'C'>;
// Never defined: its name alone is enough for a set-up to ask for it.
class NotBuiltYet;

class OpenedSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  OpenedSystem(Ref<PlayFieldContext> playField, Ref<Trace> trace)
      : ReactiveEcsSystemController(playField, {M::AllOf(M::Opened).Added()}), _trace(std::move(trace)) {}

 protected:
  // Asked when the system executes, not when the card is opened, so a card that is hidden at that
  // time is dropped.
  bool Filter(PlayFieldEntity& card) override { return !card.isHiddenCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override {
    std::string step = "opened";
    for (auto& card : cards) step += " " + std::to_string(card.CreationIndex());
    _trace->Step(step);
  }

 private:
  Ref<Trace> _trace;
};

// Two types of set-up, so that each can be switched by its type.
struct Rules : CustomEcsFeatureSetup {
  using CustomEcsFeatureSetup::CustomEcsFeatureSetup;
};
struct Tutorial : CustomEcsFeatureSetup {
  using CustomEcsFeatureSetup::CustomEcsFeatureSetup;
};

struct Worlds {
  Worlds() {
    Installed->Bind<Trace>(Steps);
    Installer::InstallEcs(*Installed);
    Installer::BindEcsSystems<SystemA, SystemB, SystemC, OpenedSystem>(*Installed);
  }
  template <class T>
  Ref<T> Create(const std::vector<Ref<EcsFeatureSetup>>& setups) {
    auto runner = Tree.Children().Create(Factory<T>(Installed->weak_from_this()));
    RunToEnd(runner->Initialize(setups));
    return runner;
  }

  Ref<Trace> Steps = std::make_shared<Trace>();
  Ref<Container> Installed = std::make_shared<Container>();
  // Declared last, so it goes first, while the container that its runners came from still stands.
  TestTree Tree;
};

const std::vector<SystemType> kAB{GetSystemType<SystemA>(), GetSystemType<SystemB>()}, kC{GetSystemType<SystemC>()};
}  // namespace

TEST_CASE("a world ticks phase by phase, once a frame after the updates, until it is stopped") {
  Worlds worlds;
  auto rules = std::make_shared<Rules>(kAB);
  // Off at the start: C is loaded with the others, but gets no Initialize() until it is switched
  // on.
  auto tutorial = std::make_shared<Tutorial>(kC, false);
  auto runner = worlds.Create<RunEcsSystemsController>({rules, tutorial});
  CHECK(worlds.Steps->Take() == Lines{"prepare A", "prepare B", "prepare C", "init A", "init B"});

  // The first tick comes at once, without a step of the frame loop. The systems were initialized
  // on loading, so no init shows up again.
  auto running = runner->Execute();
  CHECK(worlds.Steps->Take() == Lines{"execute A", "execute B", "cleanup A", "cleanup B"});
  tutorial->SetEnable(true);
  rules->SetEnable(false);
  FrameLoop::Main().Step(0.1);
  // What is on goes through its phases first, then what was switched off is torn down.
  CHECK(worlds.Steps->Take() == Lines{"init C", "execute C", "cleanup C", "teardown A", "teardown B"});
  FrameLoop::Main().Step(0.1);
  CHECK(worlds.Steps->Take() == Lines{"execute C", "cleanup C"});

  // Something for the stop to clear, or the count of 0 below would prove nothing.
  runner->Contexts().PlayField->CreateEntity();
  RunToEnd(runner->Stop());
  // The world is torn down before its systems stop. A and B were torn down when they were switched
  // off, and are not again.
  CHECK(worlds.Steps->Take() == Lines{"teardown C", "stop A", "stop B", "stop C"});
  CHECK(runner->Contexts().PlayField->Count() == 0);
  RunToEnd(std::move(running));
}

TEST_CASE("no system begins when the world ends while they load") {
  struct Loading : Traced<'L'> {
    using Traced::Traced;
    Task<> OnInitialize(CancellationToken token) override { co_await Delay(1, token); }
  };
  LogCapture log;
  Worlds worlds;
  Installer::BindEcsSystems<Loading>(*worlds.Installed);
  // Made by hand, since Create() would wait until the systems have loaded.
  auto runner = worlds.Tree.Children().Create(Factory<RunEcsSystemsController>(worlds.Installed->weak_from_this()));
  auto initializing = runner->Initialize({std::make_shared<Rules>(std::vector{GetSystemType<Loading>(), kAB[0]})});
  runner->Dispose();
  RunToEnd(std::move(initializing));
  // A has loaded before the disposal, as both systems are started together, yet its Initialize()
  // never comes because the token is cancelled.
  CHECK(worlds.Steps->Take() == Lines{"prepare A"});
}

TEST_CASE("a system may end its world in the middle of a tick") {
  Worlds worlds;
  struct Ending : EcsSystemController, IExecuteSystem {
    void Execute() override { Parent()->Stop().Forget(); }
  };
  Installer::BindEcsSystems<Ending>(*worlds.Installed);
  auto runner = worlds.Create<RunEcsSystemsController>(
      {std::make_shared<Rules>(std::vector{kAB[0], GetSystemType<Ending>(), kAB[1]}), std::make_shared<Tutorial>(kC)});
  worlds.Steps->Take();
  RunToEnd(runner->Execute());
  // B comes after Ending in the same set-up and C is in the next one: neither executes any more,
  // nor does A clean up, but all three are torn down and stopped.
  CHECK(worlds.Steps->Take() ==
        Lines{"execute A", "teardown A", "teardown B", "teardown C", "stop A", "stop B", "stop C"});
  CHECK(runner->CurrentState() == ControllerState::Stopped);
}

TEST_CASE("every runner has a world of its own, and all share the switches") {
  Worlds worlds;
  auto first = worlds.Create<ForceRunEcsSystemController>({std::make_shared<Rules>(kAB)});
  auto second = worlds.Create<ManualRunEcsSystemsController>({std::make_shared<Rules>(kAB)});
  CHECK(first->Contexts().PlayField != second->Contexts().PlayField);
  worlds.Steps->Take();
  // The manual runner switched the set-ups off when it loaded, so this tick does nothing.
  second->Tick();
  CHECK(worlds.Steps->Take() == Lines{});
  worlds.Installed->Resolve<EcsFeatureSetupsHolder>()->SetEnableFeature<Rules, Tutorial>(true);
  second->WaitUntil([&] { return worlds.Steps->Steps.size() > 6; });
  // The first tick gives 2 inits, 2 executes and 2 cleanups, which is 6 and not more than 6; the
  // second adds 4 and ends the wait.
  CHECK(worlds.Steps->Steps.size() == 10);
  second->SetDisableAll();
  CHECK(worlds.Steps->Steps.back() == "teardown B");
}

TEST_CASE("a system that does not exist is left out and named once") {
  LogCapture log;
  Worlds worlds;
  auto missing = GetSystemType<NotBuiltYet>();
  // Asked for three times over two set-ups, but logged once, since the registry remembers what it
  // missed.
  worlds.Create<ForceRunEcsSystemController>({std::make_shared<Rules>(std::vector{missing, kAB[0], missing}),
                                              std::make_shared<Tutorial>(std::vector{missing})});
  CHECK(worlds.Steps->Take() == Lines{"prepare A"});
  CHECK(log.Lines(LogLevel::Information) ==
        Lines{"[Common.Ecs.EcsSystemRegistry] No system (anonymous namespace).NotBuiltYet: worlds run without it"});
}

TEST_CASE("what was initialized before a failure is torn down again") {
  Worlds worlds;
  worlds.Steps->Failing = "init B";
  auto runner =
      worlds.Create<ForceRunEcsSystemController>({std::make_shared<Rules>(std::vector{kAB[0], kAB[1], kC[0]})});
  worlds.Steps->Take();
  CHECK_THROWS_WITH(runner->Tick(), "init B failed");
  // B failed in its own Initialize() and C was not reached, so A alone has something to tear down.
  CHECK(worlds.Steps->Take() == Lines{"init A", "init B", "teardown A"});
}

TEST_CASE("the force runner ticks on a worker until it is cancelled or fails") {
  Worlds worlds;
  struct Counter : EcsSystemController, IExecuteSystem {
    explicit Counter(Ref<CancellationSource> end) : End(std::move(end)) {}
    void Execute() override {
      CHECK(!FrameLoop::IsMainThread());
      // The tick that cancels is still finished; the loop looks at the token before the next one,
      // so the count stays at 1000.
      if (++Ticks == 1000) End->Cancel();
    }
    int Ticks = 0;
    Ref<CancellationSource> End;
  };
  auto end = std::make_shared<CancellationSource>();
  worlds.Installed->Bind<CancellationSource>(end);
  Installer::BindEcsSystems<Counter>(*worlds.Installed);
  auto runner = worlds.Create<ForceRunEcsSystemController>(
      {std::make_shared<Rules>(std::vector{GetSystemType<Counter>(), kAB[0]})});
  CHECK_THROWS_AS(RunToEnd(runner->RunTicksOnEcs(end->Token())), OperationCanceled);
  CHECK(runner->GetSystemController<Counter>()->Ticks == 1000);
  // The token is already cancelled, so not one tick runs.
  CHECK_THROWS_AS(RunToEnd(runner->RunTicksOnEcs(end->Token())), OperationCanceled);
  CHECK(runner->GetSystemController<Counter>()->Ticks == 1000);
  worlds.Steps->Failing = "execute A";
  // With a token that nobody cancels, the failure itself comes out. Counter goes on to 1001 and
  // does not cancel again.
  CHECK_THROWS_WITH(RunToEnd(runner->RunTicksOnEcs({})), "execute A failed");
}

TEST_CASE("the systems of a disposed force runner end after their tick") {
  Worlds worlds;
  struct Slow : EcsSystemController, IExecuteSystem {
    void Execute() override {
      IsExecuting = HasStarted = true;
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      IsExecuting = false;
    }
    void OnDispose() override {
      CHECK(!IsExecuting);
      IsDisposed = true;
    }
    // Atomic, as the worker writes them while the main thread reads them.
    std::atomic<bool> HasStarted = false, IsExecuting = false;
    bool IsDisposed = false;
  };
  Installer::BindEcsSystems<Slow>(*worlds.Installed);
  auto runner =
      worlds.Create<ForceRunEcsSystemController>({std::make_shared<Rules>(std::vector{GetSystemType<Slow>()})});
  auto slow = runner->GetSystemController<Slow>();
  bool isStopped = false;
  // The case runs once for each subcase: with a stop that waits for the worker before the
  // disposal, or with a disposal in the middle of the ticking.
  SUBCASE("by a stop") {
    RunToEnd(runner->Execute());
    isStopped = true;
  }
  SUBCASE("at once") {}
  auto ticking = runner->RunTicksOnEcs({});
  while (!slow->HasStarted) std::this_thread::yield();
  if (isStopped) RunToEnd(runner->Stop());
  runner->Dispose();
  CHECK_THROWS_AS(RunToEnd(std::move(ticking)), OperationCanceled);
  CHECK(slow->IsDisposed);
}

TEST_CASE("a reactive system executes on what was collected and passes its filter") {
  Worlds worlds;
  auto rules = std::make_shared<Rules>(std::vector{GetSystemType<OpenedSystem>()});
  auto runner = worlds.Create<ForceRunEcsSystemController>({rules});
  auto& playField = *runner->Contexts().PlayField;
  std::vector<PlayFieldEntity*> cards;
  for (int i = 0; i < 4; ++i) cards.push_back(&playField.CreateEntity());
  cards[2]->isHiddenCard(true);
  for (int i : {3, 2, 1}) cards[i]->isOpened(true);
  runner->Tick();
  // Cards 3, 2 and 1 were opened in this order; 2 is hidden and drops out.
  CHECK(worlds.Steps->Take() == Lines{"opened 3 1"});
  cards[2]->isHiddenCard(false);  // too late
  runner->Tick();
  CHECK(worlds.Steps->Take() == Lines{});

  worlds.Steps->Failing = "opened 0";
  cards[0]->isOpened(true);
  CHECK_THROWS(runner->Tick());
  playField.Destroy(*cards[0]);
  // The same address means that the memory was given back, so the failed turn did not keep the
  // card.
  CHECK(&playField.CreateEntity() == cards[0]);  // nobody holds it any more

  rules->SetEnable(false);
  runner->Tick();
  // Opening it anew would be collected if the set-up were on; while it is off, this goes unnoticed
  // for good.
  cards[1]->isOpened(false);
  cards[1]->isOpened(true);
  rules->SetEnable(true);
  worlds.Steps->Take();
  runner->Tick();
  CHECK(worlds.Steps->Take() == Lines{});
}

TEST_CASE("a world gives ids and the time, finds entities and takes away what is flagged") {
  Worlds worlds;
  auto runner = worlds.Create<RunEcsSystemsController>({std::make_shared<Rules>(
      std::vector{GetSystemType<Systems::EntityIndexController>(), GetSystemType<Systems::InitializeIdSystem>(),
                  GetSystemType<Systems::CleanupSystem>(), GetSystemType<Systems::TickSystem>()})});
  auto& playField = *runner->Contexts().PlayField;
  auto& map = *runner->Contexts().Map;
  CHECK(playField.tick().DeltaTime == 0);
  int id = playField.CreateEntity().id().Id;
  CHECK(GetEntityWithId(playField, id)->CreationIndex() == id);
  auto running = runner->Execute();
  for (int i = 0; i < 2; ++i) FrameLoop::Main().Step(0.25);  // a step goes from update to update
  // 0.25 is exact as a float, so the times can be compared with ==.
  CHECK(playField.tick().DeltaTime == 0.25f);
  CHECK(map.tick().DeltaTime == 0.25f);

  GetEntityWithId(playField, id)->isCleanup(true);
  auto& stone = map.CreateEntity();
  stone.isCleanup(true);
  int count = playField.Count();
  FrameLoop::Main().Step(0.25);
  CHECK(playField.Count() == count - 1);
  CHECK(GetEntityWithId(playField, id) == nullptr);
  // The stone is gone; what is left is the entity that carries the Tick.
  CHECK(map.Count() == 1);
  RunToEnd(runner->Stop());
  // The stop ended the subscription that hands out ids.
  CHECK(!playField.CreateEntity().hasId());
  RunToEnd(std::move(running));
}
