#pragma once
#include "common/data/StorePopupResult.h"
#include "framework/states/StateChain.h"
#include "presentation/flows/CommonRequests.h"

// The states of one visit to the store. Each decides by itself whether it has something to show, and goes back when it
// is done. A feature's installer fills its rows:
//
//   JoinStoreChain<MppState>(container, "MppState", [](const StoreVisit& visit) { return MppStatePayload{...}; });
namespace Features::Store {

struct StoreVisit {
  Common::RequestStoreStateEvent Request;
  Ref<const Common::StorePopupResult> Result;  ///< set by the time the states below the shop run
};

enum class StoreChainCondition { Always, OutsideOfLevels, WithOfferPreview };

struct StoreChainRow {
  std::string_view Name;
  StoreChainCondition When = StoreChainCondition::Always;
};

/// The rows stand from the bottom of the stack on, so the last row runs first. A state that exits ends the visit; where
/// it exits to a state, the screen that opened the store exits there too.
struct StoreChain {
  using Visit = StoreVisit;
  using Entry = IChainEntry<StoreVisit>;
  static constexpr StoreChainRow Rows[] = {
      {"CommonPurchaseInApps", StoreChainCondition::OutsideOfLevels},
      {"LuckyWheelState"},
      {"MppState"},
      {"ClosedPaymentPageOffer"},
      {"StorePurchaseInApps", StoreChainCondition::OutsideOfLevels},
      {"StorePopupState"},
      {"OutOfCreditsOffer", StoreChainCondition::WithOfferPreview},
  };
};

/// Fills a row with a state that is bound elsewhere.
template <class TState>
void JoinStoreChain(Container& container, JoinPlace<StoreChain> row,
                    std::function<typename TState::ArgsType(const StoreVisit&)> makePayload) {
  JoinStateChain<StoreChain, TState>(container, row, std::move(makePayload));
}

}  // namespace Features::Store
