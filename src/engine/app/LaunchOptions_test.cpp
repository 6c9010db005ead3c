/*
 * Checks that LaunchOptions::Parse reads good switches and refuses bad ones, and in which order
 * Lifecycle tells its changes.
 */
#include "engine/app/LaunchOptions.h"

#include <doctest/doctest.h>

#include "engine/app/Lifecycle.h"

using namespace Engine;

TEST_CASE("a developer's switches are read, wrong ones explained") {
  const char* all[] = {"--offscreen", "--seconds",   "5",     "--screenshot", "out.png", "--size", "2340x1080",
                       "--tap",       "640,360@2.5", "--tap", "10,20@1",      "--data",  "/tmp/x"};
  auto options = LaunchOptions::Parse(all);
  CHECK(options.Offscreen);
  CHECK(options.Seconds == 5);
  CHECK(options.Screenshot == "out.png");
  CHECK(options.Size == vec2(2340, 1080));
  REQUIRE(options.Taps.size() == 2);
  CHECK(options.Taps[0].At == vec2(10, 20));
  CHECK(options.Taps[1].Time == 2.5);
  CHECK(options.Data == "/tmp/x");

  using Arguments = std::vector<const char*>;
  // "0x5" is read as the numbers 0 and 5, and fails because the width is below 1. "1,2" lacks the
  // @ with its time, and "5s" has something left after the number.
  for (auto& bad : {Arguments{"--size", "12"}, Arguments{"--size", "0x5"}, Arguments{"--tap", "1,2"},
                    Arguments{"--tap"}, Arguments{"--seconds", "5s"}, Arguments{"--fast", "1"}}) {
    CHECK_THROWS_AS(LaunchOptions::Parse(bad), Error);
  }
}

TEST_CASE("a pause comes before the end, and no resume without a pause") {
  auto& lifecycle = Lifecycle::Current();
  lifecycle.Reset();
  std::string told;
  auto a = lifecycle.PauseChanged.Subscribe([&](bool paused) { told += paused ? "pause " : "resume "; });
  auto b = lifecycle.FocusChanged.Subscribe([&](bool focused) { told += focused ? "focus " : "blur "; });
  auto c = lifecycle.Quitting.Subscribe([&] { told += "quit "; });
  // It isn't paused yet, so nothing changes and no event may fire.
  lifecycle.SetPaused(false);
  CHECK(told.empty());
  lifecycle.SetPaused(true);
  lifecycle.SetPaused(false);
  CHECK(std::exchange(told, "") == "blur pause resume focus ");
  lifecycle.Quit();
  lifecycle.Quit();
  CHECK(told == "blur pause quit ");
  // Lifecycle is one object for the whole program: left quitting, it would ignore Quit in a later
  // test.
  lifecycle.Reset();
}
