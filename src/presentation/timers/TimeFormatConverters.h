#pragma once
#include "base/Task.h"
#include "common/time/TimeFormat.h"

namespace Common {

/// Writes how many seconds are left.
class ITimeFormatConverter {
 public:
  virtual ~ITimeFormatConverter() = default;
  /// Loads the words; the converter is used afterwards.
  virtual Task<> UpdateLocales() = 0;
  virtual std::string FormatTime(double time) const = 0;
};

/// "26:03:04", and a word when the end has come.
class TimeFormatConverterSimple : public Object, public ITimeFormatConverter {
 public:
  Task<> UpdateLocales() override;
  std::string FormatTime(double time) const override;

 protected:
  virtual std::string Format(TimeSpan left) const { return ToTotalHoursMinSecs(left); }

 private:
  std::string _endedLocale;
};

/// "1D 2H" while more than that is left.
class DefaultTimeFormatConverter : public TimeFormatConverterSimple {
 public:
  explicit DefaultTimeFormatConverter(double minTimeSec = 3600) : _minTimeSec(minTimeSec) {}
  Task<> UpdateLocales() override;

 protected:
  std::string Format(TimeSpan left) const override;
  virtual std::string FormatLong(TimeSpan left, const TimeWords& words) const { return ToFormatTimeShort(left, words); }
  const double _minTimeSec;

 private:
  std::string _daysTranslation, _hoursTranslation, _minutesTranslation;
};

/// "1D 02H" in its place.
class TimeFormatConverterWithZeros : public DefaultTimeFormatConverter {
 public:
  using DefaultTimeFormatConverter::DefaultTimeFormatConverter;

 protected:
  std::string FormatLong(TimeSpan left, const TimeWords& words) const override;
};

namespace TimerExtensions {
inline bool IsEndedByTime(double time) { return time <= 0; }
/// Less than that is left, the started second counted in full.
inline bool IsCloseToEndSec(double timeSec, double endTimeSec) { return std::ceil(timeSec) < endTimeSec; }
inline bool IsCloseToEndHour(double timeSec, int endTimeHour) { return IsCloseToEndSec(timeSec, endTimeHour * 3600.); }
}  // namespace TimerExtensions

}  // namespace Common
