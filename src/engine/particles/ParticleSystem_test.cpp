/*
 * Steps three particle systems through the main frame loop, checks them by picture and by count
 * after one second, then stops one and ends the looping of another to see both come to an end.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/graphics/PictureTest.h"

using namespace Engine;

TEST_CASE("particles come, move and go") {
  PictureTest test({800, 360});
  auto add = [&](vec2 at) -> ParticleSystem& {
    auto& node = test.Scene.Root().Add("particles");
    node.SetPosition(vec3(at, 0));
    auto& system = node.Add<ParticleSystem>();
    system.Seed = 7;
    return system;
  };
  auto& fountain = add({-280, -150});
  fountain.Rate = 120;
  fountain.Shape = ParticleSystem::Form::Point;
  fountain.Spread = 30;
  fountain.Speed = {380, 460};
  fountain.Force = {0, -500};
  fountain.Lifetime = {1.5f, 2};
  fountain.Size = {8, 16};
  fountain.Spin = {-200, 200};
  fountain.StartColor = {0.6f, 0.84f, 0.93f, 1};
  fountain.OtherStartColor = {0.15f, 0.47f, 0.68f, 1};
  fountain.AlphaOverLife.Keys = {{0, 1}, {0.7f, 1, 0, -3.3f}, {1, 0, -3.3f}};

  auto& ring = add({0, 0});
  ring.Rate = 0;
  ring.Bursts = {{0.5f, 60}};
  ring.ShapeSize = {40, 40};
  ring.Speed = {180, 200};
  ring.SizeOverLife.Keys = {{0, 1, 0, -1}, {1, 0, -1}};
  ring.StartColor = ring.OtherStartColor = {1, 0.6f, 0.1f, 0.6f};
  ring.Glows = true;

  auto& trail = add({180, -100});
  trail.Rate = 0;
  trail.RatePerDistance = 0.15f;
  trail.InWorld = true;
  trail.Speed = {0, 0};
  trail.ShapeSize = {10, 10};
  trail.Lifetime = {3, 3};
  trail.StartColor = trail.OtherStartColor = {0.53f, 0.79f, 0.24f, 1};

  for (int i = 0; i < 60; ++i) {
    trail.Owner().SetPosition({180 + i * 3, -100 + i * i / 20, 0});
    FrameLoop::Main().Step(1 / 60.);
  }
  // The burst comes at 0.5 s and its particles live for the default 1 s, so after 60 frames, one
  // second, all 60 are still there.
  CHECK(ring.Count() == 60);
  test.Check("particles");

  fountain.Stop();
  ring.Loops = false;
  // 400 frames are about 6.7 s: longer than the 2 s a fountain particle can live, and past the end
  // of the ring's 5 s round.
  for (int i = 0; i < 400; ++i) FrameLoop::Main().Step(1 / 60.);
  CHECK(!fountain.IsAlive());
  CHECK(!ring.IsPlaying());

  // Code that steers them sees its arrivals go in the next step.
  fountain.Emit(3);
  CHECK(fountain.Count() == 3);
  // Fountain particles get at least 1.5 s, so a single step takes only this one.
  fountain.Particles()[1].Remaining = 0;
  FrameLoop::Main().Step(1 / 60.);
  CHECK(fountain.Count() == 2);
}
