/*
 * Ties the change log and its entries to their JSON keys. An entry's keys are short and partly
 * unlike its fields: "t" holds OldDateTime, while "time" holds the Timestamp.
 */
#include "common/player/records/ChangeLog.h"

namespace Common {

void ChangeLogEntry::Describe(Fields<ChangeLogEntry>& f) {
  f("k", &ChangeLogEntry::Key, Write::NotNull);
  f("t", &ChangeLogEntry::OldDateTime, Write::NotNull);
  f("time", &ChangeLogEntry::Timestamp);
}
void ChangeLog::Describe(Fields<ChangeLog>& f) {
  f("Version", &ChangeLog::Version);
  f("DateTimeLocal", &ChangeLog::DateTimeLocal, Write::NotNull);
  f("Timestamp", &ChangeLog::Timestamp);
  f("UUID", &ChangeLog::UUID, Write::NotNull);
  f("TargetDeviceName", &ChangeLog::TargetDeviceName, Write::NotNull);
  f("TargetModelName", &ChangeLog::TargetModelName, Write::NotNull);
  f("Data", &ChangeLog::Data, Write::NotNull);
}

}  // namespace Common
