/*
 * Writes time spans as short texts. A span is split into Parts, from which Pair joins two numbers
 * with their words and Clock writes hours, minutes and seconds. ToTimeFormat and
 * ToTimeFormatWithZeros share TimeFormat and differ in how it writes the hours below a day. Units
 * that a text leaves out are cut off, not rounded.
 */
#include "common/time/TimeFormat.h"

namespace Common {
namespace {
using namespace std::chrono;

struct Parts {
  // 26 h 5 min give Days 1, Hours 2, Minutes 5 and TotalHours 26. Division cuts towards zero, so
  // the parts of a negative span are negative or 0.
  long Days, Hours, Minutes, Seconds, TotalHours;
  explicit Parts(TimeSpan span)
      : Days(duration_cast<hours>(span).count() / 24),
        Hours(duration_cast<hours>(span).count() % 24),
        Minutes(duration_cast<minutes>(span).count() % 60),
        Seconds(duration_cast<seconds>(span).count() % 60),
        TotalHours(duration_cast<hours>(span).count()) {}
};

std::string Plain(long value) { return std::to_string(value); }
/// The value with two digits at least, the sign not counted.
std::string Padded(long value) {
  auto digits = std::to_string(std::abs(value));
  // The sign goes before the zero: -5 becomes "-05".
  return (value < 0 ? "-" : "") + std::string(digits.size() < 2 ? "0" : "") + digits;
}
// The hours come from the caller, who picks those within the day or the total.
std::string Clock(long hours, const Parts& parts) {
  return Padded(hours) + ":" + Padded(parts.Minutes) + ":" + Padded(parts.Seconds);
}
std::string Pair(std::string first, std::string_view firstWord, std::string second, std::string_view secondWord) {
  // The blank is written even between empty words, so "3" and "days" as the second word give "3
  // days".
  return first.append(firstWord).append(" ").append(second).append(secondWord);
}
std::string TimeFormat(TimeSpan span, int border, const TimeWords& words, std::string (*hours)(long)) {
  Parts parts(span);
  if (parts.Days >= 1) return Pair(Plain(parts.Days), words.Days, Padded(parts.Hours), words.Hours);
  // A positive span is under a day here, so Hours and TotalHours are equal.
  if (parts.Hours < border) return Clock(parts.TotalHours, parts);
  return Pair(hours(parts.Hours), words.Hours, Padded(parts.Minutes), words.Minutes);
}
}  // namespace

// 59.9996 s become 60000 ms, which shows as 00:01:00 and not as 00:00:59.
TimeSpan ToTimeSpan(double seconds) { return TimeSpan(std::llround(seconds * 1000)); }

std::string ToFormatTimeWithOptionalDays(TimeSpan span, std::string_view days) {
  Parts parts(span);
  auto clock = Clock(parts.Hours, parts);
  return parts.Days < 1 ? clock : Pair(Plain(parts.Days), days, clock, "");
}

std::string ToFormatTimeInDays(TimeSpan span, std::string_view days) {
  return Pair(Plain(Parts(span).Days), "", "", days);
}

std::string ToFormatTimeInHours(TimeSpan span, std::string_view hours) {
  return Pair(Plain(Parts(span).Hours), "", "", hours);
}

std::string ToFormatTimeWithoutDays(TimeSpan span) {
  Parts parts(span);
  return Clock(parts.Hours, parts);
}

std::string ToTotalHoursMinSecs(TimeSpan span) {
  Parts parts(span);
  return Clock(parts.TotalHours, parts);
}

std::string ToFormatTimeHoursAndMinutes(TimeSpan span, std::string_view hours, std::string_view minutes) {
  Parts parts(span);
  return Pair(Plain(parts.TotalHours), hours, Padded(parts.Minutes), minutes);
}

std::string ToFormatTimeShort(TimeSpan span, const TimeWords& words) {
  Parts parts(span);
  if (parts.Days < 1) return Pair(Plain(parts.Hours), words.Hours, Plain(parts.Minutes), words.Minutes);
  return Pair(Plain(parts.Days), words.Days, Plain(parts.Hours), words.Hours);
}

std::string ToFormatTimeWithShortFormatAboveBorder(TimeSpan span, double border, const TimeWords& words) {
  // Compares with fractions of an hour: 5 h at border 5 keep the clock form, one second more is
  // above it.
  if (duration<double, std::ratio<3600>>(span).count() > border) return ToFormatTimeShort(span, words);
  return ToFormatTimeWithoutDays(span);
}

std::string ToTimeFormat(TimeSpan span, int border, const TimeWords& words) {
  return TimeFormat(span, border, words, &Plain);
}

std::string ToTimeFormatWithZeros(TimeSpan span, int border, const TimeWords& words) {
  return TimeFormat(span, border, words, &Padded);
}

}  // namespace Common
