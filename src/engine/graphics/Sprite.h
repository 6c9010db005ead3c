#pragma once
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "engine/content/ImageData.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/scene/Node.h"

namespace Engine {
struct SpriteData;

/// A picture of an atlas, or none. Cheap to copy; keeps its atlas in memory.
class Sprite {
 public:
  Sprite() = default;
  Sprite(Ref<ImageData> image, const SpriteInfo* info) : _image(std::move(image)), _info(info) {}
  explicit Sprite(const SpriteData& data);
  /// The whole texture; its size in scene units.
  static Sprite Of(Ref<Texture> texture, vec2 size);

  explicit operator bool() const { return _info; }
  bool operator==(const Sprite& other) const { return _info == other._info; }
  const std::string& Name() const { return _info->Name; }
  const SpriteInfo& Info() const { return *_info; }
  const Ref<ImageData>& Image() const { return _image; }

  vec2 Size() const;          ///< in scene units, with the see-through edges that were cut off
  vec2 Pivot() const;         ///< share of Size
  vec4 Border() const;        ///< left, bottom, right, top, in scene units
  Rect Drawn() const;         ///< what is left after cutting, in scene units from the lower left corner
  Rect Uv() const;            ///< of Drawn
  Ref<Texture> Page() const;  ///< none without a window

 private:
  Ref<ImageData> _image;
  const SpriteInfo* _info = nullptr;
};

/// Sprites by the key "Atlas[sprite]", as templates name them.
namespace Sprites {
/// Makes an atlas known. It is held weakly: it stays as long as somebody uses it.
void Add(std::string key, const Ref<ImageData>& atlas);
/// None when its atlas isn't there.
Sprite Find(std::string_view key);
std::string KeyOf(const Sprite& sprite);
/// None when it isn't there.
Ref<ImageData> Atlas(std::string_view key);
}  // namespace Sprites

// ---- shapes, placed in `place` with the size the sprite was drawn in
void AddSprite(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color);
/// The corners keep their size, edges and middle are stretched. Where the place is too small the border shrinks.
enum class Middle : std::uint8_t { Filled, Empty };
void AddSliced(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color, float borderScale = 1,
               Middle middle = Middle::Filled);
/// Edges and middle are repeated. Where there is a border they are stretched a little, so that whole ones fit.
void AddTiled(MeshBuilder& mesh, const Sprite& sprite, const Rect& place, PackedColor color, float tileScale = 1,
              Middle middle = Middle::Filled);

}  // namespace Engine

template <>
struct TypeOf<Engine::Sprite> {
  static const TypeInfo& Info();
};
