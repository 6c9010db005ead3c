/*
 * Rounds up to a step with ceil, and to the nearest unit or ten with std::round, which takes
 * halves away from zero.
 */
#include "common/numbers/Rounding.h"

#include "base/Errors.h"

namespace Common {

std::int64_t RoundTo(std::int64_t value, std::int64_t roundTo) {
  // Checked first, because a float division by zero would not throw.
  if (roundTo == 0) throw OverflowError();
  return std::llround(std::ceil(float(value) / float(roundTo)) * float(roundTo));
}

std::int32_t RoundToIntAwayFromZero(float value) { return std::int32_t(std::round(double(value))); }

std::int32_t RoundOffTheLastTenAfter(float value, float target) {
  return target < value ? 10 * RoundToIntAwayFromZero(value / 10) : RoundToIntAwayFromZero(value);
}

}  // namespace Common
