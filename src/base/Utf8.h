#pragma once
#include <string>
#include <string_view>

inline constexpr char32_t kReplacementCharacter = 0xFFFD;

/// Takes the next character off the text. What is no character gives the replacement character.
char32_t TakeCodePoint(std::string_view& text);
void AppendCodePoint(std::string& text, char32_t character);
/// The text with the replacement character where it is broken, as at the edges of a part of a file.
std::string RepairUtf8(std::string_view text);
/// How many units the text has in UTF-16, which servers and stored games count in.
size_t Utf16Length(std::string_view text);
/// Empty or only white space.
bool IsBlank(std::string_view text);
