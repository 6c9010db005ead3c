#pragma once
#include <string_view>

/// Regions of the world by their codes of two letters, in capitals. A region may stand in two groups.
namespace Common::ISOCountryCodes {

bool IsInAfrica(std::string_view region);
bool IsInAntarctica(std::string_view region);
bool IsInAsia(std::string_view region);
bool IsInAustralia(std::string_view region);
bool IsInEurope(std::string_view region);
bool IsInNorthAmerica(std::string_view region);
bool IsInSouthAmerica(std::string_view region);
bool IsInEuropeanUnion(std::string_view region);

}  // namespace Common::ISOCountryCodes
