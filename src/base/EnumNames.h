#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Which values may have names. Enumerations with others specialise it beside their declaration.
template <class E>
struct EnumRange {
  static constexpr int First = -1, Last = 126;
};

struct EnumName {
  std::int64_t Value;
  std::string_view Name;
};
using EnumTable = std::vector<EnumName>;

namespace EnumDetail {
// One function for all values: the compiler writes them out in its name, "[E = Suit, V = <Suit::Heart, (Suit)4>]".
template <class E, E... V>
constexpr const char* Listed() {
  return __PRETTY_FUNCTION__;
}
template <class E, int First, int... I>
const char* List(std::integer_sequence<int, I...>) {
  return Listed<E, static_cast<E>(First + I)...>();
}
EnumTable Parse(std::string_view listed, std::int64_t first);
}  // namespace EnumDetail

/// The declared values, in ascending order. Of several names for one value the first declared.
template <class E>
const EnumTable& NamesOf() {
  using Range = EnumRange<E>;
  static const EnumTable table = EnumDetail::Parse(
      EnumDetail::List<E, Range::First>(std::make_integer_sequence<int, Range::Last - Range::First + 1>()),
      Range::First);
  return table;
}

std::string EnumText(const EnumTable& table, std::int64_t value);
std::optional<std::int64_t> EnumValue(const EnumTable& table, std::string_view text);

/// Its name; its number where no name is declared.
template <class E>
std::string ToText(E value) {
  return EnumText(NamesOf<E>(), static_cast<std::int64_t>(value));
}
/// Reads the exact name or the number in digits.
template <class E>
std::optional<E> FromText(std::string_view text) {
  auto value = EnumValue(NamesOf<E>(), text);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
