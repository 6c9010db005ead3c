#pragma once
#include "events/dice/canvas/DiceQuestCanvasViewModel.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"

namespace Features::DiceQuest {

/// Has the player press the roll button for the first time; its tap is the first throw.
class TutorialDiceQuestBoardController : public Common::Tutorial::TutorialStepControllerWithResult<bool> {
 public:
  struct Needs {
    Common::Tutorial::PromptNeeds Prompts;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<IDiceQuestAnalytics> Analytics;
  };
  explicit TutorialDiceQuestBoardController(Needs needs) : _use(std::move(needs)) {}

 private:
  bool IsEnabledTutorial() override { return true; }
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  Needs _use;
};

/// Explains the keys at the beginning of the jackpot's task.
class DiceQuestJPKeyTutorialController : public Common::Tutorial::TutorialStepControllerWithResult<bool> {
 public:
  struct Needs {
    Common::Tutorial::PromptNeeds Prompts;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestDataProviderService> Data;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit DiceQuestJPKeyTutorialController(Needs needs) : _use(std::move(needs)) {}

 private:
  bool IsEnabledTutorial() override;
  /// Some way ahead of the token.
  bool HasKeyInSight() const;
  Task<bool> OnRunningTutorial(CancellationToken token) override;
  Needs _use;
};

/// Opens the jackpot's tooltip once, and waits until the player closes it.
class DiceQuestJPTooltipTutorialController : public Controller<> {
 public:
  struct Needs {
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestDataProviderService> Data;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit DiceQuestJPTooltipTutorialController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  Needs _use;
};

}  // namespace Features::DiceQuest
