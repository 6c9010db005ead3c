#pragma once
#include <string_view>

namespace Common {
/// In lower case.
bool IsSwearWord(std::string_view word);
}  // namespace Common
