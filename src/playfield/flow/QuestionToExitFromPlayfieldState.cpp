#include "playfield/flow/QuestionToExitFromPlayfieldState.h"

#include "playfield/flow/PlayfieldStateMachine.h"

namespace Features::Playfield {

Task<> QuestionToExitFromPlayfieldState::OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken) {
  _question = std::move(question);
  return {};
}

Task<StackInstruction> QuestionToExitFromPlayfieldState::RunningForResult(CancellationToken token) {
  Logger().Debug("Start opening question popup");
  ProcessShowResult(co_await Children().RunForQuickResult(_generalQuit, _question, token));
  co_return co_await State::RunningForResult(token);
}

void QuestionToExitFromPlayfieldState::ProcessShowResult(QuitResult answer) {
  switch (answer) {
    case QuitResult::Quit: return QuitToSourceState();
    case QuitResult::TriggerQuit: return _question.TriggerGameFinishEvent();
    case QuitResult::ContinuePlaying: return CloseQuestion();
  }
}

void QuestionToExitFromPlayfieldState::CloseQuestion() {
  Logger().Debug("Returning to previous state");
  _question.TriggerClosingProcess();
  GoToPreviousState();
}

void QuestionToExitFromPlayfieldState::QuitToSourceState() {
  for (auto& listener : _listeners) listener->OnLevelQuit();
  _financeAnalytics->EnableSendingAnalytics();
  Complete(_exitStates->ExitToPreviousRootState());
}

/// A won level ends when the player has come back from the question.
bool QuestionToExitFromPlayfieldState::HandleEvent(const ControllerEvent& event) {
  auto* finish = event.As<FinishPlayfieldEvent>();
  if (!finish) return State::HandleEvent(event);
  if (finish->IsWon || Answer.IsDone()) return true;
  TakeFinish(*this);
  for (auto& listener : _listeners) listener->OnLevelFinished(*finish);
  Complete(_endSteps->Abandoned(*finish));
  return true;
}

}  // namespace Features::Playfield
