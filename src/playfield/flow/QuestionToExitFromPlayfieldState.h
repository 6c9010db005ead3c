/*
 * Lets the player confirm or refuse leaving a level, and turns the answer into the next step of
 * the flow. The popup itself belongs to a child controller, so this state holds just the choice of
 * question and its consequences.
 */
#pragma once
#include "common/finance/FinanceAnalytics.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "playfield/flow/QuitControllers.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/IPlayfieldExitStates.h"
#include "playfield/requests/LevelEndSteps.h"
#include "presentation/flows/Background.h"

namespace Features::Playfield {

/// Asks whether to leave the level, and does what the player answers.
class QuestionToExitFromPlayfieldState : public KeepsPayload<State<QuestionToExitPlayfieldEvent>>,
                                         public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Factory<GeneralQuitController> GeneralQuit;
    Joined<QuitQuestions> Questions;
    Joined<LevelEndSteps> EndSteps;
    Many<ILevelListener> Listeners;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<IPlayfieldExitStates> ExitStates;
  };
  explicit QuestionToExitFromPlayfieldState(Needs needs) : _use(std::move(needs)) {}
  // The back key counts as a refusal, and does nothing once an answer has been given.
  void OnBackKeyPressed() override { ProcessShowResult(QuitResult::ContinuePlaying); }

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> Ask(CancellationToken token);
  Task<QuitResult> ShowPopupViewForResult(CancellationToken token);
  /// The first answer counts.
  void ProcessShowResult(QuitResult answer);
  void CloseQuestion();
  void QuitToSourceState();

  Needs _use;
  // Needed beside Answer: TriggerQuit settles the question while the state is still open and
  // waiting for the finish event, and a back key in that gap must not reopen play.
  bool _isAnswered = false;
};

}  // namespace Features::Playfield
