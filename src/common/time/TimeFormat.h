#pragma once
#include <chrono>
#include <string>
#include <string_view>

namespace Common {

using TimeSpan = std::chrono::milliseconds;
TimeSpan ToTimeSpan(double seconds);

// The short texts of timers and badges. The words for days, hours and minutes come localised from the caller.
// Components are the span's own: 26 hours have 1 day and 2 hours. A negative span has negative components.

std::string ToFormatTimeWithOptionalDays(TimeSpan span, std::string_view days);  ///< "23:59:59", "1d 02:03:04"
std::string ToFormatTimeInDays(TimeSpan span, std::string_view days);            ///< "3 days"
std::string ToFormatTimeInHours(TimeSpan span, std::string_view hours);          ///< "2 h", without the days
std::string ToFormatTimeWithoutDays(TimeSpan span);                              ///< "02:03:04", without the days
std::string ToTotalHoursMinSecs(TimeSpan span);                                  ///< "49:00:00"
std::string ToFormatTimeHoursAndMinutes(TimeSpan span, std::string_view hours,
                                        std::string_view minutes);  ///< "26h 05m"

struct TimeWords {
  std::string_view Days, Hours, Minutes;
};
/// "5h 3m", "2d 4h"
std::string ToFormatTimeShort(TimeSpan span, const TimeWords& words);
/// Writes "04:59:59" up to that many hours, and above them what ToFormatTimeShort writes.
std::string ToFormatTimeWithShortFormatAboveBorder(TimeSpan span, double border, const TimeWords& words);
/// "2d 04h" from a day on, "00:45:00" below that many hours, else "3h 07m".
std::string ToTimeFormat(TimeSpan span, int border, const TimeWords& words);
/// The same with "03h 07m".
std::string ToTimeFormatWithZeros(TimeSpan span, int border, const TimeWords& words);

}  // namespace Common
