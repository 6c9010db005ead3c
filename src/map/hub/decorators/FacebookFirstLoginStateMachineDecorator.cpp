/*
 * Offers the credits popup at three moments: at the start, when the bonus service gives notice,
 * and after a state has stopped. All of them go through TryShowAddCreditsPopup, which does nothing
 * without a reward or while a switch is pending.
 */
#include "map/hub/decorators/FacebookFirstLoginStateMachineDecorator.h"

namespace Common {

Task<> FacebookFirstLoginStateMachineDecorator::OnInitialize(IStackController* machine, CancellationToken token) {
  // Awaited first, since the next call already uses the base's _stackController.
  co_await BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  TryShowAddCreditsPopup();
  Subscriptions().Attach(
      _bonus->RewardReceived.Subscribe(this, &FacebookFirstLoginStateMachineDecorator::TryShowAddCreditsPopup));
}

Task<> FacebookFirstLoginStateMachineDecorator::OnAfterStop(Ref<ControllerBase>, const StateStack&) {
  TryShowAddCreditsPopup();
  return {};
}

void FacebookFirstLoginStateMachineDecorator::TryShowAddCreditsPopup() {
  auto reward = _bonus->AvailableRewardData();
  if (!reward || _stackController->HasPendingSwitch()) return;
  bool isAlone = _stackController->StackSize() == 1;
  // Doesn't queue a second popup behind one that is still on the stack.
  if (!isAlone && _stackController->ContainsByType(ClassId::Of<AddCreditsPopupState>())) return;
  _bonus->OnRewardStarted();
  auto popup = StateMachineTools::GoTo(_addCreditsPopup)
                   .WithPayload(RequestAddCreditsPopupStateEvent::GetFacebookFirstLoginDataRequest(
                       _overlayCanvas->Transform(), reward->Amount));
  if (isAlone) {
    _stackController->ShowNow(std::move(popup));
  } else {
    _stackController->AddStateAsNext(std::move(popup));
  }
}

}  // namespace Common
