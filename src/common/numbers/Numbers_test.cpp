/*
 * Checks the rounding and the texts of amounts at their edges: halves, negative values, amounts
 * that can't be shortened, and countries whose separators are not usable. The device's region and
 * the separators are shared state, so the test of amounts sets both before it compares any text.
 */
#include <doctest/doctest.h>

#include "base/Errors.h"
#include "common/numbers/Rounding.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/device/Device.h"

using namespace Common;

TEST_CASE("rounding up to a step") {
  // 101 / 50 is 2.02, which goes up to 3 steps. -49 / 50 is -0.98, and up from there is 0.
  CHECK(RoundTo(101, 50) == 150);
  CHECK(RoundTo(100, 50) == 100);
  CHECK(RoundTo(-49, 50) == 0);
  CHECK_THROWS_AS(RoundTo(1, 0), OverflowError);
}

TEST_CASE("halves go away from zero, and large amounts to tens") {
  CHECK(RoundToIntAwayFromZero(2.5f) == 3);
  CHECK(RoundToIntAwayFromZero(-2.5f) == -3);
  // 1235 lies above its target: 123.5 tens become 124. -1235 lies below 0 and keeps its units, as
  // does 95 below 100; 105 becomes 11 tens.
  struct {
    float Value, Target;
    int Rounded;
  } cases[] = {{1234.4f, 0, 1230}, {1235, 0, 1240}, {5, 0, 10}, {-1235, 0, -1235}, {95, 100, 95}, {105, 100, 110}};
  for (auto& c : cases) CHECK(RoundOffTheLastTenAfter(c.Value, c.Target) == c.Rounded);
}

TEST_CASE("amounts as the player reads them") {
  Engine::Device().Facts.Region = "US";
  ScientificNotation::SetLanguage("en");
  // The texts below are written with these separators, so nothing after this line makes sense
  // without them.
  REQUIRE(ScientificNotation::CurrentSeparators() == ScientificNotation::Separators{",", "."});
  // Thousands are shortened only if no digit gets lost: 1010 can be, 1001 can't. Amounts below
  // 1000, negative ones included, stay plain digits.
  std::pair<std::int64_t, const char*> shortTexts[] = {
      {999, "999"},         {1000, "1K"},         {1001, "1,001"},       {1010, "1.01K"},
      {1050, "1.05K"},      {1100, "1.1K"},       {1250, "1.25K"},       {10'000, "10K"},
      {999'990, "999.99K"}, {999'999, "999,999"}, {1'000'000, "1,000K"}, {1'234'560, "1,234.56K"},
      {-5000, "-5000"}};
  for (auto& [value, text] : shortTexts) CHECK(ScientificNotation::ToShortString(value) == text);

  std::pair<std::int64_t, const char*> grouped[] = {
      {999, "999"}, {123'456, "123,456"}, {1'234'567, "1,234,567"}, {-123, "-123"}, {-1234, "-1,234"}};
  for (auto& [value, text] : grouped) CHECK(ScientificNotation::SetScientificNotationString(value) == text);

  CHECK(ScientificNotation::ScientificNotationMonoSpaceString(1'004'567, 0.6f) ==
        "<mspace=0.6em>1</mspace>,<mspace=0.6em>004</mspace>,<mspace=0.6em>567</mspace>");
  CHECK(ScientificNotation::ScientificNotationMonoSpaceString(0, 1) == "0");
  CHECK(ScientificNotation::MillisecondToHourString(7'199'999) == "1hr");
}

TEST_CASE("separators are the country's, or else the language's") {
  using ScientificNotation::Separators;
  using ScientificNotation::SeparatorsOf;
  Separators english{",", "."}, german{".", ","};
  CHECK(SeparatorsOf("US", "de") == english);
  CHECK(SeparatorsOf("DE", "en") == german);
  // Only the grouping is replaced, by the comma of English; the country's decimal comma stays.
  // Both are then the same.
  CHECK(SeparatorsOf("SE", "en") == Separators{",", ","});  // a space in Sweden
  CHECK(SeparatorsOf("SE", "sv") == german);
}
