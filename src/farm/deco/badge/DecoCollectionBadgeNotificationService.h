#pragma once
#include <set>

#include "common/finance/FinanceProcessor.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/service/DecoMessages.h"

namespace Features::Deco {

/// Decides whether the bell of the store's badge rings, and which decorations its tooltip shows.
class DecoCollectionBadgeNotificationService : public Object {
 public:
  DecoCollectionBadgeNotificationService(Ref<IDecoStoreFeature> store, Ref<StoreStateRepository> state,
                                         Ref<Common::IFinanceProcessor> finance)
      : _store(std::move(store)), _state(std::move(state)), _finance(std::move(finance)) {}

  Event<bool> ChangeNotificationState;
  Event<const std::vector<int>&> ShowTooltipRequested;  ///< with the ids of decorations

  // It follows the balance and the store between these two.
  void Initialize();
  void Dispose();

  /// Something can be bought or claimed.
  bool HasNotification() const;
  /// Claimable decorations show once, and again when one is added to them.
  void TryShowTooltipOnMap();
  /// Once a visit, also those that were shown on the map.
  void TryShowTooltipOnFarm();
  void ResetShowTooltipOnFarm() { _isDecoTooltipShownOnFarm = false; }

 private:
  std::vector<int> ClaimableIds() const;
  void ShowTooltip(const std::vector<int>& ids);

  Ref<IDecoStoreFeature> _store;
  Ref<StoreStateRepository> _state;
  Ref<Common::IFinanceProcessor> _finance;
  std::set<int> _decoIdsShown;
  bool _isDecoTooltipShownOnFarm = false;
  Subscription _transactions, _updates;
};

}  // namespace Features::Deco
