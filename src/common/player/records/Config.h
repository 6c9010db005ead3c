#pragma once
#include "common/data/JsonData.h"

namespace Common {

/// Settings of the client.
struct Config : JsonData {
  // The defaults are false, 0 and empty text, so a setting that was never read can't be told from
  // one set to these.
  bool Downloaded = false;
  std::int64_t EventStreamLogFileMaxSizeKb = 0;
  double EventStreamFlushPeriodMinutes = 0, EventStreamMaxAllowedTotalSizeMb = 0;
  std::int64_t ClientSessionDurationSec = 0;
  std::string ZebEndpoint, SyncServiceEndpoint;
  static void Describe(Fields<Config>& f);
};

}  // namespace Common
