#pragma once
#include <cstdint>
#include <string_view>

namespace Common::VersionUtils {

/// The first parts of "1.2.3" as one number, three digits to a part: 1002003 at depth 3. A part that is missing or no
/// number counts as 0 and is logged.
std::int32_t ConvertVersionStringToInt(std::string_view version, int depth);
inline std::int32_t ConvertVersionStringToMajorInt(std::string_view v) { return ConvertVersionStringToInt(v, 1); }
inline std::int32_t ConvertVersionStringToMinorInt(std::string_view v) { return ConvertVersionStringToInt(v, 2); }
inline std::int32_t ConvertVersionStringToBugfixInt(std::string_view v) { return ConvertVersionStringToInt(v, 3); }

/// Whether it is from the first to the last, both included. An empty bound is none.
bool CheckVersion(std::string_view version, std::string_view minVersion, std::string_view maxVersion);

}  // namespace Common::VersionUtils
