#pragma once
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/IFarmService.h"
#include "framework/controllers/KeepsPayload.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialAnalytics.h"

namespace Common::Tutorial {

/// Shows any of the prompts on the farm; they differ by their row in one table.
class FarmLessonControllerImplementation : public KeepsPayload<Features::Farm::FarmLessonController> {
 public:
  struct Needs {
    Ref<Features::Farm::FarmLessonFlags> Flags;
    Ref<Features::Farm::IFarmService> Farm;
    Ref<ITutorialAnalytics> Analytics;
    PromptNeeds Prompts;
  };
  explicit FarmLessonControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<bool> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Common::Tutorial
