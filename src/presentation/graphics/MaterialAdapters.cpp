/*
 * Changes how a single graphic looks by setting values in its own properties rather than in the
 * material, then marks the look of its node as touched.
 */
#include "presentation/graphics/MaterialAdapters.h"

#include "engine/graphics/Material.h"
#include "engine/scene/VectorFields.h"

namespace Common {
using Engine::vec3;
using Engine::vec4;

void TextureSTAnimationAdapter::Describe(Fields<TextureSTAnimationAdapter>& f) {
  f("_textureId", &TextureSTAnimationAdapter::_textureId);
  f("_tiling", &TextureSTAnimationAdapter::_tiling);
  f("_offset", &TextureSTAnimationAdapter::_offset);
}

void TextureSTAnimationAdapter::UpdateMaterial() {
  auto* graphic = OwnerLink() ? Owner().Get<Engine::Graphic>() : nullptr;
  if (!graphic) return;
  // With the default id this sets _MaskTex_ST, with the tiling in x and y and the offset in z and
  // w.
  graphic->Properties().Set(Engine::PropertyId(_textureId + "_ST"), vec4(_tiling, _offset));
  Owner().Touch(Engine::Change::Look);
}

void MeshAlphaAdapter::SetAlpha(float alpha) {
  auto* graphic = Owner().Get<Engine::Graphic>();
  if (!graphic) return;
  static const Engine::PropertyId kColor("_Color");
  auto& material = graphic->CurrentMaterial();
  auto* color = material ? material->Values.FindVector(kColor) : nullptr;
  // The alpha replaces that of the material: colour (1, 0.5, 0, 0.8) with alpha 0.3 gives (1, 0.5,
  // 0, 0.3). Without a material colour the result is white.
  graphic->Properties().Set(kColor, vec4(color ? vec3(*color) : vec3(1), alpha));
  Owner().Touch(Engine::Change::Look);
}

}  // namespace Common
