/*
 * Passes a group's alpha on to whatever is drawn below its node, and tells listeners when a sprite
 * renderer changes. Setters return early on equal values, so neither a redraw nor an event follows
 * from setting the same again.
 */
#include "presentation/graphics/SpriteGroup.h"

namespace Common {

void SpriteGroup::Describe(Fields<SpriteGroup>& f) {
  f("_alpha", &SpriteGroup::_alpha);
  f("_ignoreParentGroups", &SpriteGroup::_ignoreParentGroups);
}

void SpriteGroup::SetAlpha(float alpha) {
  if (alpha == _alpha) return;
  _alpha = alpha;
  OnFieldsApplied();
}

void SpriteGroup::SetIgnoreParentGroups(bool ignores) {
  if (ignores == _ignoreParentGroups) return;
  _ignoreParentGroups = ignores;
  OnFieldsApplied();
}

void SpriteGroup::OnFieldsApplied() {
  if (OwnerLink()) Owner().Touch(Engine::Change::Look);
}

void SpriteGroup::OnScope(Engine::DrawScope& scope) const {
  constexpr float kUnseen = 1 / 255.f;  // what isn't seen isn't drawn at all
  // Values close to the ends snap to them: 0.003 becomes 0, 0.997 becomes 1, and 0.5 stays.
  scope.Alpha = _alpha < kUnseen ? 0 : _alpha > 1 - kUnseen ? 1 : _alpha;
  scope.IgnoresAlphaAbove = _ignoreParentGroups;
}

void SpriteRendererAdapter::SetPicture(Engine::Sprite sprite) {
  if (sprite == Picture()) return;
  SpriteRenderer::SetPicture(std::move(sprite));
  // Raised after the base has the new sprite, so listeners can already read it.
  SpriteWasChanged();
}

void SpriteRendererAdapter::SetColor(Engine::vec4 color) {
  if (color == Color()) return;
  SpriteRenderer::SetColor(color);
  ColorWasChanged();
}

}  // namespace Common
