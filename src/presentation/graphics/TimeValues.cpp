/*
 * Samples a colour gradient by blending linearly between the keys on either side of a time, and
 * lists the fields of the gradient and curve types under names.
 */
#include "presentation/graphics/TimeValues.h"

#include <glm/common.hpp>

namespace Common {

void Gradient::Key::Describe(Fields<Key>& f) {
  f("time", &Key::Time);
  f("color", &Key::Color);
}
void Gradient::Describe(Fields<Gradient>& f) { f("keys", &Gradient::Keys); }

glm::vec4 Gradient::At(float time) const {
  if (Keys.empty()) return glm::vec4(1);
  // With the keys in order this finds the first one later than time, so among equal times the last
  // wins and the divisor below stays above zero.
  auto next = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
  if (next == Keys.begin()) return next->Color;
  if (next == Keys.end()) return Keys.back().Color;
  auto& last = next[-1];
  return glm::mix(last.Color, next->Color, (time - last.Time) / (next->Time - last.Time));
}

void ColorGradient::Describe(Fields<ColorGradient>& f) {
  f("_gradient", &ColorGradient::_gradient);
  f("_color", &ColorGradient::_color);
  f("_mode", &ColorGradient::_mode);
}

void ValueCurve::Describe(Fields<ValueCurve>& f) {
  f("_mode", &ValueCurve::_mode);
  f("_value", &ValueCurve::_value);
  f("_curve", &ValueCurve::_curve);
}

}  // namespace Common
