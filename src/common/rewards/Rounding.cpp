/*
 * Rounds reward amounts and narrows them to 32 bits, with two functions that throw OverflowError
 * and one that clamps.
 */
#include "common/rewards/Rounding.h"

#include "base/Errors.h"
#include "common/numbers/Rounding.h"

namespace Common {

std::int32_t GetRoundingValue(std::int32_t value, const RoundingDescription& rounding) {
  bool hasThreshold = rounding.Threshold >= 1;
  // The threshold needn't be a multiple of RoundByUnder: 250 with a step of 100 would otherwise
  // become 300.
  if (hasThreshold && value == rounding.Threshold) return value;
  auto step = hasThreshold && value > rounding.Threshold ? rounding.RoundByOver : rounding.RoundByUnder;
  if (step == 0) throw OverflowError();
  auto rounded = RoundTo(value, step);
  if (rounded != std::int32_t(rounded)) throw OverflowError();
  return std::int32_t(rounded);
}

std::int32_t RoundToInt32(double value) {
  double rounded = std::nearbyint(value);
  // Written as a negation so that NaN, for which the comparison is false, fails as well.
  if (!(std::abs(rounded) <= INT32_MAX)) throw OverflowError();
  return std::int32_t(rounded);
}

std::int32_t Saturate(std::int64_t amount) {
  return std::int32_t(std::clamp<std::int64_t>(amount, INT32_MIN, INT32_MAX));
}

}  // namespace Common
