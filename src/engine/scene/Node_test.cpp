/*
 * Checks the scene tree from outside: when components are told what, how places and sizes follow
 * the parent, what a change of parent keeps, and how paths and parts are found. Components write
 * their calls into a shared trace, and TakeTrace() hands it over and empties it, so a comparison
 * covers just the calls since the last one. Frames pass only where a case steps the main
 * FrameLoop.
 */
#include "engine/scene/Node.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"

using namespace Engine;

namespace {
std::string gTrace;
class Tracer : public Component {
 public:
  static void Describe(Fields<Tracer>&) {}

 protected:
  void OnCreated() override { gTrace += Owner().Name() + ":created "; }
  void OnEnabled() override { gTrace += Owner().Name() + ":enabled "; }
  void OnStarted() override { gTrace += Owner().Name() + ":started "; }
  void OnUpdate() override { gTrace += Owner().Name() + ":update "; }
  void OnSizeChanged() override { gTrace += Owner().Name() + ":resized "; }
  void OnDisabled() override { gTrace += Owner().Name() + ":disabled "; }
  void OnDestroyed() override { gTrace += Owner().Name() + ":destroyed "; }
};
std::string TakeTrace() { return std::exchange(gTrace, ""); }
}  // namespace

TEST_CASE("callbacks come in their order, parents first, and not before a node is active") {
  Scene scene;
  auto tree = std::make_shared<Node>("a");
  tree->Add<Tracer>();
  auto& below = tree->Add("b");
  // Put to sleep before it gets its Tracer, so b is missing from the trace until it is made active
  // further down.
  below.SetActive(false);
  below.Add<Tracer>();
  scene.Root().Adopt(tree);
  CHECK(TakeTrace() == "a:created a:enabled ");
  // StartNew() moves a on to the updated components, so its first update comes in the same frame
  // as its start.
  FrameLoop::Main().Step(0.1);
  CHECK(TakeTrace() == "a:started a:update ");
  below.SetActive(true);
  CHECK(TakeTrace() == "b:created b:enabled ");

  // Link and token are taken while b lives: after the step the tree has let go of it, and the
  // reference must not be used any more.
  Link<Node> link(below);
  auto gone = below.Destroyed();
  below.Destroy();
  CHECK(link);
  FrameLoop::Main().Step(0.1);
  CHECK(TakeTrace() == "b:disabled b:destroyed a:update ");
  CHECK(!link);
  CHECK(gone.IsCancelled());
  CHECK_THROWS_AS(link->Name(), DestroyedObject);
  tree->SetActive(false);
  CHECK(TakeTrace() == "a:disabled ");
}

TEST_CASE("a node's place follows its anchors in the parent's rectangle") {
  Node parent;
  parent.SetSize({200, 100});
  auto& child = parent.Add("child");
  // The parent's rectangle runs from (-100, -50) to (100, 50). The anchors span 200 by 50 of it,
  // and the delta makes that 180 by 50. Their middle is (0, -25), so the anchored 5 puts the pivot
  // at (5, -25).
  child.SetAnchors({0, 0}, {1, 0.5f});
  child.SetSizeDelta({-20, 0});
  child.SetAnchoredPosition({5, 0});
  CHECK(child.Size() == vec2(180, 50));
  CHECK(child.Position() == vec3(5, -25, 0));
  // The distance of the anchors grows to 400 while the delta of -20 stays, which gives 380.
  parent.SetSize({400, 100});
  CHECK(child.Size() == vec2(380, 50));
  parent.SetPosition({10, 0, 0});
  CHECK(child.WorldPosition() == vec3(15, -25, 0));
}

TEST_CASE("what stretches with its parent hears of another size below a new one") {
  Scene scene;
  auto& wide = scene.Root().Add("wide");
  wide.SetSize({200, 100});
  auto& narrow = scene.Root().Add("narrow");
  narrow.SetSize({100, 100});
  auto& child = wide.Add("child");
  child.SetAnchors({0, 0}, {1, 1});
  child.SetSizeDelta({0, 0});
  child.Add<Tracer>();
  // Drops the calls from adding the Tracer, and what earlier cases may have left, so that only the
  // move is compared.
  TakeTrace();
  // The child fills its parent, so it goes from 200 by 100 to 100 by 100 though nobody sets its
  // size.
  child.SetParent(narrow, Keep::LocalPlace);
  CHECK(TakeTrace() == "child:resized ");
}

TEST_CASE("a new parent may keep the place on screen") {
  Node root;
  auto& left = root.Add("left");
  left.SetPosition({100, 0, 0});
  left.SetScale({2, 2, 1});
  left.SetEuler({0, 0, 90});
  auto& right = root.Add("right");
  right.SetScale({0.5f, 0.5f, 1});
  auto& moved = left.Add("moved");
  moved.SetPosition({10, 0, 0});
  // In left's space the 10 is doubled by the scale and points upwards by the quarter turn, so the
  // place to keep is (100, 20).
  auto before = moved.WorldPosition();
  moved.SetParent(right, Keep::WorldPlace);
  CHECK(glm::distance(moved.WorldPosition(), before) < 0.001f);
  CHECK(moved.Euler().z == doctest::Approx(90));
  // A scale of 2 in the world needs 2 / 0.5 = 4 below the new parent.
  CHECK(moved.Scale().x == doctest::Approx(4));
}

