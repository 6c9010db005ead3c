/*
 * Checks that particles reach their targets in time and that the emitting tasks end when they
 * should. Time passes just by stepping the main frame loop by hand, mostly in sixtieths of a
 * second, so the positions and counts at a given step can be foretold.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "base/SharedTask.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "presentation/graphics/ParticleHelpers.h"
#include "presentation/graphics/ParticleMoving.h"

using namespace Common;
using Engine::ParticleSystem;
using Engine::vec2;

namespace {
// An emitter at the origin and a target 500 units to its right. The system's own rate is 0, so
// that what is counted comes from the tasks alone. The scene is declared first because the
// references after it are made from it.
struct Field {
  Engine::Scene Scene;
  Engine::Node& From = Scene.Root().Add("from");
  Engine::Node& To = Scene.Root().Add("to");
  ParticleSystem& System = From.Add<ParticleSystem>();
  ParticleMoving& Moving = From.Add<ParticleMoving>();
  Field() {
    System.Rate = 0;
    To.SetPosition({500, 0, 0});
    Moving.SetTarget(To);
  }
};
}  // namespace

TEST_CASE("a particle keeps one point of its target's rectangle") {
  Engine::Scene scene;
  auto& node = scene.Root().Add("meter");
  node.SetSize({200, 100});
  auto& target = node.Add<ParticleMovingTarget>();
  auto aim = target.GetWorldRectTransformRandomPosition(7);
  // Seed 7 gives the shares 0.1095 and 0.9039: -100 + 0.1095 * 200 = -78.10 and -50 + 0.9039 * 100
  // = 40.39.
  CHECK(aim.x == doctest::Approx(-78.10).epsilon(0.0001));
  CHECK(aim.y == doctest::Approx(40.39).epsilon(0.0001));
  CHECK(target.GetWorldRectTransformRandomPosition(263) == aim);
}

TEST_CASE("particles arrive as their lives end, and those who wait hear of it") {
  Field field;
  SharedTask first = field.Moving.Emit(3, {});
  // After 57 steps, 0.95 seconds, the particles must be near the target but not there yet.
  for (int i = 0; i < 57; ++i) FrameLoop::Main().Step(1 / 60.);
  CHECK(!first.IsDone());
  REQUIRE(field.System.Count() == 3);
  CHECK(field.System.Particles()[0].Position.x > 400);
  RunToEnd(first, 10);

  SharedTask all = field.Moving.EmitGroup({2, 0.2f, 3}, {});
  // The groups start at 0, 0.2 and 0.4 seconds, so after half a second all 6 particles are out.
  // Some of the first three may still be there, hence no exact count.
  for (int i = 0; i < 30; ++i) FrameLoop::Main().Step(1 / 60.);
  CHECK(field.System.Count() >= 6);
  CHECK(!all.IsDone());
  RunToEnd(all, 80);
  CHECK(field.System.Count() == 0);
}

TEST_CASE("emitting nothing, or into a full system, keeps nobody waiting") {
  Field field;
  CHECK(field.Moving.Emit(0, {}).IsDone());
  field.System.MostParticles = 2;
  // Two of the five find room, and the wait has to settle for those.
  RunToEnd(field.Moving.Emit(5, {}), 100);
  field.System.Clear();
  field.System.MostParticles = 0;
  CHECK(field.Moving.Emit(5, {}).IsDone());
  CancellationSource stop;
  field.System.MostParticles = 5;
  // The cancellation falls into the one-second pause after the first group.
  SharedTask cancelled = field.Moving.EmitGroup({1, 1, 5}, stop.Token());
  stop.Cancel();
  CHECK_THROWS_AS(RunToEnd(cancelled), OperationCanceled);
}

TEST_CASE("a target on the screen is met from the world") {
  Field field;
  Engine::Screen::SetSize({1000, 500});
  auto& camera = field.Scene.Root().Add("camera").Add<Engine::Camera>();
  camera.Owner().SetPosition({0, 0, -100});
  // Half the height is 250 units and the screen is twice as wide as high, so its upper right
  // corner lies at (500, 250) in the world.
  camera.SetOrthographicSize(250);
  auto& canvas = field.Scene.Root().Add("canvas");
  canvas.Add<Engine::Canvas>();
  auto& meter = canvas.Add("meter");
  meter.SetAnchors(vec2(1), vec2(1));  // the upper right corner
  field.Moving.SetTarget(meter);
  field.Moving.Emit(1, {}).Forget();
  for (int i = 0; i < 57; ++i) FrameLoop::Main().Step(1 / 60.);
  REQUIRE(field.System.Count() == 1);
  auto place = field.System.Particles()[0].Position;
  CHECK(place.x > 420);
  CHECK(place.y > 210);
  // The forgotten task still uses the field, so the particle gets time to land before the field
  // goes.
  for (int i = 0; i < 10; ++i) FrameLoop::Main().Step(1 / 60.);
}
