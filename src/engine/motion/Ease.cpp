/*
 * Turns a share of time into a share of change. Evaluate answers the plain cases and the flashes
 * itself; for the rest it picks a beginning curve from kShapes and mirrors it for the other forms.
 * The order of kShapes must therefore match that of the enum, three values to a shape.
 */
#include "engine/motion/Ease.h"

#include <numbers>

namespace Engine {
namespace {
constexpr float kPi = std::numbers::pi_v<float>;

// Each curve is written once, as it begins; the forms that end with it or do both are made of that.
using Shape = float (*)(float time, float overshoot, float period);

float Power(float t, int exponent) {
  float result = t;
  while (--exponent) result *= t;
  return result;
}

float Bounce(float t, float, float) {
  struct Fall {
    float End, Middle, Height;
  };
  constexpr Fall kFalls[] = {
      {4 / 11.f, 0, 0}, {8 / 11.f, 6 / 11.f, 0.75f}, {10 / 11.f, 9 / 11.f, 0.9375f}, {2, 10.5f / 11, 0.984375f}};
  // Runs backwards from the end. The last End is 2 so that a fall is found at time 0 too, where t
  // is 1.
  t = 1 - t;
  auto& fall = *std::ranges::find_if(kFalls, [&](auto& each) { return t < each.End; });
  return 1 - fall.Height - 7.5625f * (t - fall.Middle) * (t - fall.Middle);
}

float Elastic(float t, float height, float period) {
  if (t <= 0 || t >= 1) return t;
  if (period == 0) period = 0.3f;
  float lag = period / 4;
  if (height < 1) {
    height = 1;
  } else {
    // This lag makes the swing arrive at 1, where height * sin(asin(1 / height)) is 1. asin needs
    // a height of at least 1.
    lag = period / (2 * kPi) * std::asin(1 / height);
  }
  return -height * std::exp2(10 * (t - 1)) * std::sin((t - 1 - lag) * 2 * kPi / period);
}

float Blink(float t, float times) {
  int legs = std::max(1, int(std::lround(times)));
  float at = t * float(legs);
  // At t = 1 the index would be one too high. With 3 legs, t = 0.5 gives at = 1.5: leg 1, on its
  // way back, at 0.5.
  int leg = std::min(int(at), legs - 1);
  return leg % 2 ? 1 - (at - float(leg)) : at - float(leg);
}

constexpr Shape kShapes[] = {
    [](float t, float, float) { return 1 - std::cos(t * kPi / 2); },
    [](float t, float, float) { return t * t; },
    [](float t, float, float) { return Power(t, 3); },
    [](float t, float, float) { return Power(t, 4); },
    [](float t, float, float) { return Power(t, 5); },
    [](float t, float, float) { return t <= 0   ? 0
                                       : t >= 1 ? 1
                                                : std::exp2(10 * (t - 1)); },
    [](float t, float, float) { return 1 - std::sqrt(std::max(0.f, 1 - t * t)); },
    Elastic,
    [](float t, float overshoot, float) { return t * t * ((overshoot + 1) * t - overshoot); },
    Bounce,
};
}  // namespace

float Evaluate(Ease ease, float time, float overshoot, float period) {
  if (ease == Ease::Unset || ease == Ease::OutQuad) return time * (2 - time);
  if (ease == Ease::Linear) return time;
  if (ease >= Ease::Flash) {
    float blink = Blink(time, overshoot);
    if (ease == Ease::InFlash) return blink * time;
    if (ease == Ease::OutFlash) return blink * (1 - time);
    return ease == Ease::Flash ? blink : blink * (1 - std::abs(2 * time - 1));
  }
  // OutCubic is 7 after InSine: 7 / 3 picks the third shape and 7 % 3 = 1 its mirrored form, so
  // time 0.5 gives 1 - 0.125 = 0.875.
  int kind = int(ease) - int(Ease::InSine);
  auto begins = kShapes[kind / 3];
  if (kind % 3 == 0) return begins(time, overshoot, period);
  if (kind % 3 == 1) return 1 - begins(1 - time, overshoot, period);
  // Both halves in half the time; what swings or goes beyond does so half as strongly.
  if (ease == Ease::InOutBack) overshoot *= 1.525f;
  // Must come before the call, where Elastic would turn 0 into 0.3.
  if (ease == Ease::InOutElastic && period == 0) period = 0.45f;
  return time < 0.5f ? begins(2 * time, overshoot, period) / 2 : 1 - begins(2 - 2 * time, overshoot, period) / 2;
}

}  // namespace Engine
