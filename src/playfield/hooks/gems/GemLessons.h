/*
 * Declares lessons that share their condition, their wait and their completion through a base
 * class. Each passes the base a pointer to its own flag, so the base can read and set that flag
 * without knowing which lesson it serves. What differs is the prompt and the moment at which it
 * appears.
 */
#pragma once
#include "common/player/records/TutorialRecords.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"
#include "tutorials/core/TutorialAnalytics.h"
#include "tutorials/core/TutorialGemsFinishLevelWithWinHook.h"

namespace Common::Tutorial {

/// A lesson that the first gem of each season brings.
class GemsLesson : public PlayfieldTutorialStep {
 protected:
  explicit GemsLesson(bool FarmTutorialFlags::* isComplete) : _isComplete(isComplete) {}

  Task<> WaitForFirstGem(CancellationToken token);
  // Turns the lesson off for good as far as its flag goes, so call it only once the player has
  // answered the prompt.
  void FinishTutorial();

 private:
  bool IsEnabledTutorial() override;

  // Points to a member, not to a stored bool: it is applied to the record fetched at each use.
  bool FarmTutorialFlags::* _isComplete;
};

class TutorialGemsInLevelController : public GemsLesson {
 public:
  explicit TutorialGemsInLevelController(Ref<ITutorialAnalytics> analytics)
      : GemsLesson(&FarmTutorialFlags::GemsInLevelComplete), _analytics(std::move(analytics)) {}

 private:
  void CreateTutorialActions() override {
    Prewarm(Actions().Glow, Actions().Text, Actions().ScreenButton, Actions().StaticArrow);
  }
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<ITutorialAnalytics> _analytics;
};

/// Shown by the window at the level's end, won or lost, once that has counted the gems.
class TutorialGemsFinishLevelWithWinController : public GemsLesson {
 public:
  TutorialGemsFinishLevelWithWinController(Ref<ITutorialAnalytics> analytics,
                                           Ref<ITutorialGemsFinishLevelWithWinHook> hook)
      : GemsLesson(&FarmTutorialFlags::IntroduceGemsComplete),
        _analytics(std::move(analytics)),
        _hook(std::move(hook)) {}

 private:
  // These are the actions that ProcessTutorialActions puts in its prompt. Keep the two in step.
  void CreateTutorialActions() override {
    Prewarm(Actions().Highlighter, Actions().Text, Actions().ScreenButton, Actions().StaticArrow);
  }
  Task<> OnRunningTutorial(CancellationToken token) override;
  // Called through the hook, not by OnRunningTutorial, which only registers it.
  Task<> ProcessTutorialActions(CancellationToken token);

  Ref<ITutorialAnalytics> _analytics;
  Ref<ITutorialGemsFinishLevelWithWinHook> _hook;
};

}  // namespace Common::Tutorial
