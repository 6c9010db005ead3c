/*
 * Draws numbers from a table in slots 1 to 55, which the seed fills and mixes. Each draw subtracts
 * the values at two indices that walk the table in step and stores the result back, so it shapes
 * later draws. Doubles and ranges use up these draws too, so the order of calls is part of the
 * result.
 */
#include "base/Random.h"

#include <limits>

#include "base/Errors.h"

static constexpr std::int32_t kModulus = std::numeric_limits<std::int32_t>::max();

/// The difference of two table values, brought back into the table's range. Large seeds make it wrap around.
static std::int32_t Subtract(std::int32_t a, std::int32_t b) {
  // Unsigned subtraction wraps around where signed overflow would be undefined.
  auto difference = static_cast<std::int32_t>(std::uint32_t(a) - std::uint32_t(b));
  return difference < 0 ? difference + kModulus : difference;
}

Random::Random()
    : Random(static_cast<std::int32_t>(std::chrono::steady_clock::now().time_since_epoch() /
                                       std::chrono::milliseconds(1))) {}

Random::Random(std::int32_t seed) {
  // The least int32 has no positive counterpart, so it counts as 2147483647.
  std::int32_t size = seed == std::numeric_limits<std::int32_t>::min() ? kModulus : std::abs(seed);
  std::int32_t value = 161803398 - size;
  std::int32_t next = 1;
  _table[55] = value;
  for (int i = 1; i < 55; ++i) {
    // 21 and 55 share no factor, so the slots 21, 42, 8 and so on cover 1 to 54 once each.
    auto& slot = _table[21 * i % 55];
    slot = next;
    next = Subtract(value, next);
    value = slot;
  }
  for (int round = 0; round < 4; ++round) {
    for (int i = 1; i < 56; ++i) _table[i] = Subtract(_table[i], _table[1 + (i + 30) % 55]);
  }
}

std::int32_t Random::Next() {
  if (++_first == 56) _first = 1;
  if (++_second == 56) _second = 1;
  std::int32_t value = Subtract(_table[_first], _table[_second]);
  // With kModulus itself NextDouble would reach 1.
  if (value == kModulus) --value;
  return _table[_first] = value;
}

double Random::NextDouble() { return Next() * (1.0 / kModulus); }

std::int32_t Random::Next(std::int32_t minimum, std::int32_t maximum) {
  if (minimum > maximum)
    throw ArgumentOutOfRange("minValue", std::to_string(minimum), "'minValue' cannot be greater than maxValue.");
  std::int64_t range = std::int64_t(maximum) - minimum;
  if (range <= kModulus) return static_cast<std::int32_t>(NextDouble() * double(range)) + minimum;
  // Too wide for one draw: a second one gives the sign.
  double sample = Next();
  if (Next() % 2 == 0) sample = -sample;
  // Maps -2147483646..2147483646 to 0..4294967292, then divides by 4294967293 to stay below 1.
  sample = (sample + (kModulus - 1)) / (2.0 * kModulus - 1);
  return static_cast<std::int32_t>(static_cast<std::int64_t>(sample * double(range)) + minimum);
}
