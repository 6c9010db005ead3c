#include "MapFiles.h"

#include <cmath>
#include <sstream>

#include "Files.h"
#include "Levels.h"

namespace {
using Gaps = std::initializer_list<std::pair<const char*, std::string>>;

// A screen of the game is 1152 units of the world high. Scaled by this, it shows what the drawings call a screen.
constexpr double kScale = 0.75, kBackgroundWidth = 2048;
constexpr std::array kLayerNames{"Sky", "Clouds", "Hills", "Far", "Ground", "Standing", "Front"};

std::string Number(double value, double steps = 10) {
  std::ostringstream text;
  text.precision(8);
  text << std::round(value * steps) / steps + 0.;
  return text.str();
}
std::string Fine(double value) { return Number(value, 1000); }
std::string WorldX(double x) { return Number(x * kScale - kBackgroundWidth / 2); }
std::string WorldY(double y) { return Number((768 - y) * kScale); }
std::string Place(Point at) { return WorldX(at.X) + "," + WorldY(at.Y); }
std::string Quoted(const std::string& text) { return '"' + text + '"'; }
std::string Color(Hue hue) {
  return "[" + Fine(hue.R) + "," + Fine(hue.G) + "," + Fine(hue.B) + "," + Fine(hue.A) + "]";
}

/// The texts of a list's elements, with commas between them.
struct List {
  std::string Text;
  void Add(const std::string& element) { Text += (Text.empty() ? "" : ",") + element; }
};
template <class Range, class F>
std::string Each(const Range& all, F text) {
  List list;
  for (auto&& one : all) list.Add(text(one));
  return list.Text;
}

std::string Filled(const MapPlan& plan, const char* piece, Gaps gaps) {
  std::string text = plan.Book.Pieces.at(piece);
  for (auto& [gap, filling] : gaps) text = Replaced(std::move(text), "{" + std::string(gap) + "}", filling);
  return text;
}

std::string LandKey(int map, const char* layer) { return "MapLand_" + std::to_string(map + 1) + "_" + layer; }

std::vector<std::string> SpritesOf(const Layer& layer) {
  std::vector<std::string> sprites;
  for (auto& thing : layer.Things) {
    if (!std::ranges::count(sprites, thing.Sprite)) sprites.push_back(thing.Sprite);
  }
  return sprites;
}

std::string WriteDrawing(const MapPlan& plan, const Layer& layer) {
  auto shapes = Each(layer.Shapes, [](const Layer::Shape& shape) {
    auto widths = Each(shape.Widths, [](double width) { return Number(width * kScale); });
    return R"({"kind":)" + Quoted(shape.Kind) + R"(,"color":)" + Color(shape.Color) + R"(,"points":[)" +
           Each(shape.Outline, Place) +
           (widths.empty() ? R"(],"cloth":)" + Quoted(shape.Cloth) : R"(],"widths":[)" + widths + "]") + "}";
  });
  auto sprites = SpritesOf(layer);
  auto things = Each(layer.Things, [&](const Layer::Thing& thing) {
    auto motion = plan.Book.Motions.find(thing.Sprite);
    return R"({"sprite":)" + std::to_string(std::ranges::find(sprites, thing.Sprite) - sprites.begin()) + R"(,"x":)" +
           WorldX(thing.At.X) + R"(,"y":)" + WorldY(thing.At.Y) + R"(,"scale":)" + Fine(thing.Scale * kScale) +
           (motion == plan.Book.Motions.end() ? "" : R"(,"moves":)" + Quoted(motion->second)) + "}";
  });
  return R"({"shapes":[)" + shapes + R"(],"things":[)" + things + "]}";
}

std::string WriteLayerNode(const MapPlan& plan, const Layer& layer, int order) {
  std::string atlas = "MapLand_" + plan.Row.Hour;
  return Filled(plan, "layer",
                {{"name", layer.Name},
                 {"drawing", LandKey(plan.Index, layer.Name)},
                 {"atlas", atlas},
                 {"sprites", Each(SpritesOf(layer), [&](auto& name) { return Quoted(atlas + "[" + name + "]"); })},
                 {"light", Color(layer.IsLit ? plan.HueOf("light") : Hue())},
                 {"distance", Fine(layer.Distance)},
                 {"order", std::to_string(order)}});
}

std::string WriteCrop(const MapPlan& plan, int crop) {
  int lastStage = int(plan.Stones[std::size_t(crop)].size()) - 2;
  List plants, sprouts, signs, bursts, moving, badges, sparkles;
  Box covers{INFINITY, INFINITY, -INFINITY, -INFINITY};
  for (int number = 0; auto& bed : plan.Beds) {
    if (bed.Crop != crop) continue;
    covers = {std::min(covers.Left, bed.Covers.Left), std::min(covers.Top, bed.Covers.Top),
              std::max(covers.Right, bed.Covers.Right), std::max(covers.Bottom, bed.Covers.Bottom)};
    for (auto& plant : bed.Plants) {
      auto place = R"({"at":[)" + Place(plant.At) + R"(],"scale":)" + Fine(plant.Scale * kScale) + R"(,"turn":)" +
                   Number(plant.Turn);
      // It sprouts while the player is far, and is grown when the player has passed it.
      auto stage = [&](int ahead) { return std::to_string(std::clamp(plant.Level - ahead, 0, lastStage)); };
      plants.Add(place + "}");
      sprouts.Add(place + R"(,"stages":[)" + Each(std::array{9, 3, 1}, stage) + "]}");
    }
    Gaps gaps{{"at", Place(bed.At)},
              {"bed", std::to_string(number++)},
              {"corner", Place({bed.Covers.Right - 70, bed.At.Y + 70})}};
    signs.Add(Filled(plan, "sign", gaps));
    bursts.Add(Filled(plan, "burst", gaps));
    moving.Add(Filled(plan, "moving", gaps));
    badges.Add(Filled(plan, "glade_badge", gaps));
    sparkles.Add(Filled(plan, "glade_sparkle", gaps));
  }
  covers = covers.Grown(160);
  return Filled(
      plan, "crop",
      {{"plants", plants.Text},
       {"sprouts", sprouts.Text},
       {"signs", signs.Text},
       {"bursts", bursts.Text},
       {"moving", moving.Text},
       {"badges", badges.Text},
       {"sparkles", sparkles.Text},
       {"middle", Place({(covers.Left + covers.Right) / 2, (covers.Top + covers.Bottom) / 2})},
       {"size", Number((covers.Right - covers.Left) * kScale) + "," + Number((covers.Bottom - covers.Top) * kScale)},
       {"atlas", CropAtlasOf(plan.Index)},
       {"index", std::to_string(crop + 1)}});
}

int CropsOf(const MapPlan& plan) { return FirstCrop(plan.Index + 1) - FirstCrop(plan.Index); }

std::string WriteObject(const MapPlan& plan, const std::vector<const Layer*>& layers) {
  List land, crops, holders;
  // The plants stand between the last two layers, the stones above all.
  for (int order = -100; auto* layer : layers)
    land.Add(WriteLayerNode(plan, *layer, layer == &plan.Front ? -10 : order++));
  for (int crop = 0; crop < CropsOf(plan); ++crop) crops.Add(WriteCrop(plan, crop));
  auto hold = [&](const char* kind, int index, Point at) {
    holders.Add(Filled(plan, "holder", {{"kind", kind}, {"index", std::to_string(index)}, {"at", Place(at)}}));
  };
  for (int crop = 0, level = 0; auto& stones : plan.Stones) {
    bool isComingSoon = crop++ == CropsOf(plan);
    for (auto stone : stones) hold("LevelStone", isComingSoon ? 0 : ++level, stone);
  }
  if (plan.Goal) hold("LevelStone", 0, *plan.Goal);
  for (auto [kind, places] :
       {std::pair("LuckyWheel", &plan.Wheels), {"Zav", &plan.DogSpots}, {"Piggy", &plan.PiggySpots}}) {
    for (int index = 0; auto place : *places) hold(kind, ++index, place);
  }
  return Filled(plan, "map",
                {{"number", std::to_string(plan.Index + 1)},
                 {"backgrounds", Fine(plan.Length * kScale / kBackgroundWidth)},
                 {"land", land.Text},
                 {"crops", crops.Text},
                 {"holders", holders.Text}});
}

/// The first map counts its levels from 1; later ones from 0, beside the number of their first. The goal counts as one
/// more level of the last crop; the game takes its number away.
std::string WriteView(const MapPlan& plan) {
  int number = plan.Index ? 0 : 1, base = plan.Index ? FirstLevel(plan.Index) : 0, crop = 0;
  auto crops = Each(plan.Stones, [&](const Points& stones) {
    bool isComingSoon = crop == CropsOf(plan);
    auto all = stones;
    if (plan.Goal && crop + 1 == CropsOf(plan)) all.push_back(*plan.Goal);
    auto levels = Each(all, [&](Point) {
      return R"({"LevelNumber":)" + std::to_string(number++) + R"(,"LevelNumberBase":)" + std::to_string(base) +
             (isComingSoon ? R"(,"IsComingSoon":true})" : "}");
    });
    return R"({"Id":)" + Quoted(std::to_string(FirstCrop(plan.Index) + crop++)) + R"(,"Levels":[)" + levels + "]}";
  });
  return R"({"MapViewData":{"Crops":[)" + crops + "]}}";
}

/// The view leans a little towards where the road runs.
std::string WriteScrollSpline(const MapPlan& plan) {
  constexpr double kKeysApart = 2000, kUsualRoad = 1015, kScreen = 2730;
  List keys;
  for (double x = 0; x < plan.Length; x += kKeysApart) {
    auto [highest, lowest] = plan.Road.Range(x + kScreen * 0.25, x + kScreen * 0.75);
    double lift = std::clamp((kUsualRoad - (highest + lowest) / 2) * 0.4, -24., 24.);
    keys.Add(R"({"Time":)" + Number(x * kScale) + R"(,"Value":)" + Number(lift) + "}");
  }
  return R"({"MapScrollSplineData":{"Keys":[)" + keys.Text + "]}}";
}

std::string WriteFruit(const MapPlan& plan) {
  auto crops = Each(std::views::iota(1, CropsOf(plan) + 1), [&](int crop) {
    return R"({"_fruitSprites":[)" + Quoted(CropAtlasOf(plan.Index) + "[crop" + std::to_string(crop) + "]") + "]}";
  });
  return R"({"CropParticlesSprites":[)" + crops + "]}";
}
}  // namespace

std::vector<std::string> KeysOfMapFiles(int map) {
  std::string number = std::to_string(map + 1);
  std::vector keys{"MapPrefab_" + number, "MapView_" + number, "MapScrollSpline_" + number,
                   "CropsMap" + number + "ParticlesSprites"};
  for (auto* layer : kLayerNames) keys.push_back(LandKey(map, layer));
  return keys;
}

std::vector<std::string> WriteMapFiles(const MapPlan& plan) {
  std::vector layers{&plan.Sky, &plan.Clouds, &plan.Hills, &plan.Far, &plan.Ground, &plan.Standing, &plan.Front};
  std::vector files{WriteObject(plan, layers), WriteView(plan), WriteScrollSpline(plan), WriteFruit(plan)};
  for (auto* layer : layers) files.push_back(WriteDrawing(plan, *layer));
  return files;
}
