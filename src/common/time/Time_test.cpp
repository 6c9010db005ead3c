/*
 * Checks the reading of date texts, the ways between moments and local dates, and the timer texts.
 * Cases that depend on the device's clock or zone set a HandSetClock first, so that the results
 * don't hang on the machine that runs them.
 */
#include <doctest/doctest.h>

#include "base/WallClock.h"
#include "common/time/RealTime.h"
#include "common/time/TimeFormat.h"

using namespace Common;
using namespace std::chrono_literals;

TEST_CASE("date texts are moments on a device in any zone") {
  std::pair<const char*, double> cases[] = {
      {"Wed, 01 May 2024 12:00:00 GMT", 1714564800},
      {"1970-01-01T00:00:10Z", 10},
      {"2024-05-01T12:00:00.25Z", 1714564800.25},
      {"2024-05-01T14:30:00+02:30", 1714564800},
      {"2024-05-01 09:00", 1714564800},  // local
      {"", 0},
      {"soon", 0},
      {"Wed, 31 Feb 2024 12:00:00 GMT", 0},
      {"Wed, 01 May 2024 25:00:00 GMT", 0},
      {"2024-05-01T12:00:00Z and more", 0},
  };
  // Three hours behind UTC: 09:00 without a zone has to become 12:00 UTC, while the texts with a
  // zone mustn't be moved by it.
  HandSetClock clock({}, -3h);
  for (auto& [text, time] : cases) {
    CAPTURE(text);
    CHECK(RealTime::UtcStringToTimestamp(text) == time);
  }
}

TEST_CASE("moments become local dates and back") {
  HandSetClock clock(IWallClock::Moment(1'700'000'000'500ms), 2h);
  CHECK(RealTime::GetCurrentUtcTime() == 1'700'000'000.5);
  CHECK(GetCurrentUtcOffsetInSeconds() == 7200);
  // A DateTime carries no zone, so moment 0 seen two hours ahead equals 7200 seen in UTC.
  CHECK(ToLocalDateTime(0) == ToDateTime(7200));
  // The tolerance is relative, about 2 microseconds here: room for the rounding of a double, while
  // a lost millisecond would show.
  CHECK(ToTimeStamp(ToLocalDateTime(1'700'000'000.123)) == doctest::Approx(1'700'000'000.123).epsilon(1e-15));
  // 10000 is read as local time and loses the zone's 7200.
  CHECK(ToTimeStamp(ToDateTime(10'000)) == 2800);
  CHECK(GetRemainingTime(10, 25) == 0);
  CHECK(GetRemainingTime(25, 10) == 15);
}

TEST_CASE("the next midnight") {
  // A moment that is a midnight already has to stay.
  CHECK(GetNextMidnight(86400) == 86400);
  CHECK(GetNextMidnight(86401) == 2 * 86400);
  constexpr double kMidnight = 19600 * 86400.;  // in 2023
  CHECK(GetNextMidnight(kMidnight + 30) == kMidnight + 86400);
  CHECK(GetNextMidnight(kMidnight + 600) == kMidnight + 86400);
}

TEST_CASE("timer texts") {
  constexpr TimeWords kWords{"d", "h", "m"};
  constexpr auto kDay = 24h;
  // Several cases sit on a border: a second short of a day, or five hours exactly against one
  // second more. In the negative span the minutes have a sign of their own, the zero seconds none.
  std::pair<std::string, const char*> cases[] = {
      {ToFormatTimeWithOptionalDays(23h + 59min + 59s, "d"), "23:59:59"},
      {ToFormatTimeWithOptionalDays(kDay + 2h + 3min + 4s, "d"), "1d 02:03:04"},
      {ToFormatTimeInDays(3 * kDay + 5h, "days"), "3 days"},
      {ToFormatTimeInHours(26h, "h"), "2 h"},
      {ToFormatTimeWithoutDays(kDay + 1h), "01:00:00"},
      {ToFormatTimeWithoutDays(-(1h + 5min)), "-01:-05:00"},
      {ToFormatTimeHoursAndMinutes(26h + 5min, "h", "m"), "26h 05m"},
      {ToFormatTimeShort(5h + 3min, kWords), "5h 3m"},
      {ToFormatTimeShort(2 * kDay + 4h, kWords), "2d 4h"},
      {ToFormatTimeWithShortFormatAboveBorder(4h + 59min + 59s, 5, kWords), "04:59:59"},
      {ToFormatTimeWithShortFormatAboveBorder(5h, 5, kWords), "05:00:00"},
      {ToFormatTimeWithShortFormatAboveBorder(5h + 1s, 5, kWords), "5h 0m"},
      {ToTimeFormat(45min, 1, kWords), "00:45:00"},
      {ToTimeFormat(3h + 7min, 1, kWords), "3h 07m"},
      {ToTimeFormat(kDay + 7h, 1, kWords), "1d 07h"},
      {ToTimeFormatWithZeros(3h + 7min, 1, kWords), "03h 07m"},
      {ToTotalHoursMinSecs(49h), "49:00:00"},
      {ToTotalHoursMinSecs(ToTimeSpan(59.9996)), "00:01:00"},
  };
  for (auto& [text, expected] : cases) CHECK(text == expected);
}
