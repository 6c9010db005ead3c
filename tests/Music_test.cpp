// Seconds: 60
#include <doctest/doctest.h>

#include "base/Files.h"
#include "engine/content/SoundStream.h"
#include "engine/sound/SoundOutput.h"
#include "tests/FarmPlayer.h"

// What is heard lies in build/pictures/scenes.wav afterwards.

TEST_CASE("music fades whenever the scene changes") {
  const std::string file = "build/pictures/scenes.wav";
  {
    FarmPlayer game;
    Engine::SoundOutput::Record(file);
    double began = FrameLoop::Main().Now(Clock::Unscaled);
    // Plays five more seconds of the scene, then logs the time since recording began, so that a
    // stop in the file can be matched to a scene change.
    auto leave = [&](const std::string& scene) {
      game.Play(5);
      MESSAGE(scene, " is left at ", FrameLoop::Main().Now(Clock::Unscaled) - began);
    };
    game.WaitForMap();
    game.SkipFarmLessons();
    leave("the map");
    game.EnterFarm();
    game.WaitForIdleFarm();
    leave("the farm");
    game.PressBack();
    game.WaitForMap();
    leave("the map");
    game.WaitForLevel();
    leave("the level");
    game.Win();
    game.PlayUntil("the result", [&] { return game.FindButton("Next"); });
    leave("the result");
    game.Press("Next");
    game.PlayUntil("the map", [&] { return game.FindButton("Play"); });
    game.Play(5);
    Engine::SoundOutput::Close();
  }

  std::string heard = Files::Read(file).value();
  // The stream gets a pointer to the bytes of heard, which is declared first and so outlives it.
  Engine::SoundStream stream({{reinterpret_cast<const std::uint8_t*>(heard.data()), heard.size()}, nullptr});
  constexpr double kMoment = 0.03;
  constexpr int kSilence = 10, kLoud = 1500;
  int stops = 0, loudest = 0;
  // Each step compares the peaks of two neighbouring moments of 0.03 seconds. Peaks of 4000 and
  // then 5 count as a stop; 4000, 700, 5 don't, since 700 is neither loud nor silent. The first
  // moment can't count, as loudest starts at 0.
  for (double time = 0; time < stream.Seconds() - 0.2; time += kMoment) {  // until the game is closed
    int before = std::exchange(loudest, 0);
    for (int value : stream.Read(kMoment, false)) loudest = std::max(loudest, std::abs(value));
    stops += before > kLoud && loudest < kSilence;
  }
  CHECK(stops == 0);
}
