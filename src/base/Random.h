#pragma once
#include <cstdint>

class IRandom {
 public:
  virtual ~IRandom() = default;
  virtual std::int32_t Next() = 0;  ///< from 0, below 2147483647
  /// At least minimum and less than maximum, or minimum when they are equal.
  virtual std::int32_t Next(std::int32_t minimum, std::int32_t maximum) = 0;
  virtual double NextDouble() = 0;  ///< from 0, below 1
};

/// The same seed gives the same numbers on every device and in every version: servers and stored games rely on them.
/// Knuth's subtractive generator.
class Random : public IRandom {
 public:
  Random();  ///< seeded with the time
  explicit Random(std::int32_t seed);
  std::int32_t Next() override;
  std::int32_t Next(std::int32_t minimum, std::int32_t maximum) override;
  double NextDouble() override;

 private:
  std::int32_t _table[56] = {};
  int _first = 0, _second = 21;
};
