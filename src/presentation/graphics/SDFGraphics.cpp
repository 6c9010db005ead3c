/*
 * Draws an item's picture together with a distance field that decides its edges. SDFPair holds
 * both sprites, and the graphics that use it go through the same order: Set notes a change, Apply
 * hands over material and field, and the next fill adds the item's quad first and the field's
 * coordinates after it. Without a field the item is drawn with the material it already has.
 */
#include "presentation/graphics/SDFGraphics.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"

namespace Common {
using Engine::Rect;
using Engine::Sprite;
using Engine::vec2;
using Engine::vec4;

// Near the edge the field decides what is covered, elsewhere the picture stays as it is.
static const char* const kShader = R"(
uniform sampler2D _AlphaTex;
void main() {
  vec4 item = texture(_MainTex, uv);
  float field = texture(_AlphaTex, uv1.xy).r;
  float cover = clamp((field - 0.5) / max(1.4 * fwidth(field), 0.0001) + 0.5, 0.0, 1.0);
  vec4 sharp = vec4(item.rgb / max(item.a, 0.15), 1.0) * cover;
  float inside = smoothstep(0.54, 0.6, field);
  result = mix(sharp, item, inside) * color;
})";

// A new item without a field counts as a change, but goes on with the old field.
bool SDFPair::Set(const Sprite& item, const Sprite& field) {
  if (item == _item && (!field || field == _field)) return false;
  _item = item;
  if (field) _field = field;
  return true;
}

void SDFPair::Apply(Engine::Graphic& graphic) const {
  // One material serves all graphics, so the field's page goes into the properties of each graphic
  // and not into the material.
  static const Ref<Engine::Material> material = [] {
    Engine::Shaders::Add("Sprites/SDF", kShader);
    return std::make_shared<Engine::Material>("Sprites/SDF");
  }();
  static const Engine::PropertyId kAlphaTex("_AlphaTex");
  if (!_field) return;
  graphic.Properties().Set(kAlphaTex, _field.Page());
  graphic.SetMaterial(material);
}

void SDFPair::AddField(Engine::MeshBuilder& mesh) const {
  if (!_field || mesh.Vertices.size() != 4) return;
  // Both were drawn in the same box, but their see-through edges are cut off elsewhere.
  vec2 size = _item.Size(), fieldSize = _field.Size();
  Rect drawn = _item.Drawn(), fieldDrawn = _field.Drawn(), uv = _field.Uv();
  auto at = [&](vec2 point) {
    // Goes from the item's box through the field's box to its drawn part. With an item 100 wide
    // and an untrimmed field 50 wide, x = 10 becomes 5 and a share of 0.1.
    vec2 share = (point / size * fieldSize - fieldDrawn.Min) / fieldDrawn.Size();
    return vec4(uv.Min + share * uv.Size(), uv.Size());
  };
  mesh.Uv1 = {at(drawn.Min), at({drawn.Max.x, drawn.Min.y}), at(drawn.Max), at({drawn.Min.x, drawn.Max.y})};
}

void SDFGraphic::SetItemSprite(const Sprite& itemSprite, const Sprite& sdfSprite) {
  if (!_pair.Set(itemSprite, sdfSprite)) return;
  _pair.Apply(*this);
  MarkStale();
}

void SDFGraphic::SetNativeSize() {
  if (!_pair.Item()) return;
  Owner().SetAnchors(Owner().AnchorMin(), Owner().AnchorMin());
  Owner().SetSizeDelta(_pair.Item().Size());
}

void SDFGraphic::OnFill(Engine::MeshBuilder& mesh) {
  auto& item = _pair.Item();
  if (!item) return;
  Rect room = Owner().Bounds();
  vec2 size = item.Size() * std::min(room.Size().x / item.Size().x, room.Size().y / item.Size().y);
  // An item of 50 by 50 in a room of 200 by 100 is drawn at 100 by 100; a pivot of 0.5 puts half
  // of the spare 100 on its left.
  vec2 from = room.Min + (room.Size() - size) * Owner().Pivot();
  AddSprite(mesh, item, {from, from + size}, Engine::Pack(Color()));
  _pair.AddField(mesh);
}

}  // namespace Common
