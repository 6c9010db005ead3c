#pragma once
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/flows/MenuDoors.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/shop/api/StoreChain.h"

namespace Features::Store {

/// Rises from the shop after a purchase. Every store that is open above hears it: a coupon opens one inside another.
class CloseStoreEvent : public AnonymousControllerEvent {};

class StoreStateMachine : public Common::CoreStateMachine {
 public:
  using CoreStateMachine::CoreStateMachine;
};

/// One visit to the store: runs the states of StoreChain, then goes where the request says.
class StoreRootStateImplementation : public Common::StoreRootState {
 public:
  StoreRootStateImplementation(Factory<StoreStateMachine> machine, Joined<StoreChain> chain,
                               Ref<Offers::InAppTriggerNotifier> inApps)
      : _machineFactory(std::move(machine)), _chain(std::move(chain)), _inApps(std::move(inApps)) {}

 private:
  Task<> OnInitialize(Common::RequestStoreStateEvent request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Factory<StoreStateMachine> _machineFactory;
  Joined<StoreChain> _chain;
  Ref<Offers::InAppTriggerNotifier> _inApps;
  Ref<StoreStateMachine> _machine;
  Ref<Common::StorePopupResult> _result = std::make_shared<Common::StorePopupResult>();
  StackInstruction _backAfterClose, _backAfterSuccess;
};

}  // namespace Features::Store
