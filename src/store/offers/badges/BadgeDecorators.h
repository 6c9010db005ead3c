#pragma once
#include "framework/states/BaseStateMachineDecorator.h"
#include "store/offers/api/InAppStates.h"
#include "store/offers/messages/InAppObservers.h"
#include "store/offers/personal/states/RootPersonalOfferState.h"

// A tap on a badge opens its popup while the hub is alone on the map; at any other time it does nothing.

namespace Features::Offers {

class ShowInAppStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  ShowInAppStateMachineDecorator(Ref<InAppsBadgeObserver> clicks, Factory<RootInAppState> root)
      : _clicks(std::move(clicks)), _root(std::move(root)) {}

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

  Ref<InAppsBadgeObserver> _clicks;
  Factory<RootInAppState> _root;
};

class ShowPersonalOfferStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  ShowPersonalOfferStateMachineDecorator(Ref<PersonalOfferObserver> offers, Ref<PersonalOfferBadgeObserver> clicks,
                                         Factory<RootPersonalOfferState> root)
      : _offers(std::move(offers)), _clicks(std::move(clicks)), _root(std::move(root)) {}

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override;

  Ref<PersonalOfferObserver> _offers;
  Ref<PersonalOfferBadgeObserver> _clicks;
  Factory<RootPersonalOfferState> _root;
};

}  // namespace Features::Offers
