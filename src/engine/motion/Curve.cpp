/*
 * Evaluates a cubic Hermite curve through keys that each have a value and two slopes.
 */
#include "engine/motion/Curve.h"

namespace Engine {

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  // In sorted keys this is the first one later than time, so a.Time <= time < b.Time and length is
  // above 0.
  auto after = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
  if (after == Keys.begin()) return Keys.front().Value;
  if (after == Keys.end()) return Keys.back().Value;
  auto& a = after[-1];
  auto& b = *after;
  // Halfway from 0 to 1 with flat slopes, 0.25 * 2 * 1 gives 0.5.
  float length = b.Time - a.Time, t = (time - a.Time) / length, rest = 1 - t;
  return rest * rest * (1 + 2 * t) * a.Value + t * t * (1 + 2 * rest) * b.Value +
         length * t * rest * (rest * a.Out - t * b.In);
}

void Curve::Key::Describe(Fields<Key>& f) {
  f("time", &Key::Time);
  f("value", &Key::Value);
  f("in", &Key::In, Write::NotZero);
  f("out", &Key::Out, Write::NotZero);
}

void Curve::Describe(Fields<Curve>& f) { f("keys", &Curve::Keys); }

}  // namespace Engine
