/*
 * Checks RepairUtf8 with whole and broken byte sequences, and through it both the decoder and the
 * encoder.
 */
#include "base/Utf8.h"

#include <doctest/doctest.h>

TEST_CASE("broken texts are repaired, whole ones stay") {
  const std::string kBad = "\xEF\xBF\xBD";
  // The count of kBad tells how the bytes were consumed. E2 82 gives one, because 82 fits and is
  // taken along; E0 9F BF gives three, because 9F is refused after E0 and then each byte left over
  // fails alone.
  std::pair<std::string, std::string> cases[] = {
      {"a\xC3\xA9\xE2\x82\xAC\xF0\x9F\x8C\xBD", "a\xC3\xA9\xE2\x82\xAC\xF0\x9F\x8C\xBD"},        // 1 to 4 bytes
      {"\xED\x9F\xBF\xEE\x80\x80\xF4\x8F\xBF\xBF", "\xED\x9F\xBF\xEE\x80\x80\xF4\x8F\xBF\xBF"},  // edges
      {"\x80", kBad},
      {"\xE2\x82", kBad},  // cut off
      {"\xE2\x82"
       "a",
       kBad + "a"},
      {"\xC0\xAF", kBad + kBad},  // longer than needed
      {"\xE0\x9F\xBF", kBad + kBad + kBad},
      {"\xED\xA0\x80", kBad + kBad + kBad},  // half of a pair
      {"\xF4\x90\x80\x80", kBad + kBad + kBad + kBad},
      {"\xFF", kBad},
  };
  for (auto& [text, repaired] : cases) CHECK(RepairUtf8(text) == repaired);
}
