#pragma once
#include <cctype>

#include "base/Guid.h"

namespace Common {

/// The form in which analytics know sessions, boards and showings.
inline std::string NewUpperCaseGuid() {
  auto guid = NewGuid();
  for (char& letter : guid) letter = char(std::toupper(letter));
  return guid;
}

}  // namespace Common
