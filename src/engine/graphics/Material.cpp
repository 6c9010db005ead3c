#include "engine/graphics/Material.h"

namespace Engine {

static std::vector<std::string>& PropertyNames() {
  static std::vector<std::string> names;
  return names;
}

PropertyId::PropertyId(std::string_view name) {
  auto& names = PropertyNames();
  _number = int(std::ranges::find(names, name) - names.begin());
  if (_number == int(names.size())) names.emplace_back(name);
}
const std::string& PropertyId::Name() const { return PropertyNames()[size_t(_number)]; }

void PropertyBlock::Clear() {
  _vectors.clear();
  _matrices.clear();
  _textures.clear();
}

void Material::SetKeyword(const std::string& keyword, bool on) {
  if (on) {
    _keywords.insert(keyword);
  } else {
    _keywords.erase(keyword);
  }
}

PropertyBlock& Material::Globals() {
  static PropertyBlock values;
  return values;
}

template <class T>
static std::map<std::string, T, std::less<>>& Named() {
  static std::map<std::string, T, std::less<>> all;
  return all;
}

void Materials::Add(std::string name, Ref<Material> material) {
  Named<Ref<Material>>()[std::move(name)] = std::move(material);
}
Ref<Material> Materials::Find(std::string_view name) {
  auto found = Named<Ref<Material>>().find(name);
  return found == Named<Ref<Material>>().end() ? nullptr : found->second;
}

void Shaders::Add(std::string name, std::string fragment, std::string vertex) {
  Named<Source>()[std::move(name)] = {std::move(fragment), std::move(vertex)};
}
const Shaders::Source* Shaders::Find(std::string_view name) {
  auto found = Named<Source>().find(name);
  return found == Named<Source>().end() ? nullptr : &found->second;
}

}  // namespace Engine

const TypeInfo& TypeOf<Ref<Engine::Material>>::Info() {
  using Engine::Material;
  static const TypeInfo info = [] {
    TypeInfo made;
    made.Read = [](const TypeInfo&, JsonReader& reader, void* value) {
      *static_cast<Ref<Material>*>(value) = reader.IsNull() ? nullptr : Engine::Materials::Find(reader.Text());
    };
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      auto& material = *static_cast<const Ref<Material>*>(value);
      for (auto& [name, known] : Engine::Named<Ref<Material>>()) {
        if (material && known == material) return writer.Text(name);
      }
      writer.Null();
    };
    made.Copy = [](const TypeInfo&, Copier&, void* to, const void* from) {
      *static_cast<Ref<Material>*>(to) = *static_cast<const Ref<Material>*>(from);
    };
    made.IsZero = [](const TypeInfo&, const void* value) { return !*static_cast<const Ref<Material>*>(value); };
    made.CanBeNull = true;
    return made;
  }();
  return info;
}
