/*
 * Gathers the holders below a map's object when it is created and later turns their places into
 * map data. The lists keep the order in which the tree gives the nodes, and are filled only once,
 * so holders added later are not in them. Level data comes from the loaded asset, while positions
 * come from the nodes.
 */
#include "map/scene/field/MapViewHolder.h"

#include "base/Errors.h"
#include "map/scene/crops/CropsView.h"
#include "map/scene/land/LandLayerView.h"

namespace Features::Map::Views {

template <class T, class Held>
static void CollectBelow(const Engine::Node& top, std::vector<Engine::Link<Held>>& links) {
  for (auto* found : top.AllBelow<T>()) links.emplace_back(found);
}

void BackgroundOnTheMapHolder::Describe(Fields<BackgroundOnTheMapHolder>& f) {
  f("_numberOfBackgrounds", &BackgroundOnTheMapHolder::_numberOfBackgrounds);
}

void BackgroundOnTheMapHolder::OnCreated() { CollectBelow<LandLayerView>(Owner(), _layers); }

// Reaches the layers found at creation; before that the list is empty and nothing happens.
void BackgroundOnTheMapHolder::SetSight(const Engine::Rect& sight) {
  for (auto& layer : _layers) layer->SetSight(sight);
}

void MapViewHolder::OnCreated() {
  CollectBelow<LuckyWheelOnTheMapHolder>(Owner(), _wheelsHolder);
  CollectBelow<ZavOnTheMapHolder>(Owner(), ZavOnTheMapHolders);
  CollectBelow<PiggyOnTheMapHolder>(Owner(), PiggyOnTheMapHolders);
  CollectBelow<LevelStoneOnTheMapHolder>(Owner(), LevelStoneOnTheMapHolders);
  CollectBelow<Crops::CropsView>(Owner(), CropsViews);
  BackgroundHolder = Owner().GetBelow<BackgroundOnTheMapHolder>();
}

void MapViewHolder::SetParticleTarget(Engine::Link<Engine::Node> target) {
  for (auto& crop : CropsViews) crop->SetParticleTarget(target);
}

/// The crop's place on the map and the level's in the crop.
static std::pair<std::size_t, std::size_t> GetLevelIndexes(const std::vector<Data::CropViewData>& crops, int number) {
  // Searches crop by crop and takes the first level with this number.
  for (std::size_t crop = 0; crop < crops.size(); ++crop) {
    auto& levels = crops[crop].Levels;
    auto found = std::ranges::find(levels, number, &Data::LevelViewData::Number);
    if (found != levels.end()) return {crop, std::size_t(found - levels.begin())};
  }
  throw ArgumentOutOfRange("levelNumber", "There is no level in loaded crops with number $" + std::to_string(number));
}

static std::vector<Data::ViewScaleTransform> SpotsOf(const std::vector<Engine::Link<BaseOnTheMapHolder>>& holders) {
  std::vector<Data::ViewScaleTransform> spots;
  for (auto& holder : holders) {
    auto& node = holder->Owner();
    spots.push_back({node.Position().x, node.Position().y, node.Scale().x});
  }
  return spots;
}

Data::MapViewData MapViewHolder::GetMapDataFromPrefab(const Data::MapViewData& loadedData) const {
  auto& loaded = loadedData.Crops;
  Data::MapViewData data{.Zav = SpotsOf(ZavOnTheMapHolders), .Piggy = SpotsOf(PiggyOnTheMapHolders)};
  // Gives the result the same crops and level counts as the asset, so one pair of indexes fits
  // both. A level without a stone keeps its default values.
  for (auto& crop : loaded) data.Crops.emplace_back().Levels.resize(crop.Levels.size());

  // Turns a stone's index on this map into a level number: if the first level's base is 51, this
  // is 50 and stone 3 stands for level 53. Throws when the first crop is missing or has no levels.
  int beforeFirst = std::max(loaded.at(0).Levels.at(0).LevelNumberBase - 1, 0);
  for (auto& stone : LevelStoneOnTheMapHolders) {
    // A stone with index 0 is not looked up: it takes the last level slot of the last crop.
    auto [crop, index] = stone->Index ? GetLevelIndexes(loaded, beforeFirst + stone->Index)
                                      : std::pair(loaded.size() - 1, loaded.back().Levels.size() - 1);
    // Copies the asset's level into the result and keeps a reference to the copy, so the changes
    // below leave the loaded data as it was.
    auto& level = data.Crops[crop].Levels.at(index) = loaded[crop].Levels.at(index);
    // Zero numbers mark the slot as no playable level, though its other values come from the
    // asset.
    if (!stone->Index) level.LevelNumber = level.LevelNumberBase = 0;
    level.PosX = stone->Owner().WorldPosition().x;
    level.PosY = stone->Owner().WorldPosition().y;
  }
  for (auto& wheel : _wheelsHolder) {
    auto& node = wheel->Owner();
    data.Wheels.push_back({node.Position().x, node.Position().y, wheel->Index, node.Scale().x});
  }
  return data;
}

}  // namespace Features::Map::Views
