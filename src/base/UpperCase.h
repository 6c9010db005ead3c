#pragma once
#include <string>

/// For identifiers that servers know in upper case. Only ASCII letters change.
inline std::string ToUpperAscii(std::string text) {
  for (char& letter : text) {
    if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
  }
  return text;
}
