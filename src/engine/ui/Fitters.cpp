/*
 * Sizes a node by what its layout parts want, one axis at a time, or by a fixed ratio of width to
 * height. The first kind marks the layout as changed and waits for Fit; the second applies itself
 * at once from its setters and from the events of its node.
 */
#include "engine/ui/Fitters.h"

namespace Engine {

void ContentSizeFitter::SetMode(Axis axis, Mode mode) {
  (axis == Axis::Horizontal ? _horizontal : _vertical) = mode;
  Owner().Touch(Change::Layout);
}

void ContentSizeFitter::Fit(Axis axis) {
  auto mode = axis == Axis::Horizontal ? _horizontal : _vertical;
  if (mode == Mode::Unconstrained) return;
  auto wanted = Engine::WantedSize(Owner(), axis);
  // Starting from the present size leaves the other axis as it is.
  auto size = Owner().Size();
  size[int(axis)] = mode == Mode::MinSize ? wanted.Min : wanted.Preferred;
  Owner().SetSize(size);
}

void ContentSizeFitter::Describe(Fields<ContentSizeFitter>& f) {
  f("horizontal", &ContentSizeFitter::_horizontal);
  f("vertical", &ContentSizeFitter::_vertical);
}

void AspectRatioFitter::SetAspectMode(Mode mode) {
  _mode = mode;
  Apply();
}

void AspectRatioFitter::SetAspectRatio(float ratio) {
  _ratio = ratio;
  Apply();
}

// Setting a size leads back here; the second time it is right already.
void AspectRatioFitter::Apply() {
  if (!IsActiveAndEnabled() || _ratio <= 0) return;
  auto& node = Owner();
  vec2 size = node.Size();
  switch (_mode) {
    case Mode::None: return;
    case Mode::WidthControlsHeight: return node.SetSize({size.x, size.x / _ratio});
    case Mode::HeightControlsWidth: return node.SetSize({size.y * _ratio, size.y});
    case Mode::FitInParent:
    case Mode::EnvelopeParent: break;
  }
  if (!node.Parent()) return;
  node.SetAnchors({0, 0}, {1, 1});  // so that it hears when the parent's size changes
  node.SetAnchoredPosition({0, 0});
  vec2 room = node.Parent()->Size();
  // In a room of 200 by 100 with ratio 1, fitting goes by height and gives 100 by 100, enveloping
  // goes by width and gives 200 by 200.
  bool byWidth = (room.x < room.y * _ratio) == (_mode == Mode::FitInParent);
  node.SetSize(byWidth ? vec2(room.x, room.x / _ratio) : vec2(room.y * _ratio, room.y));
}

void AspectRatioFitter::Describe(Fields<AspectRatioFitter>& f) {
  f("mode", &AspectRatioFitter::_mode);
  f("ratio", &AspectRatioFitter::_ratio);
}

}  // namespace Engine
