/*
 * Checks the pools against a scene, a container and an asset provider, with the template files
 * replaced by a map in memory. Each case builds a World of its own, takes references from a pool,
 * and watches the counts, the places in the tree or the log. Loads take a frame, so cases that
 * load step the frame loop or run a task to its end before they look.
 */
#include <doctest/doctest.h>

#include "assets/pools/AssetPrefabsPool.h"
#include "assets/pools/GlobalPrewarmPrefabsController.h"
#include "assets/provider/AssetProviderInstaller.h"
#include "base/LogCapture.h"
#include "engine/content/Catalogue.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "framework/controllers/TestTree.h"

using namespace Common;

namespace {
struct Prices {
  int Count = 3;
};
// Counts the pool's callbacks and keeps what the container gave it, so that a case can see both.
class TileView : public Engine::Component, public IPrefabPoolCallbacks {
 public:
  static void Describe(Fields<TileView>&) {}
  void Construct(Ref<Prices> prices) { Given = prices; }
  void BeforeSpawn() override { ++Spawned; }
  void AfterReturnToPool() override { ++Returned; }
  Ref<Prices> Given;
  int Spawned = 0, Returned = 0;
};
class OtherView : public Engine::Component {
 public:
  static void Describe(Fields<OtherView>&) {}
};

// Templates by key from memory. A key that isn't there gives nothing, and Reads tells how often a
// file was asked for.
struct Folder : Object, Engine::ITemplateSource {
  std::map<std::string, std::string> Files;
  int Reads = 0;
  Task<std::optional<std::string>> ReadAsync(std::string key) override {
    ++Reads;
    // The answer comes a frame late, so that several loads can be on their way at once, or be
    // cancelled.
    co_await NextFrame();
    auto file = Files.find(key);
    co_return file == Files.end() ? std::nullopt : std::optional(file->second);
  }
  Task<Ref<void>> LoadAtlasAsync(std::string) override { co_return nullptr; }
};

struct World {
  Engine::Scene Scene;
  Ref<Container> In = std::make_shared<Container>();
  Ref<Folder> Files = std::make_shared<Folder>();
  Engine::Node& Shelf = Scene.Root().Add("Shelf");

  World() {
    // Trees name their components as text, so these must be registered before a tree that has them
    // is read.
    Engine::RegisterComponents<TileView, OtherView, DisableOnStartStrategy, KeepParentStrategy>();
    In->Bind<Prices>().Single();
    In->Bind(std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{}));
    Common::InstallAssetProvider(*In);
    In->Unbind<Engine::ITemplateSource>();
    In->Bind<Folder>(Files).As<Engine::ITemplateSource>();
    InstallPools(*In);
  }
  Ref<Engine::Template> Tile(std::string parts = R"("TileView")") {
    return std::make_shared<Engine::Template>("Tile", Engine::ReadTree(R"({"components": [)" + parts + "]}"));
  }
};
}  // namespace

TEST_CASE("copies are made ahead, used again and gone with the last reference") {
  World world;
  auto pool = world.In->Resolve<PrefabsPool<TileView>>();
  auto one = pool->GetPoolReference(world.Tile(), 1);
  auto six = pool->GetPoolReference(world.Tile(), 6);
  // The second reference adds five to the one already there; the sizes aren't summed up to seven.
  CHECK(pool->Size() == 6);
  CHECK(pool->FreeElementsInPool() == 6);
  Engine::Link<Engine::Node> root = pool->Root();
  CHECK(root->Name() == "Pool_" + DottedName(TypeName<TileView>));

  Engine::Link<TileView> tile = six->Get(world.Shelf);
  CHECK(tile->Given == world.In->Resolve<Prices>());
  CHECK(tile->Spawned == 1);
  CHECK(tile->Owner().Parent() == &world.Shelf);
  CHECK(tile->Owner().IsActiveInTree());
  six->Dispose();
  // A second Dispose must change nothing: giving up the count twice would clear the pool while the
  // other reference still holds it.
  six->Dispose();
  CHECK(tile->Returned == 1);
  CHECK(tile->Owner().Parent() == &*root);
  CHECK(pool->FreeElementsInPool() == 6);

  one->Dispose();
  FrameLoop::Main().Step(0);
  CHECK(!tile);
  CHECK(!root);
  CHECK(pool->Size() == 0);
  CHECK_THROWS_AS(one->Get(world.Shelf), ObjectDisposed);

  // Size 0 makes nothing ahead; Get then finds the queue empty and makes a copy on the spot.
  auto none = pool->GetPoolReference(world.Tile(), 0);
  CHECK(pool->Size() == 0);
  none->Get(world.Shelf);
  CHECK(pool->Size() == 1);
  none->Dispose();
}

TEST_CASE("wrong returns are told and do no harm") {
  World world;
  auto pool = world.In->Resolve<PrefabsPool<TileView>>();
  auto a = pool->GetPoolReference(world.Tile(), 0), b = pool->GetPoolReference(world.Tile(), 0);
  LogCapture log;
  Engine::Link<TileView> tile = b->Get(world.Shelf);
  // This reference never handed the tile out, so it warns, yet the pool takes it back. When b is
  // disposed, it returns the same tile, and the pool refuses the duplicate.
  a->Return(tile);
  CHECK(pool->FreeElementsInPool() == 1);
  b->Dispose();
  CHECK(pool->FreeElementsInPool() == 1);
  tile->Owner().Destroy();
  FrameLoop::Main().Step(0);
  a->Return(tile);
  // The queue still holds the destroyed tile; Get drops it with the fourth warning and makes a new
  // one, whose count starts afresh.
  CHECK(a->Get(world.Shelf).Spawned == 1);
  auto lines = log.Lines(LogLevel::Warning);
  REQUIRE(lines.size() == 4);
  CHECK(lines[0].ends_with("doesn't exist in _poolInstantiatedObjects list"));
  CHECK(lines[1].ends_with("already exist in pool."));
  CHECK(lines[2].ends_with("A null or destroyed object cannot be returned to the pool."));
  CHECK(lines[3].ends_with("The instance in the pool was destroyed outside"));
  a->Dispose();
}

