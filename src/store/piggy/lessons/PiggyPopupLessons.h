#pragma once
#include "common/player/records/TutorialRecords.h"
#include "framework/controllers/RunController.h"
#include "presentation/flows/Loader.h"
#include "store/piggy/service/PiggyAnalytics.h"
#include "store/piggy/views/PiggyPopupView.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/actions/InfoActions.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

namespace Features::Piggy {

/// What all of the piggy's lessons work with.
struct PiggyLessonNeeds {
  using Flag = bool Common::TutorialFlags::*;

  Ref<IPiggyFacade> Facade;
  Ref<PiggyAnalytics> Analytics;
  Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
  Ref<Common::Tutorial::MapLessonsSwitch> Switch;
  Common::Tutorial::PromptNeeds Prompts;

  bool IsToCome(Flag flag) const;
  void FinishTutorial(Flag flag) const;
};

/// A lesson in the popup. Its result is true when the player has gone through it.
class PiggyPopupLesson : public Common::Tutorial::TutorialStepControllerWithResult<bool> {
 public:
  void InjectBase(PiggyLessonNeeds needs, Ref<PiggyPopupView> view) {
    _use = std::move(needs);
    _view = std::move(view);
  }

 protected:
  Common::Tutorial::TargetedPrompt PromptAround(Engine::Node& target);
  bool IsFreemiumDue() const;
  /// Starts a sound.
  Task<> Play(const char* sound, CancellationToken token);

  PiggyLessonNeeds _use;
  Ref<PiggyPopupView> _view;
};

/// Runs a lesson to its end. One that fails has logged that and counts as false: the popup stays usable.
template <class TLesson>
Task<bool> RunPiggyLesson(ControllerBase& parent, Factory<TLesson> factory, CancellationToken token) {
  auto lesson = parent.Children().Create(factory);
  bool result = false;
  try {
    co_await lesson->Initialize({}, token);
    result = co_await ExecuteForQuickResult(lesson, token);
  } catch (const std::exception&) {
  }
  co_await Kill(lesson, true);
  token.ThrowIfCancelled();
  co_return result;
}

class TutorialPiggyMaxedOutController : public PiggyPopupLesson {
 public:
  explicit TutorialPiggyMaxedOutController(Ref<IPiggyProgress> progress) : _progress(std::move(progress)) {}

 private:
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Ref<IPiggyProgress> _progress;
};

class TutorialPiggyFirstTimeController : public PiggyPopupLesson {
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// Ends with a tap on the piggy.
class TutorialPiggyFreemiumController : public PiggyPopupLesson {
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// A hand that points at the piggy whenever it has free credits.
class TutorialPiggyFreemiumHelperController : public PiggyPopupLesson {
  bool IsEnabledTutorial() override { return IsFreemiumDue(); }
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// Comes once, in place of the purchase of a piggy that holds little.
class TutorialPiggyNotAGoodDealController : public PiggyPopupLesson {
 public:
  TutorialPiggyNotAGoodDealController(Factory<Common::Tutorial::TutorialPiggyNotAGoodDealAction> panel,
                                      Ref<Common::IOverlayCanvas> overlay)
      : _panel(std::move(panel)), _overlay(std::move(overlay)) {}

 private:
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Factory<Common::Tutorial::TutorialPiggyNotAGoodDealAction> _panel;
  Ref<Common::IOverlayCanvas> _overlay;
};

}  // namespace Features::Piggy
