#pragma once
#include "common/localization/Localization.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/win-streak/lessons/WinStreakTutorialProgress.h"
#include "tutorials/core/TutorialActionNeeds.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/actions/InfoActions.h"

namespace Features::WinStreak {

/// A lesson on the map. Its argument is the badge or the popup; offsets count from there.
class WinStreakLesson : public Common::Tutorial::TutorialStepController<Engine::Link<Engine::Node>> {
 public:
  struct LessonNeeds {
    Ref<WinStreakTutorialDataProvider> Lessons;
    Ref<Common::Tutorial::TutorialCanvas> Overlay;
    Ref<Map::Views::MapCanvas> Canvas;
    Common::Tutorial::TutorialActionNeeds Actions;
  };
  void InjectBase(LessonNeeds needs) { _base = std::move(needs); }

 protected:
  using Prompt = Common::Tutorial::TutorialPrompt;
  using Mask = Common::Tutorial::TutorialHighlighterMaskType;
  struct Hole {
    Mask Shape;
    Engine::vec2 Offset, StartSize, EndSize;
    float Alpha = 0.82f;
  };

  explicit WinStreakLesson(WinStreakTutorialType type) : _type(type) {}

  Engine::vec2 ExplainedSize() const { return _explained->Size() * _scale; }
  Engine::vec2 Project(Engine::vec2 offset) const;
  void AddHighlighter(Prompt& prompt, const Hole& hole);
  void AddText(Prompt& prompt, std::string text);
  void AddArrow(Prompt& prompt);  ///< from the text
  void AddHand(Prompt& prompt, Engine::vec2 offset, float angle, float delay);
  /// Shows the words once the mask stands, until a tap or for seven seconds, and stores the lesson as shown.
  Task<> Explain(Prompt& mask, Prompt& words, CancellationToken token);
  void FinishTutorial() { _base.Lessons->SetShown(_type); }

  LessonNeeds _base;
  Engine::Link<Engine::Node> _explained;

 private:
  bool IsEnabledTutorial() override { return _base.Lessons->GetPendingTutorialType() == _type; }
  // Each prompt loads its own actions.
  void CreateTutorialActions() override {}
  Task<> PrewarmTutorialActions(CancellationToken) override { return {}; }
  Task<> OnInitializeTutorial(Engine::Link<Engine::Node> explained, CancellationToken token) override;

  WinStreakTutorialType _type;
  float _scale = 1;  // a unit of the map's canvas, in those of the lessons' canvas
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
  struct Layout {
    Common::LocalizationConstantData Text;
    Engine::vec2 HoleOffset;
  };
  WinStreakStageLesson(WinStreakTutorialType type, Layout layout) : WinStreakLesson(type), _layout(std::move(layout)) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;

  Layout _layout;
};

class WinStreakTutorialAfterFirstWinController : public WinStreakStageLesson {
 public:
  WinStreakTutorialAfterFirstWinController();
};

class WinStreakTutorialCarrotWinController : public WinStreakStageLesson {
 public:
  WinStreakTutorialCarrotWinController();
};

class WinStreakTutorialAfterFifthWinController : public WinStreakLesson {
 public:
  WinStreakTutorialAfterFifthWinController() : WinStreakLesson(WinStreakTutorialType::AfterFifthWin) {}

 private:
  Task<> OnRunningTutorial(CancellationToken token) override;
};

}  // namespace Features::WinStreak
