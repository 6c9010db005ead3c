#pragma once
#include <string>
#include <string_view>

namespace Common {
std::string EscapeHtml(std::string_view text);
/// Named and numeric references become characters; what is none stays.
std::string UnescapeHtml(std::string_view text);
}  // namespace Common
