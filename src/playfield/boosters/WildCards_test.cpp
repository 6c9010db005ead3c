#include <doctest/doctest.h>

#include "playfield/boosters/BoosterSystems.h"
#include "playfield/core/LevelFixture.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using enum EcsFeatures::PlayfieldFeature;

TEST_CASE("free wild cards play themselves, one onto the tray and the others into the corner") {
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 3; ++i) deal.Playfield.push_back(MakeCard(CardFaceType::SIX, {i * 400, 0}));
  deal.Playfield[0].ExtraType = deal.Playfield[1].ExtraType = CardExtraType::WILD;
  deal.Stack = {MakeCard(CardFaceType::FIVE)};
  LevelFixture level(deal);
  Installers::InstallBoosterSystems(*level.Services);
  level.Start({CoreFeature, WildCardFeature});
  CHECK(level.World().isDisallowPlayerStepByLogic());
  level.Tick();
  CHECK(&level.Tray() == &level.BoardCard(0));
  level.Tick();
  CHECK(&level.Tray() == &level.BoardCard(0));
  CHECK(level.BoardCard(1).isHiddenCard());
  CHECK(!level.World().isDisallowPlayerStepByLogic());
}
