/*
 * Keeps two tables for the whole program, the names of shader values and the sources of shaders.
 * Both are made on first use, so static objects of other files can rely on them while they are set
 * up themselves.
 */
#include "engine/graphics/Material.h"

#include "engine/graphics/StockShaders.h"

namespace Engine {

static std::vector<std::string>& PropertyNames() {
  static std::vector<std::string> names;
  return names;
}

PropertyId::PropertyId(std::string_view name) {
  auto& names = PropertyNames();
  // A name's place in the table is its number: with two names known, a third gets 2. Names are
  // never removed, so numbers stay good.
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

bool Material::PlacesVertices() const {
  auto* source = Shaders::Find(_shader);
  return source && !source->Vertex.empty();
}

static auto& ShaderSources() {
  static auto sources = StockShaders();
  return sources;
}

void Shaders::Add(std::string name, std::string fragment, std::string vertex) {
  ShaderSources()[std::move(name)] = {std::move(fragment), std::move(vertex)};
}
const Shaders::Source* Shaders::Find(std::string_view name) {
  auto found = ShaderSources().find(name);
  return found == ShaderSources().end() ? nullptr : &found->second;
}

}  // namespace Engine
