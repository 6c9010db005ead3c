#pragma once
#include "common/localization/Localization.h"

namespace Common {

/// Names a text without making strings; turns into a LocalizationConstantData where one is wanted.
struct LocalizationTerm {
  const char *Key, *TableName;
  operator LocalizationConstantData() const { return {Key, TableName}; }
};

namespace Localization {
using Term = LocalizationTerm;
}

}  // namespace Common
