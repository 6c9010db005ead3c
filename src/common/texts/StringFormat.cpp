/*
 * Tidies, compares and checks UTF-8 text. The loops that look at characters take one code point at
 * a time off the front of their own view, so letters of several bytes stay whole and the caller's
 * text is untouched. Letter case and white space come from ICU, which covers more than ASCII.
 */
#include "common/texts/StringFormat.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include "base/Random.h"
#include "base/Utf8.h"
#include "common/texts/SwearWords.h"

namespace Common {
namespace {
bool IsWhitespaceSymbol(char32_t c) { return u_isUWhiteSpace(UChar32(c)); }

std::string ToLower(std::string_view text) {
  std::string lower;
  icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size()))).toLower().toUTF8String(lower);
  return lower;
}
}  // namespace

std::string RemoveExtraSpaces(std::string_view text) {
  std::string tidy;
  bool isSpacePending = false;
  while (!text.empty()) {
    char32_t c = TakeCodePoint(text);
    if (IsWhitespaceSymbol(c)) {
      // White space is only noted here and written before the next visible character. So none is
      // left at either end, and a run becomes one space: "  a \t b " gives "a b".
      isSpacePending = !tidy.empty();
      continue;
    }
    if (isSpacePending) tidy += ' ';
    isSpacePending = false;
    AppendCodePoint(tidy, c);
  }
  return tidy;
}

std::string MakeCapitalizeWords(std::string_view text) {
  std::string capitalized;
  bool isWordStart = true;
  while (!text.empty()) {
    char32_t c = TakeCodePoint(text);
    AppendCodePoint(capitalized, isWordStart ? char32_t(u_toupper(UChar32(c))) : c);
    // Only a plain space starts a word, and other letters keep their case: "new-york city" gives
    // "New-york City".
    isWordStart = c == ' ';
  }
  return capitalized;
}

std::string ToUpperCase(std::string_view text) {
  std::string upper;
  while (!text.empty()) AppendCodePoint(upper, char32_t(u_toupper(UChar32(TakeCodePoint(text)))));
  return upper;
}

// True for empty text as well.
bool IsContainingSpacesOnly(std::string_view text) {
  while (!text.empty()) {
    if (!IsWhitespaceSymbol(TakeCodePoint(text))) return false;
  }
  return true;
}

bool IsContainingSwearWord(std::string_view text) {
  auto lower = ToLower(text);
  for (size_t from = 0; from < lower.size();) {
    // The separators are ASCII, so cutting at bytes can't split a character. After the last word
    // the minimum turns npos into the size, which ends the loop.
    auto end = std::min(lower.find_first_of(" -+'", from), lower.size());
    if (IsSwearWord(std::string_view(lower).substr(from, end - from))) return true;
    from = end + 1;
  }
  return false;
}

// The pattern has to cover the whole text, whatever the case: "*" stands for any run of
// characters, even none, and "?" for exactly one.
bool IsLike(std::string_view text, std::string_view pattern) {
  auto toFolded = [](std::string_view utf8) {
    std::u32string folded;
    while (!utf8.empty()) folded += char32_t(u_foldCase(UChar32(TakeCodePoint(utf8)), U_FOLD_CASE_DEFAULT));
    return folded;
  };
  auto characters = toFolded(text), expected = toFolded(pattern);
  constexpr size_t kNone = size_t(-1);
  size_t at = 0, of = 0, star = kNone, starAt = 0;
  while (at < characters.size()) {
    if (of < expected.size() && expected[of] == '*') {
      star = of++;
      starAt = at;
    } else if (of < expected.size() && (expected[of] == '?' || expected[of] == characters[at])) {
      ++at;
      ++of;
    } else if (star != kNone) {  // let the last star stand for one more
      // For "abcbd" and "a*bd" the star first stands for nothing and "b" fits, but "c" isn't "d".
      // The star then grows to "bc", and "bd" fits the rest.
      of = star + 1;
      at = ++starAt;
    } else {
      return false;
    }
  }
  // Stars left over may stand for nothing; anything else left had no character to match.
  return expected.find_first_not_of('*', of) == expected.npos;
}

std::string ClearJsonString(std::string_view json) {
  std::string clear;
  while (!json.empty()) {
    char32_t c = TakeCodePoint(json);
    bool isNumberEnd = c == ',' || c == ']' || c == '}';
    // The number is complete once a separator follows, so its ".0" goes before that is added:
    // "[1.0, 2.50]" gives "[1,2.50]".
    if (isNumberEnd && clear.size() >= 3 && clear.ends_with(".0")) clear.resize(clear.size() - 2);
    if (!IsWhitespaceSymbol(c)) AppendCodePoint(clear, c);
  }
  return clear;
}

std::string ToGlxSpriteTag(std::string_view iconName) { return "<sprite name=\"" + std::string(iconName) + "\">"; }

// The code is text, so zeros at its front stay.
std::string GenerateVerificationCode(IRandom& random, int length) {
  std::string code;
  for (int i = 0; i < length; ++i) code += char('0' + random.Next(0, 10));
  return code;
}

}  // namespace Common
