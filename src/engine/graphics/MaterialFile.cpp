/*
 * Turns JSON into materials and lets fields refer to them by key. LoadMaterial passes a file's
 * text to ReadMaterial and enters the result in a table of weak links; fields look their keys up
 * there when they are read, and are written by searching it for their material. A field whose
 * material isn't loaded asks for it through the FieldContext.
 */
#include "engine/graphics/MaterialFile.h"

#include "engine/graphics/Texture.h"
#include "engine/scene/LinkFields.h"

namespace Engine {

namespace {

struct MaterialFile {
  std::string Shader;
  Blend Mode = Blend::Cover;
  bool Moves = false;
  std::vector<std::string> Keywords;
  std::map<std::string, std::vector<float>> Values;
  std::map<std::string, std::string> Pictures;

  static void Describe(Fields<MaterialFile>& f) {
    f("shader", &MaterialFile::Shader);
    f("blend", &MaterialFile::Mode);
    f("moves", &MaterialFile::Moves);
    f("keywords", &MaterialFile::Keywords);
    f("values", &MaterialFile::Values);
    f("pictures", &MaterialFile::Pictures);
  }
};

/// The materials of files, for as long as a template or a graphic holds them.
std::map<std::string, Weak<Material>>& LoadedMaterials() {
  static std::map<std::string, Weak<Material>> loaded;
  return loaded;
}

Ref<const void> LoadMaterial(const std::string& key, std::string_view json) try {
  auto material = LoadedMaterials()[key].lock();
  // The table holds weak links, so the caller must keep what it is given or the material is gone
  // again.
  if (!material) LoadedMaterials()[key] = material = ReadMaterial(json);
  return material;
} catch (const JsonError& error) {
  throw JsonError("Material \"" + key + "\": " + error.what());
}

void ReadMaterialField(const TypeInfo&, JsonReader& reader, void* value) {
  auto& material = *static_cast<Ref<Material>*>(value);
  material = nullptr;
  if (reader.IsNull()) return;
  auto key = reader.Text();
  material = LoadedMaterials()[key].lock();
  if (material) return;
  auto* context = static_cast<FieldContext*>(reader.Context);
  // The field stays null, and key and loader are noted if the context collects what is wanted;
  // else a missing material is an error.
  if (!context || !context->Wanted) throw JsonError("the material \"" + key + "\" is not loaded");
  context->Wanted->push_back({key, LoadMaterial});
}

void WriteMaterialField(const TypeInfo&, JsonWriter& writer, const void* value) {
  auto& material = *static_cast<const Ref<Material>*>(value);
  for (auto& [key, known] : LoadedMaterials()) {
    // Without the first test an empty field would equal an entry whose material is gone and be
    // written under its key.
    if (material && known.lock() == material) return writer.Text(key);
  }
  writer.Null();
}

}  // namespace

Ref<Material> ReadMaterial(std::string_view json) {
  auto file = ParseJson<MaterialFile>(json);
  if (!file.Shader.empty() && !Shaders::Find(file.Shader)) throw JsonError("there is no shader " + file.Shader);
  auto material = std::make_shared<Material>(file.Shader, file.Mode);
  material->Moves = file.Moves;
  for (auto& keyword : file.Keywords) material->SetKeyword(keyword, true);
  for (auto& [name, numbers] : file.Values) {
    // Fills up with zeros or cuts off: [0, 1] becomes (0, 1, 0, 0). A single number isn't spread
    // over all four places, as Set does with a float.
    numbers.resize(4);
    material->Values.Set(PropertyId(name), vec4(numbers[0], numbers[1], numbers[2], numbers[3]));
  }
  for (auto& [name, key] : file.Pictures) {
    auto sprite = Sprites::Find(key);
    if (!sprite) throw JsonError("there is no picture " + key);
    SetPicture(material->Values, name, sprite);
  }
  return material;
}

void SetPicture(PropertyBlock& values, const std::string& name, const Sprite& sprite) {
  Rect uv = sprite.Uv(), drawn = sprite.Drawn();
  values.Set(PropertyId(name), sprite.Page());
  values.Set(PropertyId(name + "Uv"), vec4(uv.Min, uv.Max));
  // Shares of the whole sprite: one of 100 by 50, drawn from (10, 5) to (90, 45), gives (0.1, 0.1,
  // 0.9, 0.9).
  values.Set(PropertyId(name + "Drawn"), vec4(drawn.Min / sprite.Size(), drawn.Max / sprite.Size()));
}

}  // namespace Engine

const TypeInfo& TypeOf<Ref<Engine::Material>>::Info() {
  using Engine::Material;
  static const TypeInfo info = [] {
    TypeInfo made;
    made.Read = Engine::ReadMaterialField;
    made.Write = Engine::WriteMaterialField;
    // A copied field shares the material.
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<Ref<Material>*>(to) = *static_cast<const Ref<Material>*>(from);
    };
    made.IsZero = [](const TypeInfo&, const void* value) { return !*static_cast<const Ref<Material>*>(value); };
    made.CanBeNull = true;
    return made;
  }();
  return info;
}
