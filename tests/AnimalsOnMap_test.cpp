// Seconds: 95
#include "tests/AnimalPlayer.h"
#include "tools/levels/MapLevels.h"

using namespace Features::Playfield;

TEST_CASE("the map's levels of each animal are played to their end") {
  for (auto [level, animal] :
       {std::pair(90, M::SquirrelView), {103, M::MouseView}, {117, M::SamsTreatBarView}, {148, M::FrogView}}) {
    CAPTURE(level);
    MapPlayer game({}, {.Level = level});
    game.KnowAllModes();
    game.WaitForLevel();
    game.Play(1);
    CHECK(!game.World().GetGroup(animal).IsEmpty());
    game.WritePictures("animals_level_" + std::to_string(level));
    game.PlayLevel();
    game.PlayUntil("its window", [&] { return game.FindButton("Next") || game.FindButton("Retry"); });
  }
}

TEST_CASE("the map's levels of every kind are played to their end with all power-ups") {
  using Config = Data::StartLevelConfig;
  auto levels = MapLevels::Read(1);
  std::ranges::move(MapLevels::Read(2), std::back_inserter(levels));
  // Ropes, scrolling, a lock, squirrel, mouse, ladder, frog, reflection and surprise cards.
  for (int number : {31, 67, 78, 90, 103, 132, 148, 165, 183}) {
    CAPTURE(number);
    AnimalPlayer game(
        levels.at(size_t(number - 1)),
        {&Config::PowerUpWildDrop, &Config::PowerUpRemoveCardsAtStart, &Config::PowerUpClearPlayables,
         &Config::PowerUpRemoveCodeBreaker, &Config::PowerUpRemoveSuicide, &Config::PowerUpRemoveValueChanger});
    game.Rest();
    game.PlayLevel();
    game.PlayUntil("its window", [&] { return game.FindButton("Next") || game.FindButton("Retry"); });
  }
}
