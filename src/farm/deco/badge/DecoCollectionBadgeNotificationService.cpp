/*
 * Turns changes of the balance and of the store's state into a yes or no for the bell, and picks
 * the claimable decorations for a tooltip. Both subscriptions work the answer out anew, so
 * listeners can get the same value several times in a row. Map and farm share one set of ids
 * already shown, so a tooltip on the farm also counts as seen on the map.
 */
#include "farm/deco/badge/DecoCollectionBadgeNotificationService.h"

namespace Features::Deco {

using Common::RewardSkuId;

void DecoCollectionBadgeNotificationService::Initialize() {
  _transactions = _finance->TransactionProcessed.Subscribe(this, [this](const Common::ITransaction& transaction) {
    if (transaction.Kind == RewardSkuId::DecoCurrency || transaction.Kind == RewardSkuId::DecoCoupon)
      ChangeNotificationState(HasNotification());
  });
  _updates = _state->OnUpdated.Subscribe(
      this, [this](const Common::RepositoryUpdateReason&) { ChangeNotificationState(HasNotification()); });
}

void DecoCollectionBadgeNotificationService::Dispose() {
  _transactions.Dispose();
  _updates.Dispose();
}

bool DecoCollectionBadgeNotificationService::HasNotification() const {
  auto state = _state->Get();
  return state && std::ranges::any_of(state->StoreItems, [&](auto& item) {
           using enum Common::DecoItemState;
           return item.State == Claimable || (item.State == Purchasable && _finance->IsEnough(Common::PriceWithAmount(
                                                                               RewardSkuId::DecoCurrency, item.Cost)));
         });
}

std::vector<int> DecoCollectionBadgeNotificationService::ClaimableIds() const {
  std::vector<int> ids;
  if (auto state = _state->Get()) {
    for (auto& item : state->StoreItems) {
      if (item.State == Common::DecoItemState::Claimable) ids.push_back(item.DecoId);
    }
  }
  return ids;
}

void DecoCollectionBadgeNotificationService::ShowTooltip(const std::vector<int>& ids) {
  if (ids.empty()) return;
  _decoIdsShown.insert(ids.begin(), ids.end());
  ShowTooltipRequested(ids);
}

void DecoCollectionBadgeNotificationService::TryShowTooltipOnMap() {
  // With 3 and 5 already shown, a newly claimable 7 brings up all three; an empty list passes the
  // check and shows nothing.
  if (!_store->IsFeatureAvailable()) return;
  auto ids = ClaimableIds();
  if (!std::ranges::all_of(ids, [&](int id) { return _decoIdsShown.contains(id); })) ShowTooltip(ids);
}

void DecoCollectionBadgeNotificationService::TryShowTooltipOnFarm() {
  // The availability test comes first, so that a closed store doesn't use up the one showing of
  // this visit.
  if (!_store->IsFeatureAvailable() || std::exchange(_isDecoTooltipShownOnFarm, true)) return;
  ShowTooltip(ClaimableIds());
}

}  // namespace Features::Deco
