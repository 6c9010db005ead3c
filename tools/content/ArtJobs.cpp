#include "ArtJobs.h"

#include <sstream>

#include "Atlas.h"
#include "Scenery.h"

namespace fs = std::filesystem;
using Engine::AssetKind;
using Engine::Pack;
using Engine::Packing;

static Job::Blocks ImageBlocks(const Engine::ImageData& image, const std::vector<Picture>& pages) {
  Job::Blocks blocks{Pack(WriteImageHead(image), Packing::None)};
  for (auto& page : pages) {
    blocks.push_back(Pack({reinterpret_cast<const char*>(page.Pixels.data()), page.Pixels.size()}, Packing::Fast));
  }
  return blocks;
}

static std::uint64_t InputsOf(const AtlasRow& atlas, const Drawings& drawings) {
  std::ostringstream out;
  out << atlas.Scale << ' ' << atlas.Height << ' ' << atlas.IsField << ' ' << atlas.Style << '\n';
  for (auto& sprite : atlas.Sprites) {
    out << sprite.Name << ' ' << sprite.Scale;
    for (double number : sprite.Slices) out << " s" << number;
    for (double number : sprite.Pivot) out << " p" << number;
    out << ' ' << Hash(DocumentOf(sprite, drawings)) << '\n';
  }
  return Hash(out.str());
}

static Job::Blocks PictureBlocks(const Picture& picture, const std::string& sprite) {
  Engine::ImageData image;
  image.Pages.push_back({picture.Width, picture.Height, {}, {}, {}});
  Engine::SpriteInfo& info = image.Sprites.emplace_back();
  info.Name = sprite;
  info.Rect = {0, 0, picture.Width, picture.Height};
  info.Width = picture.Width;
  info.Height = picture.Height;
  return ImageBlocks(image, {picture});
}

static std::vector<Job::Blocks> SceneBlocks(const Picture& land, const std::vector<std::string>& sprites) {
  std::vector<Job::Blocks> made;
  for (auto& sprite : sprites) made.push_back(PictureBlocks(land, sprite));
  return made;
}

void AddPicture(Builder& builder, const std::string& key, const std::string& feature, const std::string& svg,
                const std::string& style, int width, int height) {
  auto inputs = Hash(svg + style + std::to_string(width) + "x" + std::to_string(height));
  builder.Add(MakeJob(key, AssetKind::Image, feature, inputs,
                      [=] { return PictureBlocks(Draw(svg, {}, width, height, style), key); }));
}

void AddAtlas(Builder& builder, const AtlasRow& atlas, const std::shared_ptr<Drawings>& drawings) {
  builder.Add(MakeJob(atlas.Name, AssetKind::Image, atlas.Feature, InputsOf(atlas, *drawings), [atlas, drawings] {
    Atlas made = MakeAtlas(atlas, *drawings);
    return ImageBlocks(made.Image, made.Pages);
  }));
}

void AddArt(Builder& builder, const fs::path& art) {
  auto drawings = std::make_shared<Drawings>(art);
  for (auto& atlas : ReadSpriteTables(art)) AddAtlas(builder, atlas, drawings);
  for (auto& scene : ReadSceneTable(art / "maps.txt")) {
    std::string svg = ComposeScene(scene, *drawings), style = StyleOfHour(art, scene.Hour);
    std::vector<std::string> keys{scene.Key}, sprites{scene.Sprite};
    if (scene.Key.starts_with("PlayfieldMap") && scene.Key.ends_with("_1")) {  // levels that climb show the same land
      keys.push_back(scene.Key.substr(0, scene.Key.size() - 1) + "ladder1");
      sprites.push_back(scene.Sprite.substr(0, scene.Sprite.size() - 1) + "ladder1");
    }
    auto draw = [=] { return SceneBlocks(Draw(svg, {}, kSceneWidth, kSceneHeight, style), sprites); };
    builder.Add({keys, AssetKind::Image, Hash(scene.Sprite + svg + style), draw, "backgrounds"});
  }
}
