/*
 * Keeps short lists of name and value pairs in order, and splits, joins, trims, compares and
 * parses texts. A lookup walks the pairs from the front, so its cost grows with their number.
 * Split and Trim copy nothing: their results point into the caller's text, which must outlive
 * them.
 */
#include "net/realtime/shared/Texts.h"

#include <algorithm>
#include <charconv>

#include "base/Errors.h"
#include "net/http/Uri.h"

namespace Corvane {

std::optional<std::string> OrderedTexts::Get(std::string_view name) const {
  auto found = std::ranges::find(_pairs, name, &Pair::first);
  return found == _pairs.end() ? std::nullopt : std::optional(found->second);
}

bool OrderedTexts::ContainsKey(std::string_view name) const {
  return std::ranges::find(_pairs, name, &Pair::first) != _pairs.end();
}

void OrderedTexts::Set(std::string name, std::string value) {
  if (auto found = std::ranges::find(_pairs, name, &Pair::first); found != _pairs.end()) {
    found->second = std::move(value);
  } else {
    _pairs.emplace_back(std::move(name), std::move(value));
  }
}

void OrderedTexts::Add(std::string name, std::string value) {
  if (ContainsKey(name)) throw ArgumentError("An item with the same key has already been added. Key: " + name, "name");
  _pairs.emplace_back(std::move(name), std::move(value));
}

bool OrderedTexts::Remove(std::string_view name) {
  // The count of erased pairs turns into the answer: 0 is false.
  return std::erase_if(_pairs, [&](auto& pair) { return pair.first == name; });
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> pieces;
  // Each character of separators cuts on its own, so "a,;b" cut at ",;" gives "a", "" and "b".
  for (size_t end; (end = text.find_first_of(separators)) != text.npos; text.remove_prefix(end + 1)) {
    pieces.push_back(text.substr(0, end));
  }
  pieces.push_back(text);
  return pieces;
}

std::string Join(const std::vector<std::string>& texts, std::string_view separator) {
  std::string joined;
  // The separator is empty before the first text, so none leads the result.
  for (std::string_view before; auto& text : texts) joined.append(std::exchange(before, separator)).append(text);
  return joined;
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kWhiteSpace = " \t\r\n\v\f";
  // In a text of white space alone nothing is found, and min turns npos into the whole length.
  // Below, npos + 1 wraps to 0, which gives an empty text.
  text.remove_prefix(std::min(text.size(), text.find_first_not_of(kWhiteSpace)));
  return text.substr(0, text.find_last_not_of(kWhiteSpace) + 1);
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return ::Http::ToLowerAscii(a) == ::Http::ToLowerAscii(b);
}

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars takes a minus but no plus. The plus of "+-5" stays, so that the text is refused.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Both checks are needed: "12x" parses but stops early, and 40000 is out of range for an
  // int16_t.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
template std::optional<std::int16_t> ParseNumber(std::string_view);
template std::optional<std::int32_t> ParseNumber(std::string_view);
template std::optional<std::int64_t> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

}  // namespace Corvane
