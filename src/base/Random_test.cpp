/*
 * Pins the exact output for fixed seeds and checks that draws keep to their bounds. When an
 * expected number has to change, known seeds no longer give their known sequences.
 */
#include "base/Random.h"

#include <doctest/doctest.h>

#include <limits>

#include "base/Errors.h"

TEST_CASE("a seed gives the same numbers everywhere") {
  Random zero(0);
  CHECK(zero.Next() == 1559595546);
  CHECK(zero.Next() == 1755192844);
  CHECK(zero.Next() == 1649316166);
  Random dice(42);
  for (int expected : {66, 14, 12, 52}) CHECK(dice.Next(0, 100) == expected);
  // The constructor drops the sign of a seed.
  CHECK(Random(-7).Next() == Random(7).Next());
  constexpr auto kLeast = std::numeric_limits<std::int32_t>::min();
  // Both seeds become 2147483647.
  CHECK(Random(kLeast).Next() == Random(kLeast + 1).Next());
}

TEST_CASE("numbers stay in their range") {
  constexpr auto kLeast = std::numeric_limits<std::int32_t>::min(), kMost = std::numeric_limits<std::int32_t>::max();
  Random random(5);
  int negative = 0;
  for (int i = 0; i < 10000; ++i) {
    int narrow = random.Next(-3, 3);
    CHECK((narrow >= -3 && narrow < 3));
    double share = random.NextDouble();
    CHECK((share >= 0 && share < 1));
    // This range is wider than 2147483647, so it takes the path with two draws.
    negative += random.Next(kLeast, kMost) < 0;
  }
  CHECK((negative > 4500 && negative < 5500));
  CHECK(random.Next(4, 4) == 4);
  CHECK_THROWS_AS(random.Next(5, 4), ArgumentOutOfRange);
}
