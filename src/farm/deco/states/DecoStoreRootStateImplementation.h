/*
 * Declares the visit's root state and the countdown it starts as a child. The root state owns the
 * popup, the loader and the inner machine, and hands the popup to the machine's states through the
 * holder. The countdown follows the ticker and the state repository by itself once it has its
 * view. SortInTutorialOrder is shared with the tutorial state, so that the item put in front here
 * is the same one the tutorial offers.
 */
#pragma once
#include "common/finance/meters/TransactionAnimationController.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "farm/deco/api/DecoStoreRequests.h"
#include "farm/deco/service/DecoItems.h"
#include "farm/deco/service/DecoPrizes.h"
#include "farm/deco/service/DecoStoreFeature.h"
#include "farm/deco/states/DecoStoreEndStates.h"
#include "farm/deco/states/DecoStoreRequests.h"
#include "farm/deco/states/DecoStoreTutorialState.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/farm/requests/FarmCommonNetworkStateBase.h"

namespace Features::Deco {

using DecoStoreHolder = ObjectHolderAcrossControllersChildren<DecoStorePopupView>;

/// Counts the event down on the store's sign.
class DecoStoreTimerController : public Controller<Ref<Common::AnimatedTimerView>> {
 public:
  DecoStoreTimerController(Ref<Common::ITickerProvider> ticker, Ref<IDecoStoreFeature> store,
                           Ref<StoreStateRepository> state)
      : _ticker(std::move(ticker)), _store(std::move(store)), _state(std::move(state)) {}

 private:
  Task<> OnInitialize(Ref<Common::AnimatedTimerView> timerView, CancellationToken token) override;
  // Has nothing to wait for; the updates come from the listeners set up in OnInitialize.
  Task<> Running(CancellationToken) override { return {}; }
  // With false the state is set at once, as for the first drawing; ticks and repository updates
  // pass true.
  void UpdateTimer(bool isAnimated);

  Ref<Common::ITickerProvider> _ticker;
  Ref<IDecoStoreFeature> _store;
  Ref<StoreStateRepository> _state;
  // Empty until OnInitialize has run; UpdateTimer does nothing while it is.
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Ref<Farm::FarmTimeFormatConverter> _format = std::make_shared<Farm::FarmTimeFormatConverter>();
};

/// One visit to the store: asks for its state, builds the window and runs the store's own machine. Its answer leads
/// back to the screen that has opened the store, or on to the farm or the map.
class DecoStoreRootStateImplementation : public Farm::FarmCommonNetworkStateBase<DecoStoreRootState, StatePackage>,
                                         public Common::OpensViews {
 public:
  struct Needs {
    Farm::AnyNetworkState::NetworkNeeds Network;
    Ref<StoreStateRepository> State;
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreService> Service;
    Ref<DecoStoreAutoClaimService> AutoClaims;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<DecoPrizes> Prizes;
    Ref<DecoCollectionAnalytics> Analytics;
    Ref<Common::ITimeService> Time;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::IFeatureProvider> Features;
    Ref<Missions::IFarmerPassFacade> Pass;
    Ref<Common::TransactionAnimationController> Meters;
    // Gives the opened popup to the child states, for as long as the binding made in CreatePopup
    // is held.
    Ref<DecoStoreHolder> Holder;
    Factory<Common::ElasticLoaderController> Loader;
    Factory<DecoStoreTimerController> Timer;
    Factory<DecoStoreStateMachine> Machine;
    Factory<DecoStoreCoreState> Core;
    Factory<DecoStorePrizeCheckState> PrizeCheck;
    Factory<DecoStoreTutorialState> Tutorial;
    Factory<DecoStoreEndEventFlowState> EndOfEvent;
  };
  // The base is initialised first and reads Network while needs is still whole.
  explicit DecoStoreRootStateImplementation(Needs needs)
      : FarmCommonNetworkStateBase(needs.Network), _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Engine::Link<Engine::Node> parent, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<StatePackage> SendRequest(CancellationToken token) override { return _use.Service->GetState(std::move(token)); }
  Task<> OnSuccess(StatePackage package, CancellationToken token) override;
  Task<> OnFail(Outcome package, CancellationToken token) override;
  // The state brings its own loader, which stays from OnInitialize until the window is ready or
  // the request has failed.
  bool IsNeedLoader() const override { return false; }

  Task<> HideLoader();
  Task<> CreatePopup(CancellationToken token);
  Task<> CreateItems(Engine::Sprite currency, CancellationToken token);
  // Needs _popup, under whose item root the new card is made.
  Task<Ref<DecoStoreItemView>> CreateItem(Common::DecoItemData item, Engine::Sprite currency,
                                          Common::ViewTemplate<DecoStoreItemView> card, CancellationToken token);
  Common::DecoItemState ShownStateOf(const Common::DecoItemData& item) const;
  bool IsLive(Common::DecoItemMetaEventType eventType) const;
  // The status and its text are chosen together, so the card can't show one without the other.
  Task<std::pair<DecoCouponStatus, std::string>> CouponOf(Common::DecoItemData item) const;
  std::vector<StackEntry> FirstStates() const;

  Needs _use;
  Engine::Link<Engine::Node> _parent;
  // Null before OnInitialize is done and again once HideLoader has taken it.
  Ref<ControllerBase> _loader;
  // Set in CreatePopup and null before; the methods that fill or show the window rely on it.
  Ref<DecoStorePopupView> _popup;
};

/// Puts the cheapest item that can be bought in front; the others keep their order.
std::vector<Common::DecoItemData> SortInTutorialOrder(std::vector<Common::DecoItemData> items);

}  // namespace Features::Deco
