#pragma once
#include <glm/mat4x4.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace Engine {
using glm::mat4;
using glm::vec4;
class Texture;

/// The number that stands for the name of a value in shaders.
class PropertyId {
 public:
  explicit PropertyId(std::string_view name);
  const std::string& Name() const;
  bool operator==(const PropertyId&) const = default;

 private:
  int _number;
};

/// Named values for shaders.
class PropertyBlock {
 public:
  void Set(PropertyId id, float value) { Set(id, vec4(value)); }
  void Set(PropertyId id, vec4 value) { Assign(_vectors, id, value); }
  void Set(PropertyId id, const mat4& value) { Assign(_matrices, id, value); }
  void Set(PropertyId id, Ref<Texture> value) { Assign(_textures, id, value); }
  const vec4* FindVector(PropertyId id) const { return Find(_vectors, id); }  ///< a number stands in all four places
  const mat4* FindMatrix(PropertyId id) const { return Find(_matrices, id); }
  const Ref<Texture>* FindTexture(PropertyId id) const { return Find(_textures, id); }
  void Clear();
  bool IsEmpty() const { return _vectors.empty() && _matrices.empty() && _textures.empty(); }
  bool operator==(const PropertyBlock&) const = default;

 private:
  template <class T>
  using Values = std::vector<std::pair<PropertyId, T>>;  // a handful: looking through them is quickest
  template <class T>
  static const T* Find(const Values<T>& values, PropertyId id) {
    for (auto& [key, value] : values) {
      if (key == id) return &value;
    }
    return nullptr;
  }
  template <class T>
  static void Assign(Values<T>& values, PropertyId id, const T& value) {
    if (auto* found = const_cast<T*>(Find(values, id))) {
      *found = value;
    } else {
      values.emplace_back(id, value);
    }
  }

  Values<vec4> _vectors;
  Values<mat4> _matrices;
  Values<Ref<Texture>> _textures;
};

enum class Blend : std::uint8_t { Cover, Add, Multiply, Replace };

/// How a graphic is painted: a shader, its switches and its values. Copies are materials of their own.
///
/// With the common shader "_Color" and "_MainTex" reach the picture without ending the draw call.
class Material : public Object {
 public:
  explicit Material(std::string shader = "", Blend mode = Blend::Cover) : Mode(mode), _shader(std::move(shader)) {}
  const std::string& ShaderName() const { return _shader; }
  const std::set<std::string>& Keywords() const { return _keywords; }
  void SetKeyword(const std::string& keyword, bool on);
  /// Drawn together with what has no material.
  bool IsCommon() const { return _shader.empty() && (Mode == Blend::Cover || Mode == Blend::Add) && !HasDepth; }

  /// Its shader puts vertices where it likes: the mesh doesn't tell whether it is in view.
  bool PlacesVertices() const;

  PropertyBlock Values;
  Blend Mode;
  bool Moves = false;     ///< its shader reads _Time, in seconds: every frame that shows it is drawn
  bool HasDepth = false;  ///< solid bodies: hides what of its own lies behind it

  /// The values that all shaders share unless a material or a graphic has its own.
  static PropertyBlock& Globals();

 private:
  std::string _shader;
  std::set<std::string> _keywords;
};

namespace Shaders {
/// A shader of its own. The fragment part is GLSL ES 3.00 with a main() that sets `result`, colour multiplied by alpha.
/// It finds uv, uv1, uv2, uv3, color (multiplied by alpha), _MainTex and Common(), what the common shader would paint.
/// The vertex part may be empty; else it has `vec4 Place(vec3 world)`, which finds _ViewProjection. Keywords that are
/// on are defined. Every uniform is a named value; for sprites see SetPicture. StockShaders are always there.
void Add(std::string name, std::string fragment, std::string vertex = "");
struct Source {
  std::string Fragment, Vertex;
};
const Source* Find(std::string_view name);
}  // namespace Shaders

}  // namespace Engine

/// Materials stand in texts as the keys of their files: see ReadMaterial.
template <>
struct TypeOf<Ref<Engine::Material>> {
  static const TypeInfo& Info();
};
