#include "farm/deco/states/DecoStorePopupStates.h"

#include "farm/deco/api/DecoAddressableNames.h"

namespace Features::Deco {

namespace Keys = DecoAddressableNames;

StackEntry WayToPlay::Take(Common::GoToMapFlowType flow) {
  auto wayToMap = _level->Take(flow);  // also makes the latest level the current one
  return _screen->Current() == "Farm" ? wayToMap : StateMachineTools::Exit(_proposal).WithoutPayload();
}

Task<> DecoStoreInfoPopupState::OnOpen(CancellationToken token) {
  auto state = _state->Get();
  if (!state) co_return GoToPreviousState();
  auto icon = co_await GetDecoCurrencyIcon(Assets(), state->CollectionId, token);
  co_await OpenWindow(Keys::DecoStoreInfoPopupKey, Payload(), token);
  View().Setup(state->DecoCurrency, icon);
  OnTap(View().ActionButtonClicked, [this] { Complete(_play->Take(Common::GoToMapFlowType::ExitFromDecoStoreInfo)); });
}

Task<> DecoStoreCollectionPreviewPopupState::OnOpen(CancellationToken token) {
  auto state = _state->Get();
  if (!state) co_return GoToPreviousState();
  co_await OpenWindow(Keys::GetDecoStoreCollectionPreviewPopupKey(state->CollectionId), _popup->OwnerLink(), token);
}

Task<> DecoStoreLowOnCurrencyPopupState::OnOpen(CancellationToken token) {
  auto state = _use.State->Get();
  if (!state) co_return GoToPreviousState();
  Logger().Information(
      fmt::format("Not enough deco currency. Current {}, cost {}", state->DecoCurrency, Payload().Cost));
  _use.Analytics->SendImpression(DecoCollectionEventNames::NotEnoughCurrencyImpression);
  auto icon = co_await GetDecoCurrencyIcon(Assets(), state->CollectionId, token);
  co_await OpenWindow(Keys::GetLowOnCurrencyPopupKey(state->CollectionId), _use.Popup->OwnerLink(), token);
  View().Setup(state->DecoCurrency, icon);
  OnTap(View().ActionButtonClicked,
        [this] { Complete(_use.Play->Take(Common::GoToMapFlowType::ExitFromFarmOutOfGems)); });
}

}  // namespace Features::Deco
