/*
 * Loads the JSON of one map from the installed content and flattens its crops into a single list
 * of levels. The nested types mirror the JSON, from mapLevelData through CropFields to Levels, and
 * their Describe functions tie those names to the members. ReadConfig blocks until the
 * asynchronous load is done.
 */
#pragma once
#include "base/RunToEnd.h"
#include "engine/content/AssetData.h"
#include "engine/content/Catalogue.h"
#include "playfield/data/LevelProperty.h"

/// The levels of a map, out of the built content.
struct MapLevels {
  struct Crop {
    std::vector<Features::Playfield::Data::LevelProperty> Levels;
    static void Describe(Fields<Crop>& f) { f("Levels", &Crop::Levels); }
  };
  struct Config {
    std::vector<Crop> Crops;
    static void Describe(Fields<Config>& f) { f("CropFields", &Config::Crops); }
  };
  Config Levels;
  static void Describe(Fields<MapLevels>& f) { f("mapLevelData", &MapLevels::Levels); }

  template <class T>
  static T ReadConfig(std::string key) {
    // The key is a parameter and not a capture, because a coroutine keeps copies of its parameters
    // in its frame, but not the captures of its lambda.
    return RunToEnd([](std::string key) -> Task<T> {
      auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
      co_await content->Initialize();
      auto load = content->Load<Engine::FileData>(key);
      auto file = co_await load;
      co_return ParseJson<T>(file->Text);
    }(std::move(key)));
  }
  static std::vector<Features::Playfield::Data::LevelProperty> ReadAsset(std::string key) {
    std::vector<Features::Playfield::Data::LevelProperty> levels;
    // The loop keeps the whole temporary config alive while it runs, so the levels can be moved
    // out of it.
    for (auto& crop : ReadConfig<MapLevels>(std::move(key)).Levels.Crops)
      std::ranges::move(crop.Levels, std::back_inserter(levels));
    return levels;
  }
  static auto ReadWithAlternatives(int map) { return ReadAsset("MapConfig_" + std::to_string(map)); }
  static std::vector<Features::Playfield::Data::LevelPropertyBase> Read(int map) {
    std::vector<Features::Playfield::Data::LevelPropertyBase> deals;
    // Only the original of each level is kept; its alternatives are dropped.
    for (auto& level : ReadWithAlternatives(map)) deals.push_back(std::move(level.Original));
    return deals;
  }
};
