/*
 * Turns date texts into seconds since 1970, and moments into local dates and back, with the
 * device's clock and zone taken from WallClock. UtcStringToTimestamp tries ReadHttpDate, then
 * ReadIsoDate; both step through the text with a DateReader and let Finish judge the outcome once
 * at the end. A text without a zone goes through ToTimeStamp, which takes the zone's offset off.
 */
#include "common/time/RealTime.h"

#include <charconv>

#include "base/WallClock.h"

namespace Common {
namespace {
using namespace std::chrono;
constexpr double kSecondsInDay = 86400;

/// Reads a date text from left to right. Once something doesn't fit, all else fails.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : _rest(text) {}
  bool IsGood() const { return _good; }
  bool AtEnd() const { return _rest.empty(); }

  // Not finding the text is no failure here, so callers can try optional parts; Expect makes it
  // one.
  bool Take(std::string_view text) {
    if (!_rest.starts_with(text)) return false;
    _rest.remove_prefix(text.size());
    return true;
  }
  void Fail() { _good = false; }
  void Expect(std::string_view text) {
    if (!Take(text)) Fail();
  }
  /// A number of exactly so many digits.
  int Number(size_t digits) {
    int value = 0;
    auto end = _rest.data() + std::min(digits, _rest.size());
    auto [stopped, error] = std::from_chars(_rest.data(), end, value);
    // from_chars stops at the first character that is no digit and takes a minus sign, so both are
    // ruled out: "1:" and "-5" fail as two digits.
    if (digits > _rest.size() || stopped != end || error != std::errc() || value < 0) {
      Fail();
      return 0;
    }
    _rest.remove_prefix(digits);
    return value;
  }
  /// The place of the next word, counted from 0, in a row of words of three letters.
  int Word(std::string_view words) {
    auto at = words.find(_rest.substr(0, 3));
    // A hit has to start on a word: "onT" is found in "MonTue" at 1 and refused. A rest that is
    // too short is refused as well, since an empty one would be found at 0.
    if (_rest.size() < 3 || at == words.npos || at % 3) {
      Fail();
      return 0;
    }
    _rest.remove_prefix(3);
    return int(at / 3);
  }
  double Fraction() {
    double value = 0, unit = 0.1;
    for (; !_rest.empty() && _rest[0] >= '0' && _rest[0] <= '9'; _rest.remove_prefix(1), unit /= 10) {
      value += (_rest[0] - '0') * unit;
    }
    return value;
  }

 private:
  std::string_view _rest;
  bool _good = true;
};

struct TimeText {
  local_days Day{};
  double Seconds = 0;            // of the day
  std::optional<int> UtcOffset;  // in minutes; none: local
};

void ReadTimeOfDay(DateReader& reader, TimeText& time) {
  int hour = reader.Number(2);
  reader.Expect(":");
  int minute = reader.Number(2);
  double second = reader.Take(":") ? reader.Number(2) : 0;
  // A leap second, written as 60, doesn't pass.
  if (hour > 23 || minute > 59 || second > 59) reader.Fail();
  if (reader.Take(".")) second += reader.Fraction();
  time.Seconds = hour * 3600 + minute * 60 + second;
}

std::optional<TimeText> Finish(const DateReader& reader, year_month_day date, TimeText& time) {
  // date.ok() turns away days such as 31 February before the date becomes a count of days.
  if (!reader.IsGood() || !reader.AtEnd() || !date.ok()) return std::nullopt;
  time.Day = local_days(date);
  return time;
}

/// "Wed, 01 May 2024 12:00:00 GMT"
std::optional<TimeText> ReadHttpDate(std::string_view text) {
  DateReader reader(text);
  TimeText time;
  // The weekday has to be one of the seven names but isn't compared with the date.
  reader.Word("MonTueWedThuFriSatSun");
  reader.Expect(", ");
  int dayOfMonth = reader.Number(2);
  reader.Expect(" ");
  int monthOfYear = 1 + reader.Word("JanFebMarAprMayJunJulAugSepOctNovDec");
  reader.Expect(" ");
  int yearNumber = reader.Number(4);
  reader.Expect(" ");
  ReadTimeOfDay(reader, time);
  reader.Expect(" GMT");
  time.UtcOffset = 0;
  return Finish(reader, year(yearNumber) / monthOfYear / dayOfMonth, time);
}

/// "2024-05-01T12:00:00.5+02:00"
std::optional<TimeText> ReadIsoDate(std::string_view text) {
  DateReader reader(text);
  TimeText time;
  int yearNumber = reader.Number(4);
  reader.Expect("-");
  int monthOfYear = reader.Number(2);
  reader.Expect("-");
  int dayOfMonth = reader.Number(2);
  // A date alone means midnight, as Seconds starts at 0.
  if (reader.Take("T") || reader.Take(" ")) ReadTimeOfDay(reader, time);
  if (reader.Take("Z")) {
    time.UtcOffset = 0;
  } else if (int sign = reader.Take("+") ? 1 : reader.Take("-") ? -1 : 0) {
    int hours = reader.Number(2);
    reader.Take(":");
    // The sign covers the minutes too: "-02:30" is -150.
    time.UtcOffset = sign * (hours * 60 + reader.Number(2));
  }
  return Finish(reader, year(yearNumber) / monthOfYear / dayOfMonth, time);
}

/// The local time read as if it were UTC.
sys_time<milliseconds> AsUtc(DateTime local) { return sys_time<milliseconds>(local.time_since_epoch()); }
}  // namespace

double RealTime::GetCurrentUtcTime() { return duration<double>(WallClock().UtcNow().time_since_epoch()).count(); }

double RealTime::UtcStringToTimestamp(std::string_view text) {
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  auto time = ReadHttpDate(text);
  if (!time) time = ReadIsoDate(text);
  if (!time) return 0;
  if (!time->UtcOffset) return ToTimeStamp(time->Day + milliseconds(std::llround(time->Seconds * 1000)));
  // 14:30 at +02:30 is 52200 s less 150 * 60, so 43200: noon in UTC.
  return double(time->Day.time_since_epoch().count()) * kSecondsInDay + time->Seconds - *time->UtcOffset * 60;
}

// Rounds, as a double may lie just under the millisecond that it stands for.
DateTime ToDateTime(double time) { return DateTime(milliseconds(std::llround(time * 1000))); }

DateTime ToLocalDateTime(double time) {
  auto utc = ToDateTime(time);
  return utc + WallClock().LocalOffset(AsUtc(utc));
}

double ToTimeStamp(DateTime local) {
  auto utc = AsUtc(local);
  // The offset is asked for a UTC moment, which isn't known yet. The first guess takes the local
  // time for UTC, and the offset at that guess gives the result: two hours ahead of UTC, 10000
  // leads to 2800 both times.
  auto near = utc - WallClock().LocalOffset(utc);  // off where the offset changes in between
  return duration<double>((utc - WallClock().LocalOffset(near)).time_since_epoch()).count();
}

double GetCurrentUtcOffsetInSeconds() {
  auto& clock = WallClock();
  return double(clock.LocalOffset(clock.UtcNow()).count());
}

// A midnight is its own next one: 86400 stays, 86401 gives 172800. The days are those of UTC.
double GetNextMidnight(double time) { return kSecondsInDay * std::ceil(time / kSecondsInDay); }

}  // namespace Common
