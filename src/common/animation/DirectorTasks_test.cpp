/*
 * Steps the main frame loop by hand to see two timelines run in turn on one director, and a
 * cancelled token stop a third run.
 */
#include "common/animation/DirectorTasks.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"

using namespace Common;

TEST_CASE("timelines are played one after the other by their actors, until nobody wants them") {
  Engine::Scene scene;
  auto& director = scene.Root().Add("director").Add<Engine::TimelineDirector>();
  auto& bunny = scene.Root().Add("bunny");
  // Makes a timeline of half a second that moves its actor along x from 0 to the given value.
  auto hop = [](float to) {
    return std::make_shared<const Engine::Timeline>(ParseJson<Engine::Timeline>(
        R"({"length": 0.5, "streams": [{"name": "Hero", "tracks": [
              {"field": "position.x", "keys": [{"value": 0}, {"at": 0.5, "value": )" +
        std::to_string(to) + "}]}]}]}"));
  };
  auto playing = PlayAsync(director, {hop(10), hop(20)}, {{"Hero", bunny}});
  int steps = 0;
  for (; !playing.IsDone() && steps < 50; ++steps) FrameLoop::Main().Step(0.1);
  // Two halves of a second need 10 steps of 0.1.
  CHECK((steps >= 10 && steps <= 14));
  CHECK(bunny.Position().x == doctest::Approx(20));

  CancellationSource source;
  // Plays the timeline that the director still holds, the second one.
  auto unwanted = PlayAsync(director, StreamActors(), source.Token());
  FrameLoop::Main().Step(0.1);
  CHECK(director.IsPlaying());
  source.Cancel();
  FrameLoop::Main().Step(0.1);
  CHECK(unwanted.IsDone());
  CHECK_FALSE(director.IsPlaying());
}
