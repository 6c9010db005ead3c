#pragma once
#include "events/narrative/lessons/NarrativeLesson.h"
#include "events/narrative/popup/NarrativeOpening.h"
#include "framework/controllers/KeepsPayload.h"

namespace Features::Narrative {

/// Shows the picture, and then has the player tap the missions button.
class NarrativeTutorialPopupFirstImpressionController : public NarrativeLessonStep<Engine::Link<NarrativePopupView>> {
  bool IsEnabledTutorial() override { return _base.Configs->IsPuzzle() && !IsPuzzleKnown(); }
  Task<> OnRunningTutorial(CancellationToken token) override;
};

/// The first state of the popup's machine: runs that lesson when the badge's lesson has led here.
class NarrativeTutorialsState : public KeepsPayload<State<Ref<NarrativeOpening>>> {
 public:
  explicit NarrativeTutorialsState(Factory<NarrativeTutorialPopupFirstImpressionController> lesson)
      : _lesson(std::move(lesson)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Factory<NarrativeTutorialPopupFirstImpressionController> _lesson;
};

}  // namespace Features::Narrative
