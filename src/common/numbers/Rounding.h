#pragma once
#include <cstdint>

namespace Common {

/// The smallest multiple of the step that is not below the value. Reckons in single precision: exact up to 16777216.
std::int64_t RoundTo(std::int64_t value, std::int64_t roundTo);

std::int32_t RoundToIntAwayFromZero(float value);
/// Rounds to tens above the target, and to units up to it.
std::int32_t RoundOffTheLastTenAfter(float value, float target = 0);

}  // namespace Common
