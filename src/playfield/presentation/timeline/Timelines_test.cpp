#include "playfield/presentation/timeline/Timelines.h"

#include <doctest/doctest.h>

#include "engine/scene/Scene.h"
#include "playfield/presentation/timeline/TimelineSystems.h"

using namespace Features::Playfield::Timeline;
using Engine::Along;
using Engine::Ease;
using glm::vec3;
using M = PlayFieldMatcher;

namespace {
/// A thing that moves. The systems stand in the places that a tick gives them.
struct MovingStage {
  Engine::Scene Scene;
  Engine::Node& Thing = Scene.Root().Add("thing");
  Ref<PlayFieldContext> World = std::make_shared<PlayFieldContext>();
  PlayFieldEntity& Entity = World->CreateEntity();
  Ref<PlayfieldApplyCurrentKeyIndexTimelineSystem> Advance =
      std::make_shared<PlayfieldApplyCurrentKeyIndexTimelineSystem>(World);
  Ref<PlayfieldEvaluateTimelineSystem> Evaluate = std::make_shared<PlayfieldEvaluateTimelineSystem>(World);

  void Step(double seconds) {
    FrameLoop::Main().Step(seconds);
    Advance->Execute();
    Evaluate->Execute();
  }
  float X() const { return Thing.Position().x; }
};
}  // namespace

TEST_CASE("keys begin at 0 and rise") {
  using Keys = TimelineKeys<float>;
  auto fault = [](const Keys& keys) -> std::string {
    try {
      ValidateTimelineKeys(keys);
    } catch (const InvalidTimelineKeysException& error) {
      return error.what();
    }
    return "";
  };
  CHECK(fault({{0}, {0.5f}, {0.6f}}).empty());
  CHECK(fault({{0}}).find("at least 2 keys") != std::string::npos);
  CHECK(fault({{0.01f}, {1}}).find("no any start key") != std::string::npos);
  CHECK(fault({{0}, {0}}).find("key.Time 0 larger") != std::string::npos);
  CHECK(fault({{0}, {0.5f}, {0.4f}}).find("key.Time 0.5 larger") != std::string::npos);
}

TEST_CASE("a timeline goes from where things stand, through its pauses, to its last value") {
  MovingStage stage;
  stage.Thing.SetPosition({100, 7, 0});
  int completed = 0;
  ApplyTimelinePosition(stage.Entity, stage.Thing, Along::X,
                        {{FromHere}, {1, 200, Ease::Linear}, TimelineKey<float>{2, 200}.SetAsDelay(), {3, 0}}, {},
                        {.OnComplete = [&] { ++completed; }});
  CHECK(stage.Entity.isTimelineProcess());
  stage.Step(0.5);
  CHECK(stage.X() == doctest::Approx(150));
  stage.Step(1);  // within the pause nothing is set
  CHECK(stage.X() == doctest::Approx(150));
  stage.Step(1);
  CHECK(stage.X() == doctest::Approx(200 - 200 * 0.75));  // an ease that is not named slows down
  CHECK(completed == 0);
  stage.Step(5);
  CHECK(stage.Thing.Position() == vec3(0, 7, 0));
  CHECK(completed == 1);
  CHECK(!HasAnyTimeline(stage.Entity));
  CHECK(!stage.Entity.isTimelineProcess());
}

TEST_CASE("one axis has the last word over all three, and the entity is busy until both are over") {
  MovingStage stage;
  ApplyTimelinePosition(stage.Entity, stage.Thing, {{FromHere}, {1, {10, 10, 10}, Ease::Linear}}, {});
  ApplyTimelinePosition(stage.Entity, stage.Thing, Along::Y, {{0, 50}, {2, 50}}, {});
  stage.Step(0.5);
  CHECK(stage.Thing.Position() == vec3(5, 50, 5));
  stage.Step(1);
  CHECK(stage.Entity.isTimelineProcess());
  CHECK(stage.Thing.Position() == vec3(10, 50, 10));
  stage.Step(1);
  CHECK(!stage.Entity.isTimelineProcess());
}

TEST_CASE("a cancelled timeline ends where it is; what follows may begin at once") {
  MovingStage stage;
  CancellationSource source;
  bool isCompleted = false;
  ApplyTimelinePosition(stage.Entity, stage.Thing, Along::X, {{FromHere}, {1, 100, Ease::Linear}}, source.Token(),
                        {.OnKill =
                             [&] {
                               ApplyTimelinePosition(stage.Entity, stage.Thing, Along::X,
                                                     {{FromHere}, {1, -100, Ease::Linear}}, {});
                             },
                         .OnComplete = [&] { isCompleted = true; }});
  stage.Step(0.5);
  source.Cancel();
  CHECK_THROWS_AS(ApplyTimelinePosition(stage.Entity, stage.Thing, {{FromHere}, {1}}, source.Token()),
                  OperationCanceled);
  stage.Step(0.1);
  CHECK(stage.X() == doctest::Approx(50));
  stage.Step(0.5);
  CHECK(stage.X() == doctest::Approx(-25));
  CHECK(!isCompleted);
}

TEST_CASE("waits end with a key, with the next pass of a loop, or with the last timeline") {
  MovingStage stage;
  CancellationSource source;
  ApplyTimelinePosition(stage.Entity, stage.Thing, Along::X, {{FromHere}, {1, 100}, {2, 0}}, source.Token(),
                        {.Loop = true});
  auto wait = [&](int key) {
    return WaitForTimelineKeyIndexEnd(*stage.World, stage.Entity, M::TimelinePositionX, key, {});
  };
  auto first = wait(1);
  stage.Step(0.5);
  stage.Step(0.1);
  CHECK(!first.IsDone());
  stage.Step(0.5);
  stage.Step(0);
  CHECK(first.IsDone());

  auto again = wait(1);
  auto end = WaitForTimelineEnd(*stage.World, stage.Entity, {});
  stage.Step(0.8);  // it has passed the key in this pass
  CHECK(!again.IsDone());
  stage.Step(1.2);
  stage.Step(0);
  CHECK(again.IsDone());
  CHECK(!end.IsDone());
  source.Cancel();
  stage.Step(0);
  stage.Step(0);
  CHECK(end.IsDone());
}
