/*
 * Drives the waiting functions on one small controller and measures them in steps of the main
 * frame loop, a tenth of a second each. The lengths are checked as ranges, since starting a state
 * and noticing its end may each cost a frame. The other cases end the wait from outside: by
 * another state, a token, a destroyed node or a node switched off.
 */
#include "common/animation/AnimatorTasks.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"

using namespace Common;

namespace {
struct Stage {
  Engine::Scene Scene;
  Engine::Node& Thing = Scene.Root().Add("thing");
  Engine::Animator& Moves = Thing.Add<Engine::Animator>();
  Stage() {
    Moves.SetController(std::make_shared<const Engine::AnimatorController>(ParseJson<Engine::AnimatorController>(R"({
      "states": [{"name": "idle"}, {"name": "open", "next": [{"to": "shine", "after": 1}]}, {"name": "shine"},
                 {"name": "spin"}],
      "fromAny": [{"to": "open", "if": ["Open"]}, {"to": "spin", "if": ["turns > 1"]}],
      "clips": [{"name": "idle", "length": 1, "loops": true}, {"name": "open", "length": 0.5},
                {"name": "shine", "length": 0.3}, {"name": "spin", "length": 0.4, "loops": true}]})")));
    FrameLoop::Main().Step(0.1);
  }
  /// How many tenths of a second it takes.
  int LengthOf(Task<> task) {
    int steps = 0;
    // The cap turns a task that never ends into a length of 100 instead of a test that hangs.
    for (; !task.IsDone() && steps < 100; ++steps) FrameLoop::Main().Step(0.1);
    return steps;
  }
};
}  // namespace

TEST_CASE_FIXTURE(Stage, "a state is played to its end, and the last pose stays") {
  // "shine" lasts 0.3 seconds, so at least 3 steps; up to 2 more are allowed.
  int length = LengthOf(PlayAsync(Moves, "shine"));
  CHECK((length >= 3 && length <= 5));
  CHECK_FALSE(Moves.IsEnabled());
  length = LengthOf(PlayAsync(Moves, "spin"));
  CHECK((length >= 4 && length <= 6));
  // "spin" loops, so the wait ends after one round of 0.4 seconds while the animator goes on.
  CHECK(Moves.IsEnabled());
}

TEST_CASE_FIXTURE(Stage, "a state whose place another takes ends with that") {
  // Both start before any frame passes, so "shine" takes the place of "spin" at once.
  auto first = PlayAsync(Moves, "spin"), second = PlayAsync(Moves, "shine");
  LengthOf(std::move(second));
  CHECK(LengthOf(std::move(first)) <= 1);
  CHECK(LengthOf(PlayAsync(Moves, "open")) < 12);  // leads on to "shine"
}

TEST_CASE_FIXTURE(Stage, "a trigger is followed through all its states") {
  int length = LengthOf(TriggerAsync(Moves, "Open"));
  // "open" takes 0.5 seconds and "shine" 0.3, so 8 steps are the least for the whole chain.
  CHECK((length >= 8 && length <= 11));
  CHECK(Moves.Current().Name == "shine");
  CHECK_FALSE(Moves.IsEnabled());
  auto turning = SetIntAsync(Moves, "turns", 2, {}, Sample::Now);
  // No step has run since the call; only Sample::Now lets the new state show here.
  CHECK(Moves.Current().Name == "spin");
  LengthOf(std::move(turning));
  CHECK(Moves.IsEnabled());
}

TEST_CASE_FIXTURE(Stage, "waiting ends with the token or the node") {
  CancellationSource source;
  std::string notes;
  // What the coroutine needs comes in as parameters, which its frame keeps across the wait, so the
  // lambda captures nothing.
  auto note = [](Task<> task, std::string* notes) -> Task<> {
    try {
      co_await std::move(task);
      *notes += "ended ";
    } catch (OperationCanceled&) {
      *notes += "cancelled ";
    }
  };
  auto byToken = note(TriggerAsync(Moves, "Open", source.Token()), &notes);
  source.Cancel();
  FrameLoop::Main().Step(0.1);
  CHECK(notes == "cancelled ");
  // The source is cancelled already, so this one adds the second "cancelled"; the third comes from
  // the destroyed node.
  auto before = note(PlayAsync(Moves, "open", source.Token()), &notes);
  auto byNode = note(PlayAsync(Moves, "open"), &notes);
  // Taken before the node goes, as the reference must not be used afterwards.
  Engine::Link<Engine::Animator> link(Moves);
  Thing.Destroy();
  FrameLoop::Main().Step(0.1);
  FrameLoop::Main().Step(0.1);
  auto gone = note(WaitCurrentStateIsEndedAsync(link), &notes);
  FrameLoop::Main().Step(0.1);
  CHECK(notes == "cancelled cancelled cancelled ended ");
}

TEST_CASE_FIXTURE(Stage, "nobody waits for what is switched off") {
  auto playing = PlayAsync(Moves, "open");
  FrameLoop::Main().Step(0.1);
  Thing.SetActive(false);
  CHECK(LengthOf(std::move(playing)) <= 1);
}

TEST_CASE("time left of a state counts its present round") {
  // 2.25 rounds leave three quarters of the present one, and 0.75 of 4 seconds is 3.
  CHECK(GetCurrentStateTimeLeft({.Name = "", .Time = 2.25f, .Length = 4}) == 3);
}
