/*
 * Counts the shows that run and, at a touch, changes the main loop's time scale from 1 to 3. The
 * last show to go starts a delayed return to 1.
 */
#include "common/animation/WatchedShow.h"

#include "base/FrameLoop.h"
#include "engine/input/Input.h"

namespace Common {

static constexpr double kNormal = 1, kHurried = 3;
static int shows = 0;

static void Change(double from, double to) {  // a lesson may have stopped the time
  auto& scale = FrameLoop::Main().TimeScale;
  if (scale == from) scale = to;
}

static Task<> CalmDown() {
  constexpr int kFramesBetweenShows = 3;
  co_await DelayFrames(kFramesBetweenShows);
  // A show begun during the delay keeps the faster time.
  if (!shows) Change(kHurried, kNormal);
}

WatchedShow::WatchedShow() {
  ++shows;
  if (!Engine::Input::Exists()) return;
  _touches = Engine::Input::Current().PointerPressed.Subscribe([](auto&) { Change(kNormal, kHurried); });
}
WatchedShow::~WatchedShow() {
  if (!--shows && FrameLoop::Main().TimeScale == kHurried) CalmDown().Forget();
}

}  // namespace Common
