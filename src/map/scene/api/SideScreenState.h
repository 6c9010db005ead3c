#pragma once
#include "base/Log.h"
#include "engine/app/Lifecycle.h"
#include "framework/controllers/RunController.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/popups/FailurePopupController.h"

namespace Common {

/// A visit of a screen beside the map, such as an album or a game. It runs states of its own until these lead to
/// another root state. Whatever fails, the visit ends on the map, or where WayBack leads.
///
///   class RootAlbumStateImplementation : public SideScreenState<RootAlbumState> {
///     Task<> OnInitialize(CancellationToken token) override { return Open(OpenScreen(GetCancellationToken(token))); }
template <class TDoor = RootState<>, class TMachine = CoreStateMachine>
class SideScreenState : public TDoor {
 public:
  struct ScreenNeeds {
    Factory<TMachine> Machine;
    Factory<FailurePopupController> FailurePopup;
    Factory<RootMapState> Map;
  };

 protected:
  explicit SideScreenState(ScreenNeeds needs) : _screen(std::move(needs)) {}

  /// The task puts the screen together, and gives the states that run on it, the first one last: none when there is
  /// nothing to show.
  Task<> Open(Task<std::vector<StackEntry>> screen) {
    try {
      auto states = co_await std::move(screen);
      if (states.empty()) co_return;
      _machine = this->Children().Create(_screen.Machine);
      co_await _machine->Initialize(std::move(states));
    } catch (const OperationCanceled&) {
      throw;
    } catch (...) {  // the player is told when the loader has gone
      _failure = std::current_exception();
    }
  }
  /// The screen could not be opened or had nothing to show, or its states have ended without saying where to go. The
  /// player is told before the visit ends.
  virtual Task<> AfterFailure(CancellationToken token) {
    return this->Children().RunToDispose(_screen.FailurePopup, {}, {.Token = std::move(token)});
  }
  bool HasFailed() const { return _failure || _machine; }

  virtual StackInstruction WayBack() { return ToMap(GoToMapFlowType::GoToMap); }

  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    RunMachine(this->GetCancellationToken(token)).Forget();
    return WaitForAnswer(this->Answer, std::move(token));
  }
  // The record of another account is taken over on the map.
  bool HandleEvent(const ControllerEvent& event) override {
    if (!event.As<MainGameSessionRestartEvent>()) return TDoor::HandleEvent(event);
    this->Complete(ToMap(GoToMapFlowType::SignIn));
    return true;
  }
  Task<> OnStop(bool isForced) override {
    if (_machine) co_await TryStop(_machine, isForced);
  }
  /// Ends the states that run on the screen; the visit goes on to where the entry leads.
  void LeaveFor(StackEntry next) {
    if (_machine) _machine->ShowNow(std::move(next));
  }

 private:
  Task<> RunMachine(CancellationToken token) {
    try {
      if (_machine && !_failure) co_await _machine->Execute(token);
    } catch (...) {
      _failure = std::current_exception();
    }
    // The network's calls end before the screen does, and with them the states that wait for one.
    if (Engine::Lifecycle::Current().IsQuitting()) co_return;
    if (token.IsCancelled() || this->Answer.IsDone()) co_return;
    StackEntry next = _machine && !_failure && _machine->Result().Value ? _machine->Result().Value->Entry : nullptr;
    if (next && !next->IsGoBack) {
      if (!next->IsExitControllerInfo()) this->Complete(next);  // after a plain exit the game restarts or quits
      co_return;
    }
    if (HasFailed()) this->Logger().Error("The screen has failed", _failure);
    try {
      co_await AfterFailure(token);
    } catch (const std::exception&) {  // the controller has logged it; the way back stays open without words
    }
    if (!token.IsCancelled() && !this->Answer.IsDone()) this->Complete(WayBack());
  }
  StackEntry ToMap(GoToMapFlowType flow) const {
    return StateMachineTools::GoTo(_screen.Map).WithPayload(EnteringMap(flow));
  }

  ScreenNeeds _screen;
  Ref<TMachine> _machine;
  std::exception_ptr _failure;
};

}  // namespace Common