TEST_CASE("a template's own strategies decide") {
  World world;
  auto pool = world.In->Resolve<PrefabsPool<TileView>>();
  auto hidden = pool->GetPoolReference(world.Tile(R"("TileView", "DisableOnStartStrategy")"), 1);
  auto& first = hidden->Get(world.Shelf);
  CHECK(!first.Owner().IsActive());
  CHECK(first.Owner().Parent() == &world.Shelf);
  // The copy is made by the strategy on the template, so this holds only if that strategy was
  // given the container itself.
  CHECK(first.Given);
  hidden->Dispose();

  // The pool was cleared with its last reference, so it now takes another template.
  auto staying = pool->GetPoolReference(world.Tile(R"("TileView", "KeepParentStrategy")"), 1);
  auto& second = staying->Get(world.Shelf);
  CHECK(second.Owner().IsActiveInTree());
  staying->Return(second);
  CHECK(!second.Owner().IsActive());
  CHECK(second.Owner().Parent() == &world.Shelf);
  staying->Dispose();
}

TEST_CASE("a pool by key loads its template once for all its users and lets go of it with the last") {
  World world;
  world.Files->Files["Tile"] = R"({"components": ["TileView"]})";
  world.Files->Files["Other"] = R"({"components": ["OtherView"]})";
  auto pool = world.In->Resolve<AssetPrefabsPool<TileView>>();
  auto pools = world.In->Resolve<PrefabsPool<TileView>>();

  SharedTask first = pool->GetReference("Tile", 3), second = pool->GetReference("Tile", 1);
  CancellationSource cancelled;
  SharedTask third = pool->GetReference("Tile", 1, cancelled.Token());
  // Cancelled while the file is on its way: the third user drops out and its count is taken back,
  // while the other two go on.
  cancelled.Cancel();
  FrameLoop::Main().Step(0);
  REQUIRE(second.IsDone());
  CHECK(world.Files->Reads == 1);
  CHECK(pools->Size() == 3);
  auto end = [](auto task) -> Task<> { (co_await task)->Dispose(); };
  end(first).Forget();
  CHECK(pools->Size() == 3);
  end(second).Forget();
  CHECK(pools->Size() == 0);
  auto isCancelled = [](auto task) -> Task<> { CHECK_THROWS_AS(co_await task, OperationCanceled); };
  isCancelled(third).Forget();
  for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0);

  SharedTask again = pool->GetReference("Tile", 1);
  FrameLoop::Main().Step(0);
  // A second read shows that the provider went with the last user; a count left over by the
  // cancelled one would have kept it.
  CHECK(world.Files->Reads == 2);
  end(again).Forget();
  FrameLoop::Main().Step(0);
}

TEST_CASE("views are made ready while the game loads; one that can't be doesn't hold up the others") {
  World world;
  world.Files->Files["Tile"] = R"({"components": ["TileView"]})";
  // No component called Nothing is registered, so Fill fails for this view.
  world.Files->Files["Broken"] = R"({"components": ["Nothing"]})";
  BindPrewarm<OtherView>(*world.In, "Broken");
  BindPrewarm<TileView>(*world.In, "Tile", 6);
  auto pool = world.In->Resolve<PrefabsPool<TileView>>();
  TestTree tree;
  LogCapture log;
  auto prewarm = tree.Children().Create([&] { return world.In->Make<GlobalPrewarmPrefabsController>(); });
  RunToEnd(prewarm->Initialize());
  CHECK(pool->FreeElementsInPool() == 6);
  REQUIRE(log.Lines(LogLevel::Error).size() == 1);
  CHECK(log.Lines(LogLevel::Error)[0].contains("Object (key = Broken) prewarm error: "));
  prewarm->Dispose();
  // The references were attached to the controller's resources, so they end with it.
  CHECK(pool->Size() == 0);
}

TEST_CASE("a copy from a prewarmed pool goes back with its caller's disposables") {
  World world;
  world.Files->Files["Tile"] = R"({"components": ["TileView"]})";
  auto pool = world.In->Resolve<AssetPrefabsPool<TileView>>();
  auto copies = world.In->Resolve<PrefabsPool<TileView>>();
  auto screen = std::make_shared<CompositeDisposable>(), popup = std::make_shared<CompositeDisposable>();
  RunToEnd(pool->Prewarm("Tile", 3, screen));
  auto tile = RunToEnd(pool->Get("Tile", popup, {}, world.Shelf));
  CHECK(tile->Owner().Parent() == &world.Shelf);
  CHECK(copies->Size() == 3);
  // Get asks for a size of one, which the three made ahead already cover, so one of them is handed
  // out.
  CHECK(copies->FreeElementsInPool() == 2);
  popup->Dispose();
  CHECK(copies->FreeElementsInPool() == 3);
  screen->Dispose();
  CHECK(copies->Size() == 0);
  for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0);
}
