/*
 * Ties a child controller that draws the background to the run of marked states. It is created
 * before a marked state executes and let go before one stops, unless the state on top of the stack
 * is marked too. The shared _backgroundController also serves as the flag that one is up, and
 * OnStop hides what is left.
 */
#include "presentation/flows/BackgroundStateMachineDecorator.h"

#include "base/FrameLoop.h"
#include "framework/controllers/RunController.h"

namespace Common {

static bool IsBackgroundState(const ControllerBase& state) {
  return dynamic_cast<const UseBackgroundAttribute*>(&state) != nullptr;
}

Task<> BackgroundStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  auto ready = co_await _backgroundPopupViewPool->KeepReady(token);
  Resources().Attach(ready);
  co_await BaseStateMachineDecorator::OnInitialize(machine, token);
}

Task<> BackgroundStateMachineDecorator::OnBeforeExecute(Ref<ControllerBase> state, const StateStack&) {
  return _backgroundController || !IsBackgroundState(*state) ? Task<>() : ShowBackground();
}

Task<> BackgroundStateMachineDecorator::ShowBackground() {
  // A background that is still hiding may exist beside the new one, so each gets its own key: "1",
  // "2" and so on.
  auto key = std::to_string(++_counterForUniqueChildCreation);
  _backgroundController = Children().Create(_backgroundControllerFabric, key);
  // Hiding may clear the member while Initialize is awaited; the local reference keeps this
  // controller for Execute.
  auto shown = _backgroundController;
  co_await shown->Initialize();
  shown->Execute().Forget();
}

Task<> BackgroundStateMachineDecorator::OnBeforeStop(Ref<ControllerBase> state, const StateStack& stacked) {
  bool nextNeedsIt = stacked.Top()->ControllerType.Is<UseBackgroundAttribute>();
  if (!nextNeedsIt && IsBackgroundState(*state)) TryHideBackground().Forget();
  return {};
}

Task<> BackgroundStateMachineDecorator::TryHideBackground() {
  // Let go of it first: the next marked state gets a new one while this one is still hiding.
  auto background = std::exchange(_backgroundController, nullptr);
  if (!background) co_return;
  // When asked to hide during loading, this waits until ShowBackground has called Execute, so the
  // stop doesn't overtake the start.
  co_await WaitUntil([background] { return background->CurrentState() > ControllerState::Initialized; });
  co_await TryStop(background);
  background->Dispose();
}

Task<> BackgroundStateMachineDecorator::OnStop(bool) { return TryHideBackground(); }

}  // namespace Common
