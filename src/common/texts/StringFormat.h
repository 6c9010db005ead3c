#pragma once
#include <string>
#include <string_view>

class IRandom;

// What players and services write, tidied and tested. Texts are UTF-8.

namespace Common {

std::string RemoveExtraSpaces(std::string_view text);    ///< the words with one blank between them
std::string MakeCapitalizeWords(std::string_view text);  ///< a letter after a blank becomes a capital
std::string ToUpperCase(std::string_view text);
bool IsContainingSpacesOnly(std::string_view text);  ///< also true of the empty text
/// Whether one of its words is a swear word. Words end at blanks, "-", "+" and "'".
bool IsContainingSwearWord(std::string_view text);

/// The whole text fits the pattern, ignoring case: "*" stands for any run of characters, "?" for one.
bool IsLike(std::string_view text, std::string_view pattern);
/// JSON without white space and with whole numbers as such: [1.0, 2] becomes [1,2]. Changes texts inside it too.
std::string ClearJsonString(std::string_view json);
/// Shows an icon inside a text.
std::string ToGlxSpriteTag(std::string_view iconName);
/// Digits that the player tells the support.
std::string GenerateVerificationCode(IRandom& random, int length = 4);

}  // namespace Common