TEST_CASE("a new parent changes neither mirrored scales nor full turns, and survives flat ones") {
  Node root;
  auto& left = root.Add("left");
  auto& right = root.Add("right");
  // Neither parent is turned or scaled, so both values have to come back as they were set. Taking
  // them anew from a matrix would not do: 370 degrees look like 10 there, and a half turn about x
  // looks like y and z mirrored.
  for (auto [euler, scale] : {std::pair(vec3(0, 0, 370), vec3(-1, 1, 1)), std::pair(vec3(180, 0, 0), vec3(1, -2, 1)),
                              std::pair(vec3(20, 200, -400), vec3(1, 1, -3)), std::pair(vec3(90, 0, 30), vec3(1))}) {
    CAPTURE(euler.z);
    auto& moved = left.Add("moved");
    moved.SetEuler(euler);
    moved.SetScale(scale);
    moved.SetParent(right, Keep::WorldPlace);
    CHECK(glm::distance(moved.Euler(), euler) < 0.1f);
    CHECK(glm::distance(moved.Scale(), scale) < 0.001f);
  }
  auto& moved = left.Add("moved");
  moved.SetPosition({10, 20, 0});
  // Nothing can be divided by the flat z scale, so it counts as 1: z stays 0 while x and y become
  // 10 / 2 and 20 / 2.
  right.SetScale({2, 2, 0});
  moved.SetParent(right, Keep::WorldPlace);
  CHECK(glm::distance(vec2(moved.WorldPosition()), vec2(10, 20)) < 0.001f);
  CHECK(moved.Position() == vec3(5, 10, 0));
}

TEST_CASE("a path leads back to its node, also among children of one name") {
  Node root;
  auto& row = root.Add("Row");
  row.Add("Cell");
  auto& second = row.Add("Cell").Add("Text");
  // Numbers count from 0 among children of one name, so the second Cell is Cell#1 and Cell#2 would
  // be a third. Row stands alone and gets none.
  CHECK(second.PathFrom(root) == "Row/Cell#1/Text");
  CHECK(root.Find("Row/Cell#1/Text") == &second);
  CHECK(root.Find("Row/Cell#2") == nullptr);
}

namespace {
// Runs what the test puts into Do while the tree is still being told, right after writing its
// node's name.
class Mover : public Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<Mover>&) {}
  std::function<void()> Do;

 protected:
  void OnEnabled() override {
    gTrace += Owner().Name() + " ";
    if (Do) Do();
  }
};
}  // namespace

TEST_CASE("callbacks may change the tree that is being told, and may fail") {
  Scene scene;
  TakeTrace();
  auto tree = std::make_shared<Node>("top");
  for (auto* name : {"a", "b", "c"}) tree->Add(name).Add<Mover>();
  auto& b = *tree->Find("b");
  auto& a = *tree->Find("a");
  // a is told before b and moves itself below it, so it is told again as b's child, before c. The
  // second time b is its parent already.
  a.Get<Mover>()->Do = [&] { a.SetParent(b); };
  // The exception must end neither Adopt() nor the round of calls: a and c are still told after
  // it.
  b.Get<Mover>()->Do = [] { throw OperationCanceled(); };
  scene.Root().Adopt(tree);
  CHECK(TakeTrace() == "a b a c ");  // it slept until its new parent woke
  CHECK_THROWS_AS(b.Add<Mover>(), InvalidOperation);
}

namespace {
struct INumbered {
  virtual ~INumbered() = default;
  int Number = 0;
};
// INumbered is the second base, so its address differs from that of the Component. The search has
// to hand out the shifted address, or Number would be read from the wrong bytes.
class NumberedPart : public Component, public INumbered {
 public:
  static void Describe(Fields<NumberedPart>&) {}
};
class NumberedTracer : public Tracer, public INumbered {
 public:
  static void Describe(Fields<NumberedTracer>&) {}
};
}  // namespace

TEST_CASE("parts are found by a class or an interface that they derive from, wherever it lies in them") {
  Scene scene;
  auto& a = scene.Root().Add("a");
  auto& b = a.Add("b");
  a.Add<Tracer>();
  a.Add<NumberedPart>().Number = 1;
  b.Add<NumberedTracer>().Number = 2;
  for (int time : {1, 2}) {  // the second time by what the first has found out
    CAPTURE(time);
    auto all = a.AllBelow<INumbered>();
    REQUIRE(all.size() == 2);
    CHECK(all[0]->Number == 1);
    CHECK(all[1]->Number == 2);
    CHECK(a.AllBelow<Tracer>().size() == 2);
    CHECK(b.Get<Tracer>() == b.Get<NumberedTracer>());
    CHECK(b.Get<NumberedPart>() == nullptr);
    // b has only a NumberedTracer, which is no NumberedPart, so the search goes on up to a.
    CHECK(b.GetAbove<NumberedPart>() == a.GetBelow<NumberedPart>());
  }
}
