#pragma once
#include <cmath>

/// The curves of cards, crops and rewards, for Tween::By. They go on beyond 0 and 1.
namespace Common::DravEase {

inline float SmootherstepInOut(float x) { return x * x * x * (x * (6 * x - 15) + 10); }
/// Draws back below 0 before it goes.
inline float EaseBackIn(float x) { return x * x * x - std::sin(3.1415927f * x) * x; }

inline float INTERPOLATION_SMOOTHERSTEP_OUT(float x) { return 2 * SmootherstepInOut((x + 1) * 0.5f) - 1; }
inline float INTERPOLATION_SMOOTHERSTEP_IN(float x) { return 2 * SmootherstepInOut(x * 0.5f); }
inline float INTERPOLATION_SMOOTHERSTEP_IN_OUT(float x) { return SmootherstepInOut(x); }
inline float INTERPOLATION_SMOOTHERSTEP_OUT_IN(float x) {
  return x < 0.5f ? SmootherstepInOut(x + 0.5f) - 0.5f : SmootherstepInOut(x - 0.5f) + 0.5f;
}
inline float INTERPOLATION_EASE_BACK_IN(float x) { return EaseBackIn(x); }
/// Goes past 1 and comes back.
inline float INTERPOLATION_EASE_BACK_OUT(float x) {
  float left = 1 - x;
  return left * std::sin(3.1415927f * left) - left * left * left + 1;
}

}  // namespace Common::DravEase
