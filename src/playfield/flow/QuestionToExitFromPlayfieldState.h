#pragma once
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/QuitControllers.h"
#include "common/finance/FinanceAnalytics.h"
#include "playfield/requests/PlayfieldExitStates.h"

namespace Features::Playfield {

/// Asks whether to leave the level, and does what the player answers.
class QuestionToExitFromPlayfieldState : public State<QuestionToExitPlayfieldEvent>,
                                         public Common::UseBackgroundAttribute {
 public:
  QuestionToExitFromPlayfieldState(Factory<GeneralQuitController> general, Ref<LevelEndSteps> endSteps,
                                   Many<ILevelListener> listeners, Ref<Common::IFinanceAnalytics> finance,
                                   Ref<IPlayfieldExitStates> exitStates)
      : _generalQuit(std::move(general)),
        _endSteps(std::move(endSteps)),
        _listeners(std::move(listeners)),
        _financeAnalytics(std::move(finance)),
        _exitStates(std::move(exitStates)) {}
  void OnBackKeyPressed() override { CloseQuestion(); }

 protected:
  Task<> OnInitialize(QuestionToExitPlayfieldEvent question, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void ProcessShowResult(QuitResult answer);
  void CloseQuestion();
  void QuitToSourceState();

  Factory<GeneralQuitController> _generalQuit;
  Ref<LevelEndSteps> _endSteps;
  Many<ILevelListener> _listeners;
  Ref<Common::IFinanceAnalytics> _financeAnalytics;
  Ref<IPlayfieldExitStates> _exitStates;
  QuestionToExitPlayfieldEvent _question;
};

}  // namespace Features::Playfield
