#include "MapJobs.h"

#include "ArtJobs.h"
#include "Levels.h"
#include "MapFiles.h"

namespace {
/// "" is the picked fruit, "_2" the young plant and "_3" the ripe one.
SpriteRow CropSprite(std::string name, const MapBook::Crop& crop, const std::string& stage) {
  std::string drawing = stage == "_2" ? crop.Young : crop.Shape + stage;
  SpriteRow row{std::move(name), "fields#" + drawing, -100, -180, 200, 220, crop.Color};
  if (stage.empty()) {
    row.Left = row.Top = -70;
    row.Width = row.Height = 140;
  }
  return row;
}

void AddCropPictures(Builder& builder, const MapBook& book, int map, const std::shared_ptr<Drawings>& drawings) {
  AtlasRow plants{CropAtlasOf(map), "map"};
  plants.Sprites = {{"sprout", "fields#sprout", -48, -56, 96, 68}, {"sign", "fields#seed_sign", -64, -174, 128, 186}};
  for (int crop = FirstCrop(map); crop < FirstCrop(map + 1); ++crop) {
    auto& look = book.Crops[std::size_t(crop)];
    std::string name = "crop" + std::to_string(crop - FirstCrop(map) + 1);
    for (auto* stage : {"", "_2", "_3"}) plants.Sprites.push_back(CropSprite(name + stage, look, stage));

    AtlasRow large{"map" + std::to_string(map + 1) + "_" + name + "_cropunlock", "map"};
    large.Scale = 3.6;
    large.Sprites = {CropSprite(large.Name, look, "")};
    AddAtlas(builder, large, drawings);
  }
  AddAtlas(builder, plants, drawings);
}
}  // namespace

void AddMaps(Builder& builder, const std::filesystem::path& content) {
  auto book = std::make_shared<const MapBook>(content);
  auto drawings = std::make_shared<Drawings>(content / "art");
  for (int map = 0; map < kMaps; ++map) {
    auto layOut = [book, map] {
      std::vector<Job::Blocks> files;
      for (auto& text : WriteMapFiles(MapPlan(*book, map))) files.push_back({Pack(text, Engine::Packing::Fast)});
      return files;
    };
    builder.Add({KeysOfMapFiles(map), Engine::AssetKind::File, Hash(book->Text), layOut, "map"});
    AddCropPictures(builder, *book, map, drawings);
  }
}
