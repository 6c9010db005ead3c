/*
 * Settles how the player leaves a level while a popup, the back key and the level's own end may
 * all speak up. The popup runs beside the state and passes its answer to ProcessShowResult, as the
 * back key does. Quitting leaves at once, whereas TriggerQuit asks the payload to end the level,
 * and HandleEvent then acts on the finish event when it arrives.
 */
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"

#include "playfield/flow/LevelEndChain.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/PlayfieldStateMachine.h"

namespace Features::Playfield {

/// The back key and the end of the level don't wait for the popup's answer.
Task<StackInstruction> QuestionToExitFromPlayfieldState::RunningForResult(CancellationToken token) {
  Ask(token).Forget();
  return State::RunningForResult(std::move(token));
}

Task<> QuestionToExitFromPlayfieldState::Ask(CancellationToken token) {
  // Remains the answer if the popup throws, so that a failed question leads back to play.
  auto answer = QuitResult::ContinuePlaying;
  try {
    answer = co_await ShowPopupViewForResult(token);
  } catch (...) {
    // A cancelled question gives no answer at all, as the state itself is being stopped.
    if (token.IsCancelled()) co_return;
    Logger().Error("The question can't be shown", std::current_exception());
  }
  ProcessShowResult(answer);
}

Task<QuitResult> QuestionToExitFromPlayfieldState::ShowPopupViewForResult(CancellationToken token) {
  Logger().Debug("Start opening question popup");
  for (auto& question : _use.Questions) {
    // The first question with something at stake is asked, and the rest are skipped.
    if (question.Row().IsAtStake(Payload())) return Children().RunForQuickResult(question, Payload(), token);
  }
  return Children().RunForQuickResult(_use.GeneralQuit, Payload(), token);
}

void QuestionToExitFromPlayfieldState::ProcessShowResult(QuitResult answer) {
  if (Answer.IsDone() || std::exchange(_isAnswered, true)) return;
  switch (answer) {
    case QuitResult::Quit: return QuitToSourceState();
    case QuitResult::TriggerQuit: return Payload().TriggerGameFinishEvent();
    case QuitResult::ContinuePlaying: return CloseQuestion();
  }
}

void QuestionToExitFromPlayfieldState::CloseQuestion() {
  Logger().Debug("Returning to previous state");
  Payload().TriggerClosingProcess();
  GoToPreviousState();
}

void QuestionToExitFromPlayfieldState::QuitToSourceState() {
  _use.FinanceAnalytics->EnableSendingAnalytics();
  TellListeners(_use.Listeners, &ILevelListener::OnLevelQuit);
  Complete(_use.ExitStates->ExitToPreviousRootState());
}

bool QuestionToExitFromPlayfieldState::HandleEvent(const ControllerEvent& event) {
  auto* finish = event.As<FinishPlayfieldEvent>();
  if (!finish) return State::HandleEvent(event);
  if (finish->IsWon) {  // the win waits at the machine, and nothing is left to give up
    GoToPreviousState();
  } else if (!Answer.IsDone()) {
    // Takes the event from the machine so that no other state acts on it again; IsLevelOver still
    // stays true.
    PlayfieldStateMachine::Of(*this).TakeFinish();
    TellListeners(_use.Listeners, &ILevelListener::OnLevelAbandoned, *finish);
    Complete(LevelEndChain(_use.EndSteps, LevelEnding::Abandoned, *finish));
  }
  return true;
}

}  // namespace Features::Playfield
