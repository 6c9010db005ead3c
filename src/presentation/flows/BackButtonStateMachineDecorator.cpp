/*
 * Looks for the back key at every frame update and hands it to the state that last came to
 * execution, if that is an IBackButtonProcessor. OnInitialize attaches the check and
 * OnBeforeExecute remembers the state. A second, independent decorator clears the badges aligner
 * after a state has stopped.
 */
#include "presentation/flows/BackButtonStateMachineDecorator.h"

#include "base/FrameLoop.h"
#include "engine/input/Input.h"
#include "framework/states/State.h"

namespace Common {

Task<> BackButtonStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  Subscriptions().Attach(FrameLoop::Main().Attach(FramePoint::Update, [this] { CheckIfQuitMenuButtonIsPressed(); }));
  return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
}

Task<> BackButtonStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase> state, const StateStack&) {
  _currentController = std::move(state);
  return {};
}

void BackButtonStateMachineDecorator::CheckIfQuitMenuButtonIsPressed() {
  if (!Engine::Input::Exists() || !Engine::Input::Current().WentDown(Engine::Key::Back)) return;
  if (_blackoutMaintenanceActivityProvider->IsBlackoutMaintenanceActive()) return;
  auto keep = Self(this);
  auto state = _currentController;  // the key may end it, and this decorator too
  auto* processor = dynamic_cast<IBackButtonProcessor*>(state.get());
  // The state is remembered before it executes and is not forgotten when it stops, so this check
  // keeps the key from one that hasn't begun or has ended.
  if (!processor || state->CurrentState() != ControllerState::Running) return;
  try {
    processor->OnBackKeyPressed();
  } catch (...) {  // the key goes on working
    Logger().Error("Back key in '" + state->FullName() + "'", std::current_exception());
  }
}

Task<> BadgeAlignersStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  _badgesAlignerFacade->ClearBadgesAligner();
  return {};
}

}  // namespace Common
