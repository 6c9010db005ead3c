/*
 * Turns seconds into text in two steps: FormatTime picks the ended word at zero or below, and the
 * virtual Format writes everything above it. UpdateLocales has to finish first, or the words are
 * empty.
 */
#include "presentation/timers/TimeFormatConverters.h"

#include "presentation/localization/Terms.h"

namespace Common {
namespace Terms = Localization::CommonTerms;

Task<> TimeFormatConverterSimple::UpdateLocales() { _endedLocale = co_await GetTranslation(Terms::Common_Badge_Ended); }

std::string TimeFormatConverterSimple::FormatTime(double time) const {
  return time <= 0 ? _endedLocale : Format(ToTimeSpan(time));
}

Task<> DefaultTimeFormatConverter::UpdateLocales() {
  co_await TimeFormatConverterSimple::UpdateLocales();
  _daysTranslation = co_await GetTranslation(Terms::Common_Time_DaysShortcut);
  _hoursTranslation = co_await GetTranslation(Terms::Common_Time_HoursShortcut);
  _minutesTranslation = co_await GetTranslation(Terms::Common_Time_MinutesShortcut);
}

std::string DefaultTimeFormatConverter::Format(TimeSpan left) const {
  // The limit itself still gets the clock form: 3600 s with the default limit is "01:00:00".
  if (std::chrono::duration<double>(left).count() <= _minTimeSec) return TimeFormatConverterSimple::Format(left);
  return FormatLong(left, {_daysTranslation, _hoursTranslation, _minutesTranslation});
}

std::string TimeFormatConverterWithZeros::FormatLong(TimeSpan left, const TimeWords& words) const {
  // The limit is passed on in whole hours: 17999 s becomes 5, and 5400 s, exactly 1.5 hours,
  // becomes 2.
  return ToTimeFormatWithZeros(left, int(std::nearbyint(_minTimeSec / 3600)), words);
}

}  // namespace Common
