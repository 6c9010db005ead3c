#pragma once
#include "presentation/timers/AnimatedTimer.h"

namespace Features::Farm {

/// What is left of a season or of the deco store's event: "12 days", "1D 02H", "5H 00M", "04:59:59", then a word.
class FarmTimeFormatConverter : public Object, public Common::ITimeFormatConverter {
 public:
  static constexpr int WarningHour = 5, DaysOnlyThreshold = 7;

  Task<> UpdateLocales() override;
  std::string FormatTime(double time) const override;
  /// The look of a timer with so many seconds left.
  static Common::TimerBackgroundState StateAt(double time);

 private:
  std::string _endedLocale, _daysTranslation, _hoursTranslation, _minutesTranslation, _daysLongTranslation;
};

}  // namespace Features::Farm
