/*
 * Turns the seconds left into a countdown's text and chooses the look that goes with it.
 * FormatTime puts its text together from words that UpdateLocales has fetched beforehand; they are
 * empty until then.
 */
#include "presentation/farm/FarmTimeFormatConverter.h"

#include "presentation/localization/Terms.h"

namespace Features::Farm {

Task<> FarmTimeFormatConverter::UpdateLocales() {
  using namespace Common::Localization;
  using Common::GetTranslation;
  _endedLocale = co_await GetTranslation(Common::Localization::Farm::FarmBadge_Timer_Ended);
  _daysTranslation = co_await GetTranslation(CommonTerms::Common_Time_DaysShortcut);
  _hoursTranslation = co_await GetTranslation(CommonTerms::Common_Time_HoursShortcut);
  _minutesTranslation = co_await GetTranslation(CommonTerms::Common_Time_MinutesShortcut);
  _daysLongTranslation = co_await GetTranslation(Common::Localization::Farm::FarmBadge_Timer_Days);
}

std::string FarmTimeFormatConverter::FormatTime(double time) const {
  if (time <= 0) return _endedLocale;
  auto left = Common::ToTimeSpan(time);
  // Exactly 7 days (604800 seconds) already takes the long form; one second less goes to the mixed
  // format below.
  if (left >= std::chrono::days(DaysOnlyThreshold)) return Common::ToFormatTimeInDays(left, _daysLongTranslation);
  return Common::ToTimeFormat(left, WarningHour, {_daysTranslation, _hoursTranslation, _minutesTranslation});
}

Common::TimerBackgroundState FarmTimeFormatConverter::StateAt(double time) {
  using enum Common::TimerBackgroundState;
  if (Common::TimerExtensions::IsEndedByTime(time)) return Ended;
  // FormatTime passes the same WarningHour, so text and look share the limit of 5 hours.
  return Common::TimerExtensions::IsCloseToEndHour(time, WarningHour) ? CloseToEnd : Default;
}

}  // namespace Features::Farm
