/*
 * Declares what the missions popup needs for the narrative lessons: a check whether the
 * progression lesson is due, the two lessons, and a state to run each of them. A state creates its
 * lesson from a factory and waits for its end. The lesson tests a stored tutorial flag before it
 * starts and sets that flag when it is done, which is what keeps it from running twice.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "events/narrative/NarrativeAnalytics.h"
#include "events/narrative/lessons/NarrativeLesson.h"
#include "events/pass/api/IMissions.h"
#include "events/pass/api/IMissionsPopupViewModel.h"
#include "events/pass/api/MissionsPopupState.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

// The story's two lessons inside the missions popup.

namespace Features::Narrative {

// Answers before any state is entered, from stored flags and current data; it changes nothing
// itself.
class NarrativeMissionsTutorials : public Object, public INarrativeMissionsTutorials {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    // While this switch is off no lesson is due, whatever the other conditions say.
    Ref<Common::Tutorial::MapLessonsSwitch> Lessons;
    Ref<NarrativeStateProvider> Feature;
    Ref<NarrativeDataProvider> Data;
    Ref<NarrativeConfigDataProvider> Configs;
  };
  explicit NarrativeMissionsTutorials(Needs needs) : _use(std::move(needs)) {}

  // True only while collected pieces have never been taught, the feature is active, the event is a
  // puzzle and at least one piece waits. With 0 waiting pieces it is false.
  bool IsFirstProgressionTutorialDue() override;

 private:
  Needs _use;
};

/// The hole over the first run of neighbouring cells that pay energy; none when no cell does.
std::optional<Common::Tutorial::HoleLayout> HighlightOfEnergy(const std::vector<Missions::MissionCellInfo>& cells);

// Reads the cells from the popup when it runs, not when it is built, so it works on what is in
// view at that moment. The missions data serves only the log message for the case that no cell
// pays energy.
class TutorialMissionsPopupNarrativeFirstImpressionController : public NarrativeLessonStep<> {
 public:
  TutorialMissionsPopupNarrativeFirstImpressionController(Ref<Missions::IMissionsPopupViewModel> popup,
                                                          Ref<Missions::IMissionsDataProvider> missions)
      : _popup(std::move(popup)), _missions(std::move(missions)) {}

 private:
  // Marking the collection as known sets this flag too, so a player who learned about collecting
  // first never gets this lesson.
  bool IsEnabledTutorial() override { return !IsPuzzleKnown(); }
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<Missions::IMissionsPopupViewModel> _popup;
  Ref<Missions::IMissionsDataProvider> _missions;
};

// Points at the popup's narrative button. It repeats only the flag test; whether a piece waits is
// asked by IsFirstProgressionTutorialDue.
class TutorialMissionsPopupNarrativeFirstProgressionController : public NarrativeLessonStep<> {
 public:
  explicit TutorialMissionsPopupNarrativeFirstProgressionController(Ref<Missions::IMissionsPopupViewModel> popup)
      : _popup(std::move(popup)) {}

 private:
  bool IsEnabledTutorial() override { return !IsCollectionKnown(); }
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<Missions::IMissionsPopupViewModel> _popup;
};

// Runs the impression lesson in front of the list, and then hands over to the list inside the same
// popup.
class MissionsPopupNarrativeFirstImpressionTutorialStateImplementation
    : public MissionsPopupNarrativeFirstImpressionTutorialState {
 public:
  MissionsPopupNarrativeFirstImpressionTutorialStateImplementation(
      Factory<TutorialMissionsPopupNarrativeFirstImpressionController> lesson,
      Factory<Missions::MissionsPopupListState> list)
      : _lesson(std::move(lesson)), _list(std::move(list)) {}

 private:
  // Nothing to prepare: the lesson starts in RunningForResult.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Factory<TutorialMissionsPopupNarrativeFirstImpressionController> _lesson;
  // The state that follows, entered without a payload.
  Factory<Missions::MissionsPopupListState> _list;
};

// Runs the progression lesson and then leaves the popup instead of going on to the list, because
// the player is on the way to the narrative popup.
class MissionsPopupNarrativeFirstProgressionTutorialStateImplementation
    : public MissionsPopupNarrativeFirstProgressionTutorialState {
 public:
  struct Needs {
    Factory<TutorialMissionsPopupNarrativeFirstProgressionController> Lesson;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<INarrativeAnalyticsObserver> Impressions;
    // Carries the wish to open the narrative popup out of this one, as the state itself only
    // exits.
    Ref<NarrativeStateNotifier> Notifier;
  };
  explicit MissionsPopupNarrativeFirstProgressionTutorialStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Narrative
