/*
 * Reads and writes a level as a plain number, with 0 for whatever is no level.
 */
#include "common/player/world/MainMapLevelNumber.h"

using Common::MainMapLevelNumber;

static void ReadLevelNumber(const TypeInfo&, JsonReader& reader, void* value) {
  std::int64_t number = 0;
  try {
    number = reader.Integer();
  } catch (const JsonError&) {  // configurations hold texts and nulls where a level is left out
  }
  // Checked in 64 bits before narrowing; otherwise 4294967297 would turn into level 1.
  bool isLevel = number > 0 && number <= INT32_MAX;
  *static_cast<MainMapLevelNumber*>(value) = isLevel ? MainMapLevelNumber(std::int32_t(number)) : MainMapLevelNumber();
}

const TypeInfo& TypeOf<MainMapLevelNumber>::Info() {
  static const TypeInfo info = [] {
    TypeInfo made = FieldTypes::Number(sizeof(MainMapLevelNumber), true);
    made.Read = ReadLevelNumber;
    made.Write = [](const TypeInfo&, JsonWriter& writer, const void* value) {
      // Subtracting can lead below 0; such a number is written as 0, just as it would be read.
      writer.Integer(std::max(0, static_cast<const MainMapLevelNumber*>(value)->Number()));
    };
    return made;
  }();
  return info;
}
