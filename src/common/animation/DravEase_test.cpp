/*
 * Compares the curves at single points with fixed values, through a table of function pointers.
 */
#include "common/animation/DravEase.h"

#include <doctest/doctest.h>

using namespace Common;

TEST_CASE("eases run as they always did") {
  struct Row {
    float (*Ease)(float);
    float At, Value;
  };
  using namespace DravEase;
  // For example, EASE_BACK_IN at 0.5 gives 0.125 - 1 * 0.5 = -0.375.
  for (auto [ease, at, value] : std::initializer_list<Row>{
           {INTERPOLATION_SMOOTHERSTEP_OUT, 0.5f, 0.792969f},
           {INTERPOLATION_SMOOTHERSTEP_IN, 0.5f, 0.207031f},
           {INTERPOLATION_SMOOTHERSTEP_IN_OUT, 0.5f, 0.5f},
           {INTERPOLATION_SMOOTHERSTEP_OUT_IN, 0.25f, 0.396484f},
           {INTERPOLATION_SMOOTHERSTEP_OUT_IN, 0.75f, 0.603516f},
           {INTERPOLATION_EASE_BACK_IN, 0.5f, -0.375f},
           {INTERPOLATION_EASE_BACK_OUT, 0.5f, 1.375f},
           {INTERPOLATION_EASE_BACK_OUT, 1, 1},
       }) {
    // Shows the point in a failure, as the rows share one check.
    CAPTURE(at);
    CHECK(ease(at) == doctest::Approx(value).epsilon(1e-5));
  }
}
