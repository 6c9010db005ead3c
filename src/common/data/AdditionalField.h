#pragma once
#include "base/Json.h"
#include "common/data/JsonData.h"

namespace Common {

/// A member that the record doesn't declare, so that every version of the game carries it along. Empty without one, and
/// when it has another form.
template <class T>
T GetAdditionalField(const JsonData& record, std::string_view name) {
  auto found = record.AdditionalFields.find(name);
  if (found == record.AdditionalFields.end()) return {};
  try {
    return ParseJson<T>(found->second);
  } catch (const JsonError&) {
    return {};
  }
}

}  // namespace Common
