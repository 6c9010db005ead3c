#pragma once
#include "engine/ui/Button.h"

namespace Engine {

/// A value between two ends, shown by the size of one node and the place of another. The player may drag it.
class Slider : public Selectable, public IDrag {
 public:
  enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
  Event<float> Changed;

  /// What grows with the value and what moves with it; either may be missing. Both are placed in their parents.
  void SetParts(Link<Node> fill, Link<Node> handle) { _fill = fill, _handle = handle, Show(); }

  float Value() const { return _value; }
  void SetValue(float value);          ///< kept between the ends
  void SetValueSilently(float value);  ///< without the event
  float Min() const { return _min; }
  float Max() const { return _max; }
  void SetRange(float min, float max);
  /// The value as a share of the way from min to max.
  float Share() const { return _max == _min ? 0 : (_value - _min) / (_max - _min); }
  Direction Way() const { return _direction; }
  void SetDirection(Direction direction);
  void SetWholeNumbers(bool whole);

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  static void Describe(Fields<Slider>& f);

 protected:
  void OnEnabled() override;
  void OnFieldsApplied() override;

 private:
  float Limit(float value) const;
  void Show();
  void MoveTo(const PointerEvent& event);

  float _min = 0, _max = 1, _value = 0;
  bool _whole = false;
  Direction _direction = Direction::LeftToRight;
  Link<Node> _fill, _handle;
};

}  // namespace Engine
