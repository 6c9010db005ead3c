/*
 * Tests the animation components and timelines on small node trees that are read from JSON into a
 * scene. RunToEnd drives a play or a move to its end, so that the state can be checked right after
 * it. Each case builds its own Stage, and no node is carried over to the next.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "base/SharedTask.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "presentation/animation/AnimationComponents.h"
#include "presentation/animation/AnimationTimeline.h"
#include "presentation/animation/BezierPathFollow.h"
#include "presentation/animation/CurveMovementComponent.h"
#include "presentation/animation/FBXAnimation.h"
#include "presentation/animation/VellochAnimation.h"

using namespace Common;
using Engine::vec3;

namespace {
struct Stage {
  Engine::Scene Scene;
  Engine::Node& Add(std::string_view json) {
    RegisterAnimationComponents();
    auto top = Engine::ReadTree(json);
    // Taken before top is moved from; the scene holds the node from then on.
    auto& node = *top;
    Scene.Root().Adopt(std::move(top));
    return node;
  }
};

// Two names stand for run, one in the default skin and one in black, while Bald asks for an
// animation and a skin that the figure doesn't list.
constexpr auto kSheep = R"({"components": [
  {"type": "Figure", "data": {
    "animations": [{"name": "run", "length": 0.2}, {"name": "sit", "length": 0.2}],
    "slots": [{"name": "wool", "node": ".", "attachments": [{"name": "dark", "skin": "black"}]}]}},
  {"type": "VellochSkinAdapter", "_adapter": {"animations": [
    {"name": "RunWhite", "animation": "run"}, {"name": "RunBlack", "animation": "run", "skin": "black"},
    {"name": "Sit", "animation": "sit"}, {"name": "Bald", "animation": "shorn", "skin": "none"}]}},
  "VellochAnimation"]})";

// Only Swing has a loop switch; rest is a clip without a trigger.
constexpr auto kGate = R"({"components": [{"type": "Animator", "controller": {
  "clips": [{"name": "rest", "length": 0.1}, {"name": "Open", "length": 0.2}, {"name": "Swing", "length": 0.2}],
  "parameters": [{"name": "Open"}, {"name": "Swing"}, {"name": "Swing_loop", "kind": "Bool"}]}}, "FBXAnimation"]})";
}  // namespace

TEST_CASE("a figure's animations go by their own names and bring their skins") {
  Stage stage;
  auto& sheep = *stage.Add(kSheep).Get<VellochAnimation>();
  FrameLoop::Main().Step(0);
  CHECK(sheep.IsComplete());
  RunToEnd(sheep.Play("Sit"));
  CHECK(sheep.GetCurrentAnimationName() == "Sit");
  // A looping play ends as well, because IsComplete holds after the first round.
  RunToEnd(sheep.Play("RunBlack", true));
  CHECK_THROWS_AS(sheep.GetCurrentAnimationName(), InvalidOperation);  // it may be either
  CHECK_THROWS_WITH(sheep.SetAnimation("Fly", false),
                    doctest::Contains("Can't find animation with name Fly. Check Skin Adapter Object"));
  CHECK_THROWS_AS(sheep.SetAnimation("Bald", false), InvalidOperation);
}

TEST_CASE("a cancelled play does as it was told") {
  Stage stage;
  auto& sheep = *stage.Add(kSheep).Get<VellochAnimation>();
  CancellationSource cancelled;
  cancelled.Cancel();
  // Play looks at the token only after its first frame, so Sit is started and then cleared.
  RunToEnd(sheep.Play("Sit", false, AnimCancellationType::Stop, cancelled.Token()));
  CHECK(!sheep.GetCurrentAnimationName());
  sheep.Owner().SetActive(false);
  // With the node inactive there is no frame to wait for: the task is done at once, and the reset
  // has still been carried out.
  CHECK(sheep.Play("Sit", false, AnimCancellationType::Reset, cancelled.Token()).IsDone());
  CHECK(!sheep.GetCurrentAnimationName());
  CHECK_THROWS_AS(RunToEnd(sheep.Play("Sit", false, AnimCancellationType::Throw, cancelled.Token())),
                  OperationCanceled);

  auto& gate = *stage.Add(kGate).Get<FBXAnimation>();
  RunToEnd(gate.Play("Open", false, AnimCancellationType::Stop, cancelled.Token()));
  // Stopping forgets the trigger, and with no trigger the adapter counts as complete.
  CHECK(gate.IsComplete());
  CHECK(gate.Owner().Get<Engine::Animator>()->Speed == 0);
}

TEST_CASE("an animator's states are played by their triggers") {
  Stage stage;
  auto& gate = *stage.Add(kGate).Get<FBXAnimation>();
  CHECK(gate.IsComplete());
  RunToEnd(gate.Play("Open"));
  CHECK(gate.GetCurrentAnimationName() == "Open");
  CHECK(gate.Owner().Get<Engine::Animator>()->Current().Name == "Open");
  gate.SetAnimation("Swing", true);
  // Open is a known trigger, so it is the missing switch that fails here.
  CHECK_THROWS_WITH(gate.SetAnimation("Open", true), doctest::Contains("Please add Bool Parameter \"Open_loop\""));
  CHECK_THROWS_AS(gate.SetAnimation("Jump", false), ArgumentError);
}

TEST_CASE("timelines go from name to name") {
  Stage stage;
  auto& figure = *stage.Add(R"({"components": ["VellochAnimation"]})").Get<VellochAnimation>();
  SequentialAnimationTimeline abc({"a", "b", "a"});
  CHECK(abc.GetNextFrame() == "a");
  CHECK(abc.GetNextFrame() == "b");
  CHECK(!abc.IsComplete());
  abc.GoToNextFrame(figure);
  CHECK(abc.IsComplete());
  abc.GoToFrame(figure, "b");  // none from here on
  CHECK(!abc.IsComplete());
  CHECK(figure.GetCurrentAnimationName() == "a");

  AnimationTimelinesSequence both({SequentialAnimationTimeline({"x"}), SequentialAnimationTimeline({"y", "z"})});
  auto& x = both.GetNextTimeline();
  x.GetNextFrame();
  CHECK(x.IsComplete());
  CHECK(both.GetNextTimeline().GetNextFrame() == "y");
  // The third call runs past the end, which resets both timelines and comes back to the first.
  CHECK(&both.GetNextTimeline() == &x);
  CHECK(!x.IsComplete());
}

TEST_CASE("things fly along a curve and look where they go") {
  Stage stage;
  auto& path = stage.Add(R"({"components": [
      {"type": "BezierCurve", "points": [{"place": [0, 0, 0]}, {"place": [100, 0, 0]}]},
      {"type": "BezierPathFollow", "_bezierCurve": ".", "_progress": 0.25, "_pathFollowType": "FollowY"}],
    "children": [{"name": "_object"}]})");
  auto& thing = *path.Find("_object");
  // A quarter of the way from 0 to 100; the y axis turns by -90 degrees about z to point along x.
  CHECK(thing.WorldPosition().x == doctest::Approx(25).epsilon(0.01));
  CHECK(thing.Euler().z == doctest::Approx(-90));
  auto& follow = *path.Get<BezierPathFollow>();
  follow.SetLastPointPosition({0, 200, 0});
  // A quarter of 200, now straight up the y axis, so no turn is left.
  CHECK(thing.WorldPosition().y == doctest::Approx(50).epsilon(0.01));
  CHECK(thing.Euler().z == doctest::Approx(0));
}

TEST_CASE("a move bends to the left, and a cancelled one doesn't hold up the next") {
  Stage stage;
  auto& node = stage.Add(R"({"components": [{"type": "CurveMovementComponent", "_curve": {"keys": [{"value": 1}]},
    "_curveScale": 2}]})");
  auto& mover = *node.Get<CurveMovementComponent>();
  auto& from = stage.Scene.Root().Add("from");
  auto& to = stage.Scene.Root().Add("to");
  to.SetPosition({10, 0, 0});
  mover.SetFromPosition(from);
  mover.SetToPosition(to);
  // The places were read at creation, before the targets were given.
  mover.Invalidate();
  mover.SetProgress(0.5f);
  // Halfway along 10 is 5, and the curve's 1 times the scale 2 goes to the left, which is up for a
  // way along x.
  CHECK(node.WorldPosition() == vec3(5, 2, 0));

  CancellationSource stop;
  SharedTask cancelled = mover.Move(stop.Token());
  // The first move still runs, so this one returns without moving anything.
  CHECK(mover.Move({}).IsDone());
  stop.Cancel();
  CHECK_THROWS_AS(RunToEnd(cancelled), OperationCanceled);
  RunToEnd(mover.Move({}));
  CHECK(node.WorldPosition().x == doctest::Approx(10));
}
