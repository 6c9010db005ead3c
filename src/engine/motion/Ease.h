#pragma once
#include <cstdint>

namespace Engine {

/// How a change runs from its start to its end. Unset is what everything uses that names no ease: OutQuad.
enum class Ease : std::uint8_t {
  Unset,
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InElastic,
  OutElastic,
  InOutElastic,
  InBack,
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InOutBounce,
  Flash,
  InFlash,
  OutFlash,
  InOutFlash,  ///< there and back several times
};

/// The share of the change that is done when this share of the time has passed. Back goes beyond the end by overshoot;
/// flash comes and goes as often; for elastic it is the height of the swing, and period the length of one.
float Evaluate(Ease ease, float time, float overshoot = 1.70158f, float period = 0);

}  // namespace Engine
