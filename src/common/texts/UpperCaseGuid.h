#pragma once
#include "base/Guid.h"
#include "base/UpperCase.h"

namespace Common {

/// The form in which analytics know sessions, boards and showings.
inline std::string NewUpperCaseGuid() { return ToUpperAscii(NewGuid()); }

}  // namespace Common
