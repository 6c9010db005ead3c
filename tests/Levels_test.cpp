#include <doctest/doctest.h>

#include "ecs/components/Finish.h"
#include "engine/content/AssetData.h"
#include "engine/content/Catalogue.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/Stars.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/finish/LevelEnd.h"
#include "playfield/finish/LevelEndSystems.h"

using namespace Features::Playfield;
using Data::LevelProperty;
using Data::LevelPropertyBase;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
struct Crop {
  std::vector<LevelProperty> Levels;
  static void Describe(Fields<Crop>& f) { f("Levels", &Crop::Levels); }
};
struct MapLevels {
  std::vector<Crop> Crops;
  static void Describe(Fields<MapLevels>& f) { f("CropFields", &MapLevels::Crops); }
};
struct MapConfig {
  MapLevels Levels;
  static void Describe(Fields<MapConfig>& f) { f("mapLevelData", &MapConfig::Levels); }
};

MapConfig ReadMap(const std::string& key) {
  return RunToEnd([](std::string key) -> Task<MapConfig> {
    auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
    co_await content->Initialize();
    auto load = content->Load<Engine::FileData>(key);
    auto file = co_await load;
    co_return ParseJson<MapConfig>(file->Text);
  }(key));
}

/// Takes the first card that fits, else draws.
struct SimplePlayer {
  explicit SimplePlayer(const LevelPropertyBase& level, int seed) : Level(level) {
    auto generator = std::make_shared<CardGenerator::PlayfieldCardGenerator>(std::make_shared<Random>(seed));
    generator->GenerateCards(*Level.Deal);
    Data::Extensions::PrepareLevel(*Level.Deal);
    Level.Services->Bind(generator).As<CardGenerator::ICardGenerator>();
    Installers::InstallBoosterSystems(*Level.Services);
    Installers::InstallLevelEndSystems(*Level.Services);
    Level.Start({CoreFeature, StreakFeature, WildCardFeature, StarsFeature, RewardFeature, FinishFeature,
                 ProposeFinishLevelFeature});
  }
  void PlayToTheEnd() {
    auto& world = Level.World();
    auto available = world.GetGroup(M::AvailableToPlay);
    while (!world.isRequestFinish() && (!world.isProposeLoose() || !available.IsEmpty())) {
      available.IsEmpty() ? Level.Draw() : Level.Tap(*available.First());
      REQUIRE(++Moves < 200);
    }
  }
  LevelFixture Level;
  int Moves = 0;
};
}  // namespace

TEST_CASE("the plain levels of the first map are played to their end and scored") {
  auto map = ReadMap("MapConfig_1");
  int levels = 0, won = 0;
  for (auto& crop : map.Levels.Crops) {
    for (auto& level : crop.Levels) {
      if (Data::Extensions::GetLevelFeatures(level.Original).HasAnyFeature()) continue;
      CAPTURE(level.Original.Name);
      SimplePlayer player(level.Original, ++levels);
      player.PlayToTheEnd();
      auto& world = player.Level.World();
      int left = world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard)).Count();
      CHECK((left == 0) == Extensions::IsWon(world));
      CHECK(world.starPoints().Value > 0);
      CHECK(player.Level.Purse->Granted[Common::RewardSkuId::Credits] > 0);
      if (!Extensions::IsWon(world)) continue;
      ++won;
      CHECK(world.starsGained().Value >= 1);
      CHECK(world.starPoints().Value >= Extensions::GetPointsForStar(world, world.starsGained().Value));
    }
  }
  MESSAGE(won, " of ", levels, " levels won");
  CHECK(levels > 50);
  CHECK(won > levels / 4);
  CHECK(won < levels);
}
