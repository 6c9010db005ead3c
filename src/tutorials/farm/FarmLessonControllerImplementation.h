#pragma once
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/IFarmService.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialAnalytics.h"

namespace Common::Tutorial {

/// Shows any of the prompts on the farm; they differ by their row in one table.
class FarmLessonControllerImplementation : public Features::Farm::FarmLessonController {
 public:
  struct Needs {
    Ref<Features::Farm::FarmLessonFlags> Flags;
    Ref<Features::Farm::IFarmService> Farm;
    Ref<ITutorialAnalytics> Analytics;
    PromptNeeds Prompts;
  };
  explicit FarmLessonControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Features::Farm::FarmLessonRequest request, CancellationToken token) override;
  Task<bool> RunningForResult(CancellationToken token) override;

  Needs _use;
  Features::Farm::FarmLessonRequest _request{};
};

}  // namespace Common::Tutorial
