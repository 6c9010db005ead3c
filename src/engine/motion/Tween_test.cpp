/*
 * Checks eases, tweens, sequences and cancelled waits by running the frame loop by hand and
 * reading a node back after so many frames. The expected numbers count a plain step as 0.1 s. Note
 * turns the end of a wait into a word in a string, and callbacks add theirs to the same string, so
 * their order can be compared as text. The tests share FrameLoop::Main, so a changed TimeScale
 * must be set back.
 */
#include "engine/motion/Tween.h"

#include <doctest/doctest.h>

#include "engine/motion/Curve.h"
#include "engine/motion/Steps.h"
#include "engine/scene/Scene.h"

using namespace Engine;

namespace {
struct Place {
  Scene In;
  Node& Thing = In.Root().Add("thing");
  float X() const { return Thing.Position().x; }
  float Y() const { return Thing.Position().y; }
};
// Text, tween and token come by value because the coroutine outlives the call that passes
// temporaries; the notes are a reference and must outlive the wait.
Task<> Note(std::string& notes, std::string ended, Tween tween, CancellationToken token, OnCancel how) {
  try {
    co_await tween.Await(token, how);
    notes += ended;
  } catch (OperationCanceled&) {
    notes += "cancelled ";
  }
}
}  // namespace

TEST_CASE("every ease begins at 0 and ends at 1, the flashing ones apart") {
  for (int i = 0; i < int(Ease::Flash); ++i) {
    CAPTURE(ToText(Ease(i)));
    CHECK(Evaluate(Ease(i), 0) == doctest::Approx(0).epsilon(0.001));
    CHECK(Evaluate(Ease(i), 1) == doctest::Approx(1).epsilon(0.001));
    float middle = Evaluate(Ease(i), 0.5f);
    // Rests on the order of the enum: from InSine on, each third value must pass through one half
    // at half time.
    if (i >= int(Ease::InSine) && i % 3 == 1) CHECK(middle == doctest::Approx(0.5));
  }
  CHECK(Evaluate(Ease::Unset, 0.5f) == 0.75f);
  // Without overshoot the back ease shrinks to t³.
  CHECK(Evaluate(Ease::InBack, 0.5f, 0) == Evaluate(Ease::InCubic, 0.5f));
  // The bounce first touches the end at 4/11 and is at the top of its first rebound, 0.75, at
  // 6/11.
  CHECK(Evaluate(Ease::OutBounce, 4 / 11.f) == doctest::Approx(1));
  CHECK(Evaluate(Ease::OutBounce, 6 / 11.f) == doctest::Approx(0.75));
}

TEST_CASE("each axis moves on its own, and a delayed tween starts from where the thing is by then") {
  Place place;
  MoveTo(place.Thing, Along::X, 10, 0.5f).By(Ease::Linear);
  MoveTo(place.Thing, Along::Y, 10, 0.5f).By(Ease::Linear);
  // Waits beside the other Y tween and reads its start at 0.5 s, when Y is 10. At 0.7 s it has
  // gone 0.2 of 0.5 s back to 0, hence 6.
  MoveTo(place.Thing, Along::Y, 0, 0.5f).By(Ease::Linear).After(0.5f);
  Steps(2);
  CHECK(place.X() == doctest::Approx(4));
  CHECK(place.Y() == doctest::Approx(4));
  Steps(5);
  CHECK(place.X() == 10);
  CHECK(place.Y() == doctest::Approx(6));
  Steps(3);
  CHECK(place.Y() == 0);
  CHECK(TweensOf(place.Thing).empty());
}

TEST_CASE("a wait ends in one of four ways when it is cancelled") {
  struct Case {
    OnCancel How;
    const char* Notes;
    float X;
  };
  for (auto [how, notes, x] :
       {Case{OnCancel::KillAndCancel, "cancelled ", 5}, Case{OnCancel::KillAndEnd, "ended ", 5},
        Case{OnCancel::CompleteAndEnd, "completed ended ", 10}, Case{OnCancel::FinalValueAndEnd, "ended ", 10}}) {
    CAPTURE(int(how));
    Place place;
    std::string seen;
    CancellationSource source;
    auto tween = MoveTo(place.Thing, Along::X, 10, 1).By(Ease::Linear).OnComplete([&] { seen += "completed "; });
    auto waits = Note(seen, "ended ", tween, source.Token(), how);
    Steps(5);
    source.Cancel();
    // The wait must be over inside Cancel, with no frame run in between.
    CHECK(waits.IsDone());
    CHECK(seen == notes);
    CHECK(place.X() == doctest::Approx(x));
    // A tween still running would now go from 5 to 6.
    Steps(1);
    CHECK(place.X() == doctest::Approx(x));
  }
}

