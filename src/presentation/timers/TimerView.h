#pragma once
#include "base/Fields.h"
#include "base/Task.h"
#include "engine/scene/Component.h"

namespace Engine {
class Text;
}

namespace Common {

/// The countdown of a contest: "1D 2H" far from the end, "04:59:59" near it, then a word. A subclass loads the words.
class TimerView : public Engine::Component {
 public:
  virtual Task<> LoadTimerTextsTranslation() = 0;
  /// Seconds left.
  virtual void UpdateTimer(double time);
  std::string FormatTime(double time) const;

  // Which of the two text fields is shown and written. At first the plain one is written.
  void SetSimpleText() { UseField(false); }
  void SetMonoSpaceText() { UseField(true); }

  static void Describe(Fields<TimerView>& f);

 protected:
  /// The short words for days, hours and minutes.
  Task<> LoadUnitTranslations();

  bool _setEndedTextToUppercase = false;
  std::string DaysTranslation, HoursTranslation, MinutesTranslation, EndedTranslation;

 private:
  void UseField(bool isMonoSpace);

  Engine::Link<Engine::Text> _timerText, _timerMonoText;
  bool _showEndedText = true;
  double _hoursFormatBorder = 5;  // the clock form holds up to here
  bool _isMonoSpace = false;
};

}  // namespace Common
