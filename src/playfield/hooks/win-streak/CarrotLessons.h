#pragma once
#include "common/player/records/TutorialRecords.h"
#include "map/win-streak/api/WinStreak.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"
#include "presentation/localization/Term.h"

namespace Common::Tutorial {

/// Points at what the carrots have brought, once the first card lies on the tray. Stored as it begins to show.
class WinStreakLevelLesson : public PlayfieldTutorialStep {
 protected:
  struct Lesson {
    bool TutorialFlags::* IsShown;
    LocalizationTerm Text;
  };
  WinStreakLevelLesson(Ref<Features::WinStreak::IWinStreakStatusProvider> status, const Lesson& lesson)
      : _status(std::move(status)), _lesson(lesson) {}

  virtual bool HasSomethingToShow() const = 0;
  /// None: the lesson waits for another level.
  virtual Engine::Link<Engine::Node> Anchor() const = 0;

 private:
  bool IsEnabledTutorial() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<Features::WinStreak::IWinStreakStatusProvider> _status;
  Lesson _lesson;
};

class TutorialWinStreakMeterController : public WinStreakLevelLesson {
 public:
  explicit TutorialWinStreakMeterController(Ref<Features::WinStreak::IWinStreakStatusProvider> status);

 private:
  bool HasSomethingToShow() const override;
  Engine::Link<Engine::Node> Anchor() const override;
};

class TutorialWinStreakCarrotCardController : public WinStreakLevelLesson {
 public:
  explicit TutorialWinStreakCarrotCardController(Ref<Features::WinStreak::IWinStreakStatusProvider> status);

 private:
  bool HasSomethingToShow() const override;
  Engine::Link<Engine::Node> Anchor() const override;
};

}  // namespace Common::Tutorial
