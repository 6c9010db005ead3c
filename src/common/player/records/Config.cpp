/*
 * Ties the client's settings to their JSON keys. The keys carry the units, kilobytes, megabytes,
 * minutes and seconds, and no value is converted, so code that uses a field must reckon in that
 * unit.
 */
#include "common/player/records/Config.h"

namespace Common {

void Config::Describe(Fields<Config>& f) {
  f("downloaded", &Config::Downloaded);
  f("event_stream_log_file_max_size_kb", &Config::EventStreamLogFileMaxSizeKb);
  f("event_stream_flush_period_minutes", &Config::EventStreamFlushPeriodMinutes);
  f("event_stream_max_allowed_total_size_mb", &Config::EventStreamMaxAllowedTotalSizeMb);
  f("client_session_duration_sec", &Config::ClientSessionDurationSec);
  f("zeb_endpoint", &Config::ZebEndpoint, Write::NotNull);
  f("sync_service_endpoint", &Config::SyncServiceEndpoint, Write::NotNull);
}

}  // namespace Common
