#pragma once
#include <string_view>

namespace Common {
/// The word has to be in lower case.
bool IsSwearWord(std::string_view word);
}  // namespace Common
