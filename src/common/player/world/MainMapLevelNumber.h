#pragma once
#include <compare>
#include <cstdint>
#include <functional>

#include "base/Fields.h"

namespace Common {

/// A level of the main map, counted from 1 over all crops; 0: none reached.
class MainMapLevelNumber {
 public:
  constexpr explicit MainMapLevelNumber(std::int32_t number = 0) : _number(number) {}
  static const MainMapLevelNumber NoProgress, First;

  constexpr std::int32_t Number() const { return _number; }
  constexpr std::int32_t Index() const { return _number - 1; }
  auto operator<=>(const MainMapLevelNumber&) const = default;
  constexpr MainMapLevelNumber operator+(std::int32_t levels) const { return MainMapLevelNumber(_number + levels); }
  constexpr MainMapLevelNumber operator-(std::int32_t levels) const { return MainMapLevelNumber(_number - levels); }
  constexpr std::int32_t operator-(MainMapLevelNumber other) const { return _number - other._number; }
  constexpr MainMapLevelNumber& operator++() { return ++_number, *this; }
  constexpr MainMapLevelNumber& operator--() { return --_number, *this; }

 private:
  std::int32_t _number;
};
inline constexpr MainMapLevelNumber MainMapLevelNumber::NoProgress{0}, MainMapLevelNumber::First{1};

}  // namespace Common

/// Stands in texts as its number. Whatever is no level reads and writes as 0.
template <>
struct TypeOf<Common::MainMapLevelNumber> {
  static const TypeInfo& Info();
};
template <>
struct std::hash<Common::MainMapLevelNumber> {
  size_t operator()(Common::MainMapLevelNumber level) const { return size_t(level.Number()); }
};
