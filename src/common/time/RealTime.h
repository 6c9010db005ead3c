#pragma once
#include <chrono>
#include <string_view>

// Moments are seconds since 1970 in UTC, with fractions, everywhere in the game.

namespace Common {

/// A date and time of day; the code that makes it knows the zone.
using DateTime = std::chrono::local_time<std::chrono::milliseconds>;

namespace RealTime {
/// The device's clock. The game's own time is the time service's.
double GetCurrentUtcTime();
/// Reads the date of an HTTP answer or an ISO 8601 text; one without a zone is local. 0 when it is neither.
double UtcStringToTimestamp(std::string_view text);
}  // namespace RealTime

DateTime ToDateTime(double time);       ///< in UTC
DateTime ToLocalDateTime(double time);  ///< in the device's zone
double ToTimeStamp(DateTime local);     ///< from the device's zone

inline double GetRemainingTime(double time, double now) { return time > now ? time - now : 0; }

/// Seconds that the device's zone is ahead of UTC now.
double GetCurrentUtcOffsetInSeconds();
/// The first midnight at or after the time.
double GetNextMidnight(double time);

}  // namespace Common
