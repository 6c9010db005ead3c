/*
 * Checks the text helpers and the version functions with the odd inputs that fix their rules:
 * empty texts, blanks and letters beyond ASCII, patterns that nearly fit, versions too short or
 * malformed. The version cases also catch the log, as a bad version still gives a number and shows
 * its trouble there.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/Random.h"
#include "common/texts/StringFormat.h"
#include "common/texts/Versions.h"

using namespace Common;

TEST_CASE("names that players type are tidied") {
  // The bytes C2 A0 are a no-break space in UTF-8, which counts as a blank like the tab.
  CHECK(RemoveExtraSpaces("  a \t b\xC2\xA0 ") == "a b");
  CHECK(RemoveExtraSpaces(" \n ") == "");
  // What follows the blank has to be the letter itself, so "2nd" and "(farm)" stay as they are.
  CHECK(MakeCapitalizeWords("old \xC3\xA9mile's 2nd (farm) x") == "Old \xC3\x89mile's 2nd (farm) X");
  CHECK(IsContainingSpacesOnly(" \t\xE3\x80\x80"));
  CHECK_FALSE(IsContainingSpacesOnly(" a "));
}

TEST_CASE("swear words are found as whole words") {
  CHECK(IsContainingSwearWord("Sunny-DAMN farm"));
  CHECK(IsContainingSwearWord("damned"));
  // A comma ends no word, so "damn," is looked up with its comma, and the list doesn't have that.
  CHECK_FALSE(IsContainingSwearWord("damn, farm"));
  CHECK_FALSE(IsContainingSwearWord("Scunthorpe cockatoo"));
  CHECK_FALSE(IsContainingSwearWord(""));
}

TEST_CASE("patterns with stars and question marks") {
  struct {
    const char *Text, *Pattern;
    bool Fits;
  } cases[] = {{"Crop_12", "crop*", true},
               {"crop", "crop*", true},
               {"crop", "crop?", false},
               {"a.b", "a?b", true},
               {"axxbxxc", "a*b*c", true},
               {"axxbxxcd", "a*b*c", false},
               {"", "", true},
               {"", "*", true},
               {"a", "", false},
               {"\xC3\x89t\xC3\xA9", "\xC3\xA9t?", true}};
  for (auto& c : cases) {
    CAPTURE(c.Text);
    CAPTURE(c.Pattern);
    CHECK(IsLike(c.Text, c.Pattern) == c.Fits);
  }
}

TEST_CASE("compact JSON, sprite tags and codes") {
  // 10.05 keeps its ".0", as another digit follows.
  CHECK(ClearJsonString("{ \"a\" : [1.0, 10.05,\n 2.0 ] }") == "{\"a\":[1,10.05,2]}");
  CHECK(ToGlxSpriteTag("gem") == "<sprite name=\"gem\">");
  Random random(3);
  auto code = GenerateVerificationCode(random);
  CHECK(code.size() == 4);
  CHECK(code.find_first_not_of("0123456789") == code.npos);
  CHECK(GenerateVerificationCode(random, -1) == "");
}

TEST_CASE("versions as numbers") {
  LogCapture log;
  CHECK(VersionUtils::ConvertVersionStringToMajorInt("1.2.3") == 1);
  CHECK(VersionUtils::ConvertVersionStringToMinorInt("1.2.3") == 1002);
  CHECK(VersionUtils::ConvertVersionStringToBugfixInt("1.2.3.4") == 1002003);
  CHECK(log.Lines().empty());
  CHECK(VersionUtils::ConvertVersionStringToBugfixInt("1.2") == 1002000);
  CHECK(VersionUtils::ConvertVersionStringToBugfixInt("1.b.3") == 1000003);
  // Depth 2 is the number of parts found; block 1 is the second, as blocks count from 0.
  CHECK(log.Lines() == std::vector<std::string>{"[Global] Error: Version: 1.2 depth: 2 needed depth 3",
                                                "[Global] Error: Can't parse 1 block in version: 1.b.3"});
}

TEST_CASE("a version lies between two others") {
  LogCapture log;
  CHECK(VersionUtils::CheckVersion("2.0.0", "1.5.0", ""));
  CHECK_FALSE(VersionUtils::CheckVersion("1.4.9", "1.5.0", ""));
  // The missing third part counts as 0, so 1.5 equals both bounds.
  CHECK(VersionUtils::CheckVersion("1.5", "1.5.0", "1.5.0"));
  CHECK_FALSE(VersionUtils::CheckVersion("1.5.1", "", "1.5.0"));
}
