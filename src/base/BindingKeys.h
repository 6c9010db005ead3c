#pragma once
#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "base/TypeName.h"

/// A type is known by the address of its name, so a dependency may be only declared.
struct TypeKey {
  std::string_view Name;
};
template <class T>
inline constexpr TypeKey KeyOf{TypeName<T>};

/// Tells bindings of one type apart: a text or a value of an enum.
struct BindingId {
  char Text[48] = {};

  constexpr BindingId() = default;
  constexpr BindingId(std::string_view text) { Append(text); }
  constexpr BindingId(const char* text) : BindingId(std::string_view(text)) {}
  template <class E>
    requires std::is_enum_v<E>
  constexpr BindingId(E value) {
    Append(ShortName(TypeName<E>).substr(0, 26));
    Append(" ");
    AppendNumber(static_cast<unsigned long long>(value));
  }
  constexpr bool operator==(const BindingId&) const = default;

 private:
  constexpr void Append(std::string_view text) {
    size_t at = std::string_view(Text).size();
    if (at + text.size() >= sizeof Text) throw std::length_error("a binding's identifier is too long");
    std::copy(text.begin(), text.end(), Text + at);
  }
  constexpr void AppendNumber(unsigned long long value) {
    if (value > 9) AppendNumber(value / 10);
    char digit = char('0' + value % 10);
    Append({&digit, 1});
  }
};
