/*
 * Turns dotted versions into numbers that can be compared, and tests a version against bounds with
 * them. PartsOf cuts the text at its dots, ConvertVersionStringToInt packs the first parts into
 * one number, and CheckVersion compares such numbers at growing depth.
 */
#include "common/texts/Versions.h"

#include <fmt/format.h>

#include <charconv>

#include "base/Log.h"

namespace Common {

static std::vector<std::string_view> PartsOf(std::string_view version) {
  std::vector<std::string_view> parts;
  // An empty text gives one empty part, and so does the end after a last dot: "1." becomes "1" and
  // "".
  for (size_t from = 0; from <= version.size();) {
    auto end = std::min(version.find('.', from), version.size());
    parts.push_back(version.substr(from, end - from));
    from = end + 1;
  }
  return parts;
}

std::int32_t VersionUtils::ConvertVersionStringToInt(std::string_view version, int depth) {
  auto parts = PartsOf(version);
  if (int(parts.size()) < depth) {
    GetLogger("Global")->Warning(
        fmt::format("Error: Version: {} depth: {} needed depth {}", version, parts.size(), depth));
    parts.resize(size_t(depth));
  }
  std::uint32_t result = 0;
  for (int i = 0; i < depth; ++i) {
    auto part = parts[size_t(i)];
    std::int32_t value = 0;
    auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), value);
    // Parts added above for missing ones are empty and logged already, so an empty part passes
    // here as 0. "3b" is refused, though from_chars has read a 3 from it.
    if (!part.empty() && (error != std::errc() || end != part.data() + part.size())) {
      GetLogger("Global")->Error(fmt::format("Error: Can't parse {} block in version: {}", i, version));
      value = 0;
    }
    // For "1.2.3" it grows from 1 to 1002 to 1002003.
    result = result * 1000 + std::uint32_t(value);
  }
  return std::int32_t(result);
}

bool VersionUtils::CheckVersion(std::string_view version, std::string_view minVersion, std::string_view maxVersion) {
  for (int depth = 1; depth <= 3; ++depth) {
    auto value = ConvertVersionStringToInt(version, depth);
    if (!minVersion.empty() && ConvertVersionStringToInt(minVersion, depth) > value) return false;
    if (!maxVersion.empty() && ConvertVersionStringToInt(maxVersion, depth) < value) return false;
  }
  return true;
}

}  // namespace Common
