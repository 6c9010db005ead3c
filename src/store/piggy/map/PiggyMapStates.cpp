#include "store/piggy/map/PiggyMapStates.h"

namespace Features::Piggy {

static StackEntry GoToPiggy(const Factory<PiggyState>& piggy, PiggyPopupRequestSource source) {
  return StateMachineTools::GoTo(piggy).IgnoreInHistory().WithPayload(RequestPiggyState(source));
}

bool PiggyHubPart::HandleEvent(const ControllerEvent& event) {
  auto* request = event.As<RequestPiggyState>();
  if (request) Complete(GoToPiggy(_piggy, request->PiggyPopupSource));
  return request != nullptr;
}

StackEntry OpenPiggyPopupAction::Make() {
  return _facade->IsPiggyFeatureEnabled() ? GoToPiggy(_piggy, PiggyPopupRequestSource::InApp) : nullptr;
}

Task<StackInstruction> PiggyMaxedOutAnimationState::RunningForResult(CancellationToken token) {
  auto record = _use.Progress->Get();
  bool isDue = _use.Facade->IsPiggyFeatureEnabled() && _use.Facade->IsPiggyActive() && record->IsCapReached &&
               !record->HasPlayerSeenFatPiggy && _use.Figure->HasView();
  if (!isDue) co_return GoBack();

  co_await _use.Figure->RunSlimToFatAnimation(token);
  token.ThrowIfCancelled();
  _use.Figure->Initialize(PiggyOnMapState::Fat, false);
  Common::Update(*_use.Progress, [](auto& stored) { stored.HasPlayerSeenFatPiggy = true; });
  co_return GoToPiggy(_use.Popup, PiggyPopupRequestSource::FatteningMap);
}

Task<StackInstruction> PiggyPurchaseRecoveryState::RunningForResult(CancellationToken) {
  if (!_progress->Get()->WasPurchaseAnimationStarted) co_return GoBack();
  Common::Update(*_progress, [](auto& record) { record.WasPurchaseAnimationStarted = false; });
  co_return GoTo(_popup).WithPayload(GetPiggyPurchaseInterruptedRequest(_canvas->OwnerLink()));
}

}  // namespace Features::Piggy
