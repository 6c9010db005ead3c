#pragma once
#include "framework/states/ManyStatesAFrame.h"
#include "playfield/requests/LevelEndEvents.h"
#include "presentation/flows/CoreStateMachine.h"

namespace Features::Playfield {

/// The flow within a level: play, its popups, its end.
class PlayfieldStateMachine : public Common::CoreStateMachine, public ManyStatesAFrame {
 public:
  using CoreStateMachine::CoreStateMachine;

  /// The machine that runs the state.
  static PlayfieldStateMachine& Of(const ControllerBase& state) {
    return dynamic_cast<PlayfieldStateMachine&>(*state.Parent());
  }

  /// How the level has ended, if it has. A level says so once, perhaps while the menu is open: the event waits here
  /// for a state that can act on it.
  std::optional<FinishPlayfieldEvent> TakeFinish() {
    _isFinishTaken |= _finish.has_value();
    return std::exchange(_finish, std::nullopt);
  }
  bool IsFinishTaken() const { return _isFinishTaken; }
  bool IsLevelOver() const { return _finish || _isFinishTaken; }

  int StarsBeforeWin = 0;  ///< what the level had, for the window that shows the new ones

 protected:
  bool HandleEvent(const ControllerEvent& event) override {
    if (auto* finish = event.As<FinishPlayfieldEvent>()) _finish = *finish;
    return CoreStateMachine::HandleEvent(event);
  }

 private:
  std::optional<FinishPlayfieldEvent> _finish;
  bool _isFinishTaken = false;
};

}  // namespace Features::Playfield
