/*
 * Declares the lessons about the streak on the map's badge and popup. Each asks
 * WinStreakTutorialDataProvider whether its type is the pending one and runs its prompts against
 * the node it is given. All but the badge's lesson then store their type as shown, which lets the
 * next one come. InjectBase must have run first, since both the check and the prompts use what it
 * stores.
 */
#pragma once
#include "common/localization/Localization.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/win-streak/lessons/WinStreakTutorialProgress.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/actions/InfoActions.h"

namespace Features::WinStreak {

/// A lesson on the map. Its argument is the badge or the popup; offsets count from there.
class WinStreakLesson : public Common::Tutorial::TutorialStepController<Engine::Link<Engine::Node>> {
 public:
  struct LessonNeeds {
    Ref<WinStreakTutorialDataProvider> Lessons;
    Ref<Map::Views::MapCanvas> Canvas;
    Common::Tutorial::PromptNeeds Prompts;
  };
  // Kept apart from the constructors, so a subclass takes only what it alone needs.
  void InjectBase(LessonNeeds needs) { _base = std::move(needs); }

 protected:
  using Prompt = Common::Tutorial::TargetedPrompt;
  using Mask = Common::Tutorial::TutorialHighlighterMaskType;
  static constexpr float kDark = 0.82f;

  explicit WinStreakLesson(WinStreakTutorialType type) : _type(type) {}

  // Dereferences the payload, so the badge or popup must still be there.
  Prompt MakePrompt() { return Prompt(*this, _base.Prompts, *Payload(), _base.Canvas->UICamera()); }
  /// Shows the words once the mask stands, until a tap or for seven seconds, and stores the lesson as shown.
  Task<> Explain(Prompt& mask, Prompt& words, CancellationToken token);
  void FinishTutorial() { _base.Lessons->SetShown(_type); }

  LessonNeeds _base;

 private:
  // The badge's and the popup's first lessons share one type, so both stay enabled until the
  // popup's stores it.
  bool IsEnabledTutorial() override { return _base.Lessons->GetPendingTutorialType() == _type; }

  WinStreakTutorialType _type;
};

/// Has the player tap the badge. Stores nothing: the popup's lesson follows.
class WinStreakTutorialFirstImpressionBadgeController : public WinStreakLesson {
 public:
  explicit WinStreakTutorialFirstImpressionBadgeController(Ref<IWinStreakAnalytics> analytics)
      : WinStreakLesson(WinStreakTutorialType::FirstImpression), _analytics(std::move(analytics)) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<IWinStreakAnalytics> _analytics;
};

// Goes on from the badge's lesson: waits for a tap on the info panel, stores the type for both,
// and has the level monitor work out anew whether the first easy level is available.
class WinStreakTutorialFirstImpressionPopupController : public WinStreakLesson {
 public:
  WinStreakTutorialFirstImpressionPopupController(Factory<Common::Tutorial::TutorialWinStreakInfoAction> info,
                                                  Ref<IWinStreakTutorialLevelMonitor> levels)
      : WinStreakLesson(WinStreakTutorialType::FirstImpression), _info(std::move(info)), _levels(std::move(levels)) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;

  Factory<Common::Tutorial::TutorialWinStreakInfoAction> _info;
  Ref<IWinStreakTutorialLevelMonitor> _levels;
};

/// Points at one stage of the popup's bar.
class WinStreakStageLesson : public WinStreakLesson {
 protected:
  // What tells one stage's lesson from another; the size of the hole and the course of the lesson
  // are shared.
  struct Layout {
    Common::LocalizationConstantData Text;
    Engine::vec2 HoleOffset;
  };
  WinStreakStageLesson(WinStreakTutorialType type, Layout layout) : WinStreakLesson(type), _layout(std::move(layout)) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;

  Layout _layout;
};

// Due at one carrot, once the first impression is stored.
class WinStreakTutorialAfterFirstWinController : public WinStreakStageLesson {
 public:
  WinStreakTutorialAfterFirstWinController();
};

class WinStreakTutorialCarrotWinController : public WinStreakStageLesson {
 public:
  WinStreakTutorialCarrotWinController();
};

// Due at five carrots, the maximum. Its one wide hole isn't tied to a stage, so it builds its own
// prompts.
class WinStreakTutorialAfterFifthWinController : public WinStreakLesson {
 public:
  WinStreakTutorialAfterFifthWinController() : WinStreakLesson(WinStreakTutorialType::AfterFifthWin) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Features::WinStreak
