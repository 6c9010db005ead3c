/*
 * Fills the places of a text in two steps. Plain places like "{0}" are replaced here, and only a
 * pattern with plural, select or number forms then goes on to ICU, with the inserted texts quoted
 * so that ICU doesn't read them as syntax.
 */
#include <unicode/msgfmt.h>

#include <charconv>

#include "base/Log.h"
#include "engine/localization/StringTables.h"

namespace Engine {
namespace {
// Numbers get their shortest form without grouping, whatever the locale: 1234.5 stays "1234.5".
// Strings have returned before the visit; their branch is there because the visitor must accept
// each type.
std::string Plain(const TextArgument& argument) {
  if (auto* text = std::get_if<std::string>(&argument)) return *text;
  char digits[32];
  auto end = std::visit(
      [&]<class T>(const T& value) {
        if constexpr (std::is_arithmetic_v<T>) return std::to_chars(digits, std::end(digits), value).ptr;
        return digits;
      },
      argument);
  return std::string(digits, end);
}

icu::Formattable ForIcu(const TextArgument& argument) {
  if (auto* whole = std::get_if<std::int64_t>(&argument)) return icu::Formattable(*whole);
  if (auto* number = std::get_if<double>(&argument)) return icu::Formattable(*number);
  return icu::Formattable(icu::UnicodeString::fromUTF8(std::get<std::string>(argument)));
}

/// Where a plain place like "{0}" begins and ends; none when there is no further one.
struct Place {
  size_t From, End, Argument;
};
// "{0, plural" is no plain place, as a comma follows the digit, and neither is "{2}" with one
// argument. The search goes on just behind such a brace, so a "{1}" within a plural branch is
// still found.
std::optional<Place> FindPlace(std::string_view pattern, size_t from, size_t count) {
  for (; (from = pattern.find('{', from)) != pattern.npos; ++from) {
    size_t argument = 0;
    auto* digits = pattern.data() + from + 1;
    auto [end, error] = std::from_chars(digits, pattern.data() + pattern.size(), argument);
    if (error == std::errc() && end != pattern.data() + pattern.size() && *end == '}' && argument < count) {
      return Place{from, size_t(end - pattern.data()) + 1, argument};
    }
  }
  return std::nullopt;
}

/// As ICU takes it for text and nothing else: an apostrophe quotes only from a sign that means something.
std::string Quoted(std::string_view text) {
  // The quote opens at the first special sign and closes at the end, and apostrophes are doubled
  // inside and outside it: "O'Neil {#}" becomes "O''Neil '{#}'".
  std::string quoted;
  bool isOpen = false;
  for (char c : text) {
    if (!isOpen && (c == '{' || c == '}' || c == '#' || c == '|')) {
      quoted += '\'';
      isOpen = true;
    }
    quoted.append(c == '\'' ? 2 : 1, c);
  }
  return isOpen ? quoted + "'" : quoted;
}
}  // namespace

std::string FormatText(const std::string& pattern, const std::vector<TextArgument>& arguments,
                       const std::string& locale) {
  if (pattern.find('{') == pattern.npos) return pattern;
  // Plain places are filled here: ICU would group the digits of numbers in its own way.
  bool isMessage = pattern.contains(", plural,") || pattern.contains(", select,") || pattern.contains(", number}");
  std::string filled;
  size_t from = 0;
  while (auto place = FindPlace(pattern, from, arguments.size())) {
    auto text = Plain(arguments[place->Argument]);
    filled.append(pattern, from, place->From - from).append(isMessage ? Quoted(text) : text);
    // The search continues in the pattern, not in the filled text, so an argument that reads "{0}"
    // is never filled in turn.
    from = place->End;
  }
  filled.append(pattern, from);
  if (!isMessage) return filled;

  UErrorCode error = U_ZERO_ERROR;
  icu::MessageFormat format(icu::UnicodeString::fromUTF8(filled), icu::Locale(locale.c_str()), error);
  std::vector<icu::Formattable> values;
  // ICU finds arguments by position, so those already filled in are passed too.
  for (auto& argument : arguments) values.push_back(ForIcu(argument));
  icu::UnicodeString formatted;
  icu::FieldPosition ignored;
  // ICU calls do nothing once the error is set, so one check afterwards covers both parsing and
  // formatting.
  format.format(values.data(), int32_t(values.size()), formatted, ignored, error);
  if (U_FAILURE(error)) {
    GetLogger<StringTables>()->Warning("Broken text: " + pattern);
    return pattern;
  }
  std::string text;
  return formatted.toUTF8String(text);
}

}  // namespace Engine