TEST_CASE("a tween ends with its target and in the same frame as a delay of its length") {
  Place place;
  std::string seen;
  auto moves = Note(seen, "moved ", MoveTo(place.Thing, vec3(1), 0.3f), {}, OnCancel::KillAndCancel);
  auto delays = Delay(0.3f);
  Steps(3);
  CHECK(seen == "moved ");
  CHECK(delays.IsDone());
  auto waits = Note(seen, "ended ", MoveTo(place.Thing, vec3(5), 1), {}, OnCancel::KillAndCancel);
  // The token is empty, so only the loss of the target can cancel this wait.
  place.Thing.Destroy();
  Steps(2);
  CHECK(seen == "moved cancelled ");
}

TEST_CASE("turns go the short way or all the way") {
  Place place;
  place.Thing.SetEuler({0, 0, 10});
  // From 10 to 350 the short way is 20 degrees back: 0 at half time, then -10 and not 350.
  TurnTo(place.Thing, {0, 0, 350}, 0.2f).By(Ease::Linear);
  Steps(1);
  CHECK(place.Thing.Euler().z == doctest::Approx(0));
  Steps(1);
  CHECK(place.Thing.Euler().z == doctest::Approx(-10));
  // Full counts from the present -10, so half of the 730 degrees leads to 355.
  TurnTo(place.Thing, Along::Z, 720, 0.2f, Turning::Full).By(Ease::Linear);
  Steps(1);
  CHECK(place.Thing.Euler().z == doctest::Approx(355));
  Steps(1);
  CHECK(place.Thing.Euler() == vec3(0, 0, 720));
}

TEST_CASE("a sequence runs its steps in turn, each from where the last one left, and again in each loop") {
  Place place;
  std::string seen;
  Sequence()
      .Append(MoveTo(place.Thing, Along::X, 10, 0.2f).By(Ease::Linear))
      .Join(ScaleTo(place.Thing, 2, 0.1f))
      .Wait(0.1)
      .Call([&] { seen += "half "; })
      .Append(MoveTo(place.Thing, Along::X, 10, 0.1f).Relative().OnComplete([&] { seen += "far "; }))
      .Loop(2)
      .OnComplete([&] { seen += "done"; });
  std::vector<int> places;
  for (int i = 0; i < 9; ++i) {
    Steps(1);
    places.push_back(int(std::lround(place.X())));
  }
  // One loop lasts 0.4 s, four frames. The second starts from 0 again, and its relative move ends
  // at 20, not 30.
  CHECK(places == std::vector{5, 10, 10, 20, 5, 10, 10, 20, 20});
  CHECK(place.Thing.Scale() == vec3(2));
  CHECK(seen == "half far half far done");
}

TEST_CASE("a yoyo goes back the way it came, in sequences too") {
  Place place;
  auto endless = ScaleTo(place.Thing, 3, 0.2f).By(Ease::Linear).Loop(kEndless, LoopKind::Yoyo);
  Sequence sequence;
  sequence.Append(MoveTo(place.Thing, Along::X, 10, 0.1f)).Append(MoveTo(place.Thing, Along::X, 30, 0.1f));
  sequence.Loop(2, LoopKind::Yoyo);
  std::vector<int> places;
  for (int i = 0; i < 4; ++i) {
    Steps(1);
    places.push_back(int(std::lround(place.X())));
  }
  CHECK(places == std::vector{10, 30, 10, 0});
  CHECK(!sequence.IsActive());
  CHECK(place.Thing.Scale().x == doctest::Approx(1));
  Steps(2);
  CHECK(place.Thing.Scale().x == doctest::Approx(3));
  CHECK(endless.IsActive());
}

TEST_CASE("speed, clocks, snapping and curves") {
  Place place;
  auto& loop = FrameLoop::Main();
  loop.TimeScale = 0;
  auto frozen = MoveTo(place.Thing, Along::X, 10, 1).By(Curve{{{0, 0, 0, 1}, {1, 1, 1, 0}}}).Snap();
  MoveTo(place.Thing, Along::Y, 10, 1).By(Ease::Linear).On(Clock::Unscaled).SetSpeed(2);
  Steps(2);
  CHECK(place.X() == 0);
  CHECK(place.Y() == doctest::Approx(4));
  // Must be back at 1 before the next step, or the scaled tween would stay at 0, as would those of
  // later tests.
  loop.TimeScale = 1;
  Steps(1, 0.57);
  CHECK(place.X() == 6);
}

TEST_CASE("a step that fails ends its tween and nothing else") {
  Place place;
  std::string seen;
  auto fails = TweenValue(place.Thing, 0, 10, 1, [](int) { throw OperationCanceled(); });
  auto waits = Note(seen, "ended ", fails, {}, OnCancel::KillAndCancel);
  // Kills the tween from within its own step. X is 10 all the same, as the value is set before the
  // callback runs.
  MoveTo(place.Thing, Along::X, 10, 0.1f).OnStep([&] { KillTweens(place.Thing); });
  Steps(1);
  CHECK(seen == "cancelled ");
  CHECK(place.X() == 10);
}
