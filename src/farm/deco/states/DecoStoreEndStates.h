#pragma once
#include "common/lifecycle/IRootStateTracker.h"
#include "farm/deco/service/DecoStoreFeature.h"
#include "farm/deco/states/DecoStorePrizeStates.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmScreen.h"
#include "framework/controllers/ObjectHolder.h"

// The steps of the store's machine that show nothing themselves.

namespace Features::Deco {

/// Sends the player through every prize that waits, one after the other.
class DecoStorePrizeCheckState : public State<> {
 public:
  DecoStorePrizeCheckState(Ref<StoreStateRepository> state, Factory<DecoStoreMilestoneCollectionState> prize)
      : _state(std::move(state)), _prize(std::move(prize)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Ref<StoreStateRepository> _state;
  Factory<DecoStoreMilestoneCollectionState> _prize;
};

/// Tells the farm of the items, and leaves the store for the place where they are put up.
class DecoStorePlacementStateImplementation : public DecoStorePlacementState {
 public:
  struct Needs {
    Ref<Common::IRootStateTracker> Screen;
    Ref<Farm::SeasonProgressRepository> Farm;
    Joined<Farm::FarmStates> FarmStates;
    Factory<Common::RootFarmState> RootFarm;
    Ref<ObjectHolderAcrossControllersChildren<Common::RequestFarmStateEvent::Costs>> Costs;
  };
  explicit DecoStorePlacementStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(std::vector<Common::DecoItemData> items, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// Works off the ended event: first each item that the server has granted, then the prizes, then the way to the farm.
/// It comes again after each prize and goes on where the stored records stand.
class DecoStoreEndEventFlowState : public State<> {
 public:
  struct Needs {
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreAutoClaimService> AutoClaims;
    Ref<StoreStateRepository> State;
    Ref<DecoStorePopupView> Popup;
    Factory<DecoStorePrizeCheckState> PrizeCheck;
    Factory<DecoStorePlacementState> Placement;
  };
  explicit DecoStoreEndEventFlowState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Deco
