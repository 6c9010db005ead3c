#include "farm/deco/states/DecoStorePrizeStates.h"

#include "farm/deco/api/DecoAddressableNames.h"

namespace Features::Deco {

namespace PrizeKeys = DecoAddressableNames;

Task<> DecoStoreMilestoneCollectionState::OnOpen(CancellationToken token) {
  bool isFinal = _store->GetProgressInfo().IsFinalPrizeNext();
  return OpenPrize(
      PrizeNeeds().Prizes->OfMilestone(Payload()),
      isFinal ? PrizeKeys::DecoStoreFinalPrizeCollectionPopupKey : PrizeKeys::DecoStorePrizeCollectionPopupKey,
      _popup->OwnerLink(), token);
}

Task<> DecoStoreMilestoneCollectionState::OnShow(CancellationToken token) {
  auto gift = co_await _popup->ProgressBarView().ShakeFirstBox(_store->GetProgressInfo(), token);
  co_await View().Present(Rewards(), gift, token);
}

Task<> DecoStoreMilestoneCollectionState::OnFail(Outcome, CancellationToken) {
  Complete(StateMachineTools::Exit());
  return {};
}

Task<> DecoStoreExchangePrizeCollectionStateImplementation::OnOpen(CancellationToken token) {
  auto prize = PrizeNeeds().Prizes->OfExchange();
  if (!prize) co_return GoToPreviousState();
  auto icon = co_await GetDecoCurrencyIcon(Assets(), prize->CollectionId, token);
  co_await OpenPrize(*prize, PrizeKeys::DecoExchangePopupKey, Payload(), token);
  View().Setup(icon, prize->DecoCurrency);
}

Task<> DecoStoreExchangePrizeCollectionStateImplementation::OnShow(CancellationToken token) {
  return View().Present(Rewards(), nullptr, token);
}

Task<> DecoStoreExchangePrizeCollectionStateImplementation::OnFail(Outcome, CancellationToken) {
  GoToPreviousState();
  return {};
}

}  // namespace Features::Deco
