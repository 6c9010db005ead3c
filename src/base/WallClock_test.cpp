/*
 * Checks that a changed TZ counts from the next call on.
 */
#include "base/WallClock.h"

#include <doctest/doctest.h>

#include <cstdlib>

TEST_CASE("the local time follows the device into another zone") {
  auto offsetIn = [](const char* zone) {
    setenv("TZ", zone, true);
    return WallClock().LocalOffset(WallClock().UtcNow());
  };
  // POSIX zone strings count westward, so "HOME-1" is one hour ahead of UTC.
  CHECK(offsetIn("HOME-1") == std::chrono::hours(1));
  CHECK(offsetIn("AWAY-9") == std::chrono::hours(9));
  unsetenv("TZ");
}
