/*
 * Writes into the DrawScope what bounds the drawing below a node: its rectangle with a padding, or
 * the graphic beside the mask.
 */
#include "engine/ui/Mask.h"

#include "engine/graphics/Graphic.h"
#include "engine/scene/VectorFields.h"

namespace Engine {

void RectMask::SetPadding(vec4 padding) {
  _padding = padding;
  Owner().Touch(Change::Look);
}

void RectMask::OnScope(DrawScope& scope) const {
  scope.Clip = &Owner();
  scope.ClipPadding = _padding;
}

void RectMask::Describe(Fields<RectMask>& f) { f("padding", &RectMask::_padding); }

void Mask::SetShowsGraphic(bool shows) {
  _showsGraphic = shows;
  Owner().Touch(Change::Look);
}

void Mask::OnScope(DrawScope& scope) const {
  // Looked up at each call, so a graphic that is exchanged later counts too.
  scope.Mask = Owner().Get<Graphic>();
  scope.ShowsMask = _showsGraphic;
}

void Mask::Describe(Fields<Mask>& f) { f("showsGraphic", &Mask::_showsGraphic); }

}  // namespace Engine
