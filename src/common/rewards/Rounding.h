#pragma once
#include <cstdint>

namespace Common {

/// How reckoned amounts are made round: up to the next multiple of a step, another one above a threshold.
struct RoundingDescription {
  std::int32_t Threshold = 0;  ///< below 1: none
  std::int32_t RoundByUnder = 500;
  std::int32_t RoundByOver = 500;
  static constexpr RoundingDescription Custom(std::int32_t step) { return {0, step, step}; }
  bool operator==(const RoundingDescription&) const = default;
};

/// The threshold itself stays as it is. Fails with OverflowError when the result has no 32 bits.
std::int32_t GetRoundingValue(std::int32_t value, const RoundingDescription& rounding);

/// Rounds halves to the even number. Fails with OverflowError beyond 32 bits.
std::int32_t RoundToInt32(double value);
/// Amounts that don't fit become the largest that does.
std::int32_t Saturate(std::int64_t amount);

}  // namespace Common
