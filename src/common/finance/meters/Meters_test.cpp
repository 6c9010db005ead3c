/*
 * Drives a MeterCount by hand with fixed frame times, without a scene. The first test counts the
 * frames a change takes, the second follows held, joined and cancelling changes and the task
 * source that waits for them.
 */
#include <doctest/doctest.h>

#include "common/finance/meters/MeterCount.h"

using namespace Common;

static int FramesUntilStill(MeterCount& count) {
  int frames = 0;
  while (count.Advance(1 / 60.f).HasChanged) REQUIRE(++frames < 1000);
  return frames;
}

TEST_CASE("a meter counts to the balance") {
  MeterCount count;
  count.SetInitial(1000);
  struct Case {
    int Change, Frames;
  };
  // The cases build on each other: 1000, 2000, 1000, 940, 941. For -1000 a frame gives -166.67 +
  // 10, a pace of 157 and thus 7 frames; for -60 it gives 0, which is raised to the least pace of
  // 1.
  for (auto [change, frames] : {Case{1000, 56}, Case{-1000, 7}, Case{-60, 60}, Case{1, 1}}) {
    CAPTURE(change);
    auto before = count.Shown();
    count.Add({}, change);
    CHECK(FramesUntilStill(count) == frames);
    CHECK(count.Shown() == before + change);
  }
}

TEST_CASE("changes wait for their coins, others go first") {
  MeterCount count;
  count.SetInitial(0);
  CancellationSource landed;
  count.Add({.Wait = landed.Token(), .PlayAudio = true}, 50);
  count.Add({.Deceleration = 0}, 3);
  count.Advance(0.1f);
  CHECK(count.Shown() == 3);
  count.UpdateTo({}, 53);  // announced already
  landed.Cancel();
  auto waited = count.CurrentTransaction();
  auto step = count.Advance(0.1f);
  CHECK((step.Pulses && step.Ticks));
  count.StopAudio();
  // The 0.1 seconds to the next tick have just passed, so StopAudio alone keeps it silent.
  CHECK(!count.Advance(0.1f).Ticks);
  // Fetched again, because the count of 50 began with a new source in the last Advance.
  waited = count.CurrentTransaction();
  CHECK(!waited.IsDone());
  count.Add({}, 7);  // joins the count that runs
  FramesUntilStill(count);
  CHECK(count.Shown() == 60);
  CHECK(waited.IsDone());
  count.Add({}, 5);
  count.Add({}, -5);
  count.Advance(0.1f);
  CHECK(count.CurrentTransaction().IsDone());
}
