#pragma once
#include <optional>
#include <string>
#include <string_view>

/// The standard alphabet with padding, in one line.
std::string EncodeBase64(std::string_view bytes);
/// None when it is no Base64. Blanks, tabs and line ends are skipped.
std::optional<std::string> DecodeBase64(std::string_view text);
