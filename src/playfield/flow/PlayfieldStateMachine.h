#pragma once
#include "playfield/requests/LevelEndEvents.h"
#include "presentation/flows/CoreStateMachine.h"

namespace Features::Playfield {

/// The flow within a level: play, its popups, its end.
class PlayfieldStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;

  /// How the level has ended, if it has, for the state that acts on it. Levels say it once, perhaps while the menu is
  /// open: it waits here for a state that can act on it.
  std::optional<FinishPlayfieldEvent> TakeFinish() { return std::exchange(_finish, std::nullopt); }

 protected:
  bool HandleEvent(const ControllerEvent& event) override {
    if (auto* finish = event.As<FinishPlayfieldEvent>()) _finish = *finish;
    return CoreStateMachine::HandleEvent(event);
  }

 private:
  std::optional<FinishPlayfieldEvent> _finish;
};

/// The finish that waits at the state's machine; none when there is no such machine.
inline std::optional<FinishPlayfieldEvent> TakeFinish(const ControllerBase& state) {
  auto machine = std::dynamic_pointer_cast<PlayfieldStateMachine>(state.Parent());
  return machine ? machine->TakeFinish() : std::nullopt;
}

}  // namespace Features::Playfield
