#pragma once
#include "farm/season/states/NextTaskPointer.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "tutorials/core/TutorialAnalytics.h"

// The states that teach the farm in the first chapter of every season. Each stores its flag whatever its prompt has
// shown, so that the dispatcher goes on.

namespace Features::Farm {

class FarmTutorialIntroPopupState : public FarmIntroPopupState {
 public:
  FarmTutorialIntroPopupState(Needs needs, Ref<FarmLessonFlags> flags)
      : FarmIntroPopupState(std::move(needs)), _flags(std::move(flags)) {}

 private:
  void NextState() override;

  Ref<FarmLessonFlags> _flags;
};

struct FarmLessonNeeds {
  Ref<FarmLessonFlags> Flags;
  Ref<FarmCanvas> Canvas;
  Ref<FarmProgressBarViewModel> ProgressBar;
  Factory<FarmLessonController> Prompt;
};

/// Has the player tap the indicator, and builds the task. Its payload is FirstTask or SecondTask.
class FarmTutorialTaskState : public State<FarmLesson> {
 public:
  FarmTutorialTaskState(FarmLessonNeeds needs, Ref<NextTaskPointer> nextTask, Ref<FarmTaskIndicatorViewModel> indicator)
      : _use(std::move(needs)), _nextTask(std::move(nextTask)), _indicator(std::move(indicator)) {}

 private:
  Task<> OnInitialize(FarmLesson lesson, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

  FarmLessonNeeds _use;
  Ref<NextTaskPointer> _nextTask;
  Ref<FarmTaskIndicatorViewModel> _indicator;
  FarmLesson _lesson{};
};

class FarmTutorialProgressBarState : public State<> {
 public:
  explicit FarmTutorialProgressBarState(FarmLessonNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  FarmLessonNeeds _use;
};

/// Part of the end of a chapter: it goes back.
class FarmTutorialFinalPrizeState : public State<> {
 public:
  explicit FarmTutorialFinalPrizeState(FarmLessonNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  FarmLessonNeeds _use;
};

/// Introduces gems, and grants the season's first ones.
class FarmTutorialIntroduceGemsPopupState : public FarmWindowState<IntroduceGemsPopupView> {
 public:
  struct Needs {
    Ref<FarmLessonFlags> Flags;
    Ref<FarmCanvas> Canvas;
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::Tutorial::ITutorialAnalytics> Analytics;
  };
  explicit FarmTutorialIntroduceGemsPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override;

  Needs _use;
  int _gemsAmount = 0;
};

/// Says which of these states is due.
class FarmTutorialStateStackBuilder : public Object {
 public:
  struct Needs {
    Ref<FarmLessonFlags> Flags;
    Ref<IFarmTutorialStepConditionChecker> Conditions;
    Factory<FarmTutorialIntroPopupState> Intro;
    Factory<FarmTutorialTaskState> Task;
    Factory<FarmTutorialProgressBarState> ProgressBar;
    Factory<FarmTutorialIntroduceGemsPopupState> Gems;
  };
  explicit FarmTutorialStateStackBuilder(Needs needs) : _use(std::move(needs)) {}

  /// None when no step is due. Steps that the player has outgrown get their flags.
  StackEntry GetNextState(const Common::FarmChapterData& chapter);

 private:
  Needs _use;
};

}  // namespace Features::Farm
