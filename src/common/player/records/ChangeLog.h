/*
 * Holds a change log with its time and device, and a list of entries that each pair a key with an
 * old date and a timestamp.
 */
#pragma once
#include "common/data/JsonData.h"

namespace Common {

struct ChangeLogEntry : JsonData {
  std::string Key, OldDateTime;
  double Timestamp = 0;
  static void Describe(Fields<ChangeLogEntry>& f);
};
struct ChangeLog : JsonData {
  std::int64_t Version = 0;
  std::string DateTimeLocal;
  double Timestamp = 0;
  std::string UUID, TargetDeviceName, TargetModelName;
  std::vector<ChangeLogEntry> Data;
  static void Describe(Fields<ChangeLog>& f);
};

}  // namespace Common
