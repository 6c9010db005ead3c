#pragma once
#include "map/harvest/api/DailyHarvest.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "map/harvest/api/HarvestStates.h"
#include "tutorials/map/api/MapLessonsSwitch.h"
#include "tutorials/map/steps/MapLesson.h"

// The two lessons of the daily bonus. Each comes once in a season of the farm, whether or not the other has.

namespace Common::Tutorial {

/// Has the player tap the harvest button, which opens the harvest popup.
class TutorialDailyHarvestButtonController : public MapLesson {
 public:
  struct Needs {
    Ref<Features::Harvest::IDailyHarvestService> Daily;
    Ref<Features::Harvest::IDailyHarvestAnalytics> Analytics;
    Ref<Features::Harvest::IHarvestTimerController> Timer;
    Ref<Features::Harvest::HarvestAreaViewModel> Area;
  };
  explicit TutorialDailyHarvestButtonController(Needs needs) : _use(std::move(needs)) {}

  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

/// Points at the bonus in the harvest popup, until any tap. One on the collect button also collects.
class TutorialDailyHarvestPopupController
    : public TutorialStepControllerWithResult<Features::Harvest::IHarvestPopup*, bool> {
 public:
  struct Needs {
    Ref<Features::Harvest::IDailyHarvestService> Daily;
    Ref<Features::Harvest::IDailyHarvestAnalytics> Analytics;
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    PromptNeeds Prompts;
  };
  explicit TutorialDailyHarvestPopupController(Needs needs) : _use(std::move(needs)) {}

 private:
  bool IsEnabledTutorial() override;
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

class DailyHarvestTutorialPart : public Features::Harvest::HarvestPopupPart {
 public:
  DailyHarvestTutorialPart(Factory<TutorialDailyHarvestPopupController> step, Ref<MapLessonsSwitch> lessons)
      : _step(std::move(step)), _lessons(std::move(lessons)) {}

 private:
  Task<> Running(CancellationToken token) override;

  Factory<TutorialDailyHarvestPopupController> _step;
  Ref<MapLessonsSwitch> _lessons;
};

}  // namespace Common::Tutorial
