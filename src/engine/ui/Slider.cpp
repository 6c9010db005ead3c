/*
 * Holds a value between two ends and shows it by setting node anchors. A press or drag goes
 * through MoveTo, which turns the screen point into a value for SetValue; this limits it, redraws,
 * and raises Changed if the stored value differs. Values applied from fields take the silent way,
 * so they raise no event.
 */
#include "engine/ui/Slider.h"

#include "engine/input/Touch.h"
#include "engine/scene/LinkFields.h"

namespace Engine {

// The ends may stand in either order, as std::clamp gets the lower one first. Under the default
// rounding mode halves go to the even number: 2.5 becomes 2.
float Slider::Limit(float value) const {
  value = std::clamp(value, std::min(_min, _max), std::max(_min, _max));
  return _whole ? std::nearbyint(value) : value;
}

void Slider::SetValueSilently(float value) {
  _value = Limit(value);
  Show();
}

void Slider::SetValue(float value) {
  float before = _value;
  SetValueSilently(value);
  // Compares what was stored, not what was asked for, so dragging on past an end stays quiet.
  if (_value != before) Changed(_value);
}

void Slider::SetRange(float min, float max) {
  _min = min;
  _max = max;
  // Fits the old value to the new ends: 8 in a range of 0 to 5 becomes 5 and is told. An unchanged
  // value is still redrawn, because its share may differ.
  SetValue(_value);
}

void Slider::SetDirection(Direction direction) {
  _direction = direction;
  Show();
}

void Slider::SetWholeNumbers(bool whole) {
  _whole = whole;
  SetValue(_value);
}

static int AxisOf(Slider::Direction direction) { return direction >= Slider::Direction::BottomToTop; }
static bool IsReversed(Slider::Direction direction) {
  return direction == Slider::Direction::RightToLeft || direction == Slider::Direction::TopToBottom;
}

void Slider::Show() {
  int axis = AxisOf(_direction);
  float share = IsReversed(_direction) ? 1 - Share() : Share();
  if (_fill) {
    vec2 min = _fill->AnchorMin(), max = _fill->AnchorMax();
    // A reversed fill grows from the far end: at a share of 0.3 it spans 0.7 to 1.
    min[axis] = IsReversed(_direction) ? share : 0;
    max[axis] = IsReversed(_direction) ? 1 : share;
    _fill->SetAnchors(min, max);
  }
  if (_handle) {
    vec2 min = _handle->AnchorMin(), max = _handle->AnchorMax();
    min[axis] = max[axis] = share;
    _handle->SetAnchors(min, max);
  }
}

void Slider::MoveTo(const PointerEvent& event) {
  auto* shown = _handle ? _handle.Get() : _fill.Get();
  const auto& track = shown && shown->Parent() ? *shown->Parent() : Owner();
  auto local = ScreenToLocal(track, event.Position);
  auto bounds = track.Bounds();
  int axis = AxisOf(_direction);
  // A track without any length would mean a division by zero below.
  if (!local || bounds.Size()[axis] <= 0) return;
  float share = std::clamp(((*local)[axis] - bounds.Min[axis]) / bounds.Size()[axis], 0.f, 1.f);
  SetValue(std::lerp(_min, _max, IsReversed(_direction) ? 1 - share : share));
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (CanBeUsed()) MoveTo(event);
}

void Slider::OnDrag(PointerEvent& event) {
  if (CanBeUsed()) MoveTo(event);
}

void Slider::OnEnabled() {
  Selectable::OnEnabled();
  Show();
}

void Slider::OnFieldsApplied() {
  Selectable::OnFieldsApplied();
  SetValueSilently(_value);
}

void Slider::Describe(Fields<Slider>& f) {
  f.Base<Selectable>();
  f("min", &Slider::_min);
  f("max", &Slider::_max);
  f("value", &Slider::_value);
  f("whole", &Slider::_whole);
  f("direction", &Slider::_direction);
  f("fill", &Slider::_fill);
  f("handle", &Slider::_handle);
}

}  // namespace Engine
