#include "playfield/flow/UserPlayfieldSystems.h"

#include <doctest/doctest.h>

#include "playfield/data/LevelProperty.h"
#include "playfield/requests/LevelParts.h"

using namespace Features::Playfield;
using enum EcsFeatures::PlayfieldFeature;

TEST_CASE("a level runs without the systems of absent features, and of power-ups that find nothing to do") {
  struct Row {
    bool WildDrop, RemoveCodeBreaker, HasCodeBreaker;
    bool HasWildCards, HasWildDrop, RemovesCodeBreakers;
  };
  for (auto& row : {Row{false, false, true, false, false, false}, Row{true, false, false, true, true, false},
                    Row{false, true, false, false, false, false}, Row{false, true, true, false, false, true}}) {
    Data::StartLevelConfig start;
    start.PowerUpWildDrop = row.WildDrop;
    start.PowerUpRemoveCodeBreaker = row.RemoveCodeBreaker;
    Data::LevelPropertyBase deal;
    deal.Playfield.emplace_back();
    if (row.HasCodeBreaker) deal.CodeBreakers.emplace_back();
    Data::AdditionalLevelFeatures features(start);
    features.HasPiggy = true;
    auto unused = UserPlayfieldSystems::GetAdditionalUnusedFeatures(features, deal);
    auto isUsed = [&](auto feature) { return !std::ranges::count(unused, &EcsFeatures::GetFeature(feature)); };
    CHECK(isUsed(WildCardFeature) == row.HasWildCards);
    CHECK(isUsed(WildDropFeature) == row.HasWildDrop);
    CHECK(isUsed(RemoveCodeBreakersFeature) == row.RemovesCodeBreakers);
    CHECK(isUsed(PiggyFeature));
    CHECK(!isUsed(MissionsFeature));
  }
  for (auto& row : LevelMetaFeatures::Rows) CHECK_MESSAGE(row.Flag, row.Name);
}
