/*
 * Makes the hash and the time texts that the services compare or read, so their exact form
 * matters. Both time texts share OffsetText for the offset from UTC.
 */
#include "net/platform/ClientTexts.h"

#include <fmt/chrono.h>
#include <unicode/unistr.h>

#include "base/WallClock.h"

namespace Common {

std::int32_t GetPersistentHash(std::string_view text) {
  auto units = icu::UnicodeString::fromUTF8(text);
  std::uint32_t values[] = {352654597, 352654597};
  // Works on UTF-16 units, not on UTF-8 bytes: even positions feed the first value, odd ones the
  // second. Unsigned arithmetic lets the products wrap around.
  for (int i = 0; i < units.length(); ++i) values[i % 2] = values[i % 2] * 33 ^ units[i];
  return std::int32_t(values[0] + values[1] * 1566083941);
}

static std::string OffsetText(std::chrono::seconds offset) {
  // The sign is written apart from the digits: -12600 seconds are 210 minutes and give "-03:30".
  auto minutes = std::abs(offset.count()) / 60;
  return fmt::format("{}{:02}:{:02}", offset.count() < 0 ? '-' : '+', minutes / 60, minutes % 60);
}

std::string GetTimeZone() { return "UTC" + OffsetText(WallClock().LocalOffset(WallClock().UtcNow())); }

std::string GetLocalTimeWithOffset() {
  // One reading serves both the time and its offset, so they agree even when the offset is about
  // to change.
  auto now = WallClock().UtcNow();
  auto offset = WallClock().LocalOffset(now);
  return fmt::format("{:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(now + offset)) + OffsetText(offset);
}

}  // namespace Common
