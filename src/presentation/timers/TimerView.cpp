/*
 * Writes a contest's countdown into one of two text fields, whichever UseField chose last. The
 * unit words come from the translations and the ended word from a subclass; both have to be set
 * before FormatTime needs them, or the text lacks them.
 */
#include "presentation/timers/TimerView.h"

#include "base/Fields.h"
#include "common/time/TimeFormat.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "presentation/localization/Terms.h"

namespace Common {

void TimerView::Describe(Fields<TimerView>& f) {
  f("_timerText", &TimerView::_timerText);
  f("_timerMonoText", &TimerView::_timerMonoText);
  f("_showEndedText", &TimerView::_showEndedText);
  f("_setEndedTextToUppercase", &TimerView::_setEndedTextToUppercase);
  f("_hoursFormatBorder", &TimerView::_hoursFormatBorder);
}

void TimerView::UpdateTimer(double time) { (_isMonoSpace ? _timerMonoText : _timerText)->Set(FormatTime(time)); }

std::string TimerView::FormatTime(double time) const {
  if (time <= 0 && _showEndedText) return EndedTranslation;
  // A time below zero gets here only when the ended word is switched off, and is then written as
  // zero.
  return ToFormatTimeWithShortFormatAboveBorder(ToTimeSpan(std::max(time, 0.)), _hoursFormatBorder,
                                                {DaysTranslation, HoursTranslation, MinutesTranslation});
}

Task<> TimerView::LoadUnitTranslations() {
  DaysTranslation = co_await GetTranslation(Localization::CommonTerms::Common_Time_DaysShortcut);
  HoursTranslation = co_await GetTranslation(Localization::CommonTerms::Common_Time_HoursShortcut);
  MinutesTranslation = co_await GetTranslation(Localization::CommonTerms::Common_Time_MinutesShortcut);
}

void TimerView::UseField(bool isMonoSpace) {
  _isMonoSpace = isMonoSpace;
  // Only the visibility changes: the field that appears keeps its old text until the next
  // UpdateTimer. Either link may be null here, but UpdateTimer needs the chosen one.
  if (_timerText) _timerText->Owner().SetActive(!isMonoSpace);
  if (_timerMonoText) _timerMonoText->Owner().SetActive(isMonoSpace);
}

}  // namespace Common
