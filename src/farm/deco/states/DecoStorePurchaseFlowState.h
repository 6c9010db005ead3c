/*
 * Declares the state that buys one item. The base class runs the request and calls back with its
 * outcome, while this class supplies the request itself and the ending for each outcome. The popup
 * it animates is the one the root state has opened and bound before the machine was made.
 */
#pragma once
#include "common/finance/meters/TransactionAnimation.h"
#include "farm/deco/service/DecoStoreService.h"
#include "farm/deco/states/DecoStoreEndStates.h"
#include "farm/deco/states/DecoStoreRequests.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/farm/requests/FarmCommonNetworkStateBase.h"

namespace Features::Deco {

/// Has the server sell an item, or hand out one whose coupon the player has. The balance is the one of its answer.
class DecoStorePurchaseFlowState
    : public Farm::FarmCommonNetworkStateBase<KeepsPayload<State<Common::DecoItemData>>, PurchasePackage> {
 public:
  struct Needs {
    Farm::AnyNetworkState::NetworkNeeds Network;
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreService> Service;
    Ref<DecoStorePopupView> Popup;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<DecoCollectionAnalytics> Analytics;
    Factory<DecoStorePlacementState> Placement;
    Factory<DecoStorePrizeCheckState> PrizeCheck;
  };
  // The base is initialised before _use, so it reads Network before needs is moved from.
  explicit DecoStorePurchaseFlowState(Needs needs)
      : FarmCommonNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // Sends just the item's id; the price on the card is not passed on.
  Task<PurchasePackage> SendRequest(CancellationToken token) override {
    return _use.Service->Purchase(Payload().DecoId, std::move(token));
  }
  Task<> OnSuccess(PurchasePackage package, CancellationToken token) override;
  Task<> OnFail(Outcome package, CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Deco
