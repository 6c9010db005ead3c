/*
 * Builds a table of names from the text of a function's signature and searches it both ways, with
 * decimal numbers where no name fits.
 */
#include "base/EnumNames.h"

#include <charconv>

EnumTable EnumDetail::Parse(std::string_view listed, std::int64_t first) {
  EnumTable table;
  auto from = listed.find("V = <");
  listed = listed.substr(from + 5, listed.rfind(">]") - from - 5);
  // The value advances past undeclared entries too, as only its position ties an entry to its
  // number: with first at -1, the third entry is 1.
  for (std::int64_t value = first; !listed.empty(); ++value) {
    auto comma = listed.find(", ");
    auto entry = listed.substr(0, comma);
    auto cast = entry.rfind(')');  // "(Suit)4" is undeclared, "(anonymous namespace)::Suit::Heart" is not
    if (cast == entry.npos || entry[cast + 1] == ':') table.push_back({value, entry.substr(entry.rfind(':') + 1)});
    listed.remove_prefix(comma == listed.npos ? listed.size() : comma + 2);
  }
  return table;
}

std::string EnumText(const EnumTable& table, std::int64_t value) {
  for (auto& entry : table) {
    if (entry.Value == value) return std::string(entry.Name);
  }
  return std::to_string(value);
}

std::optional<std::int64_t> EnumValue(const EnumTable& table, std::string_view text) {
  for (auto& entry : table) {
    if (entry.Name == text) return entry.Value;
  }
  std::int64_t value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The number must fill the whole text: "12x" stops at the x and gives none.
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) return std::nullopt;
  return value;
}
