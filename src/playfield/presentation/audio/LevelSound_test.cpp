/*
 * Checks that a LevelSound whose config is missing stays silent instead of failing.
 */
#include "playfield/presentation/audio/LevelSound.h"

#include <doctest/doctest.h>

#include "assets/provider/AssetProviderFixture.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"

TEST_CASE("a level goes on without a sound that can't be loaded") {
  LogCapture log;
  // The audio manager is null, so the three play calls below must return before they reach it.
  auto sound = std::make_shared<Features::Playfield::LevelSound>(std::make_shared<AssetProviderFixture>(), nullptr,
                                                                 "Missing", "");
  RunToEnd(sound->Load({}));
  sound->Play({});
  sound->PlayOver({});
  sound->PlayClip(3, {});
  // The one error comes from Load; playing adds none.
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}
