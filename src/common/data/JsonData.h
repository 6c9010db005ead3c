#pragma once
#include "base/Fields.h"

namespace Common {

/// Base of the records that are stored or sent. Members that a record doesn't declare, as newer servers and clients
/// write them, are kept and written back unchanged.
struct JsonData {
  AdditionalFieldMap AdditionalFields;
  void Reset() { AdditionalFields.clear(); }
  bool operator==(const JsonData&) const = default;
};

}  // namespace Common
