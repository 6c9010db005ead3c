#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "store/offers/personal/PersonalOfferData.h"

namespace Features::Offers {

/// Holds the one active offer. Each event is raised after the change that it tells of.
class PersonalOfferObserver : public Object {
 public:
  Event<OfferRef> OfferActivated, OfferUpdated, OfferRemoved;

  /// May be none.
  OfferRef ActiveOffer() const { return _activeOffer; }
  void ReplaceActiveOffer(OfferRef offer);
  void RemoveActiveOffer();
  /// The same offer is only refreshed; another one takes the active one's place.
  void UpdateOffer(OfferRef offer);

 private:
  OfferRef _activeOffer;
};

struct PersonalOfferBadgeObserver : Object {
  Event<> BadgeClicked;
};

/// Counts the active offer's time down, and removes the offer at its end.
class PersonalOfferTimer : public Object, public Common::IBootstrapInitialize {
 public:
  PersonalOfferTimer(Ref<PersonalOfferObserver> offers, Ref<Common::ITimeService> time,
                     Ref<Common::ITickerProvider> ticker)
      : _offers(std::move(offers)), _time(std::move(time)), _ticker(std::move(ticker)) {}

  Task<> Initialize() override;

 private:
  void OnTick();

  Ref<PersonalOfferObserver> _offers;
  Ref<Common::ITimeService> _time;
  Ref<Common::ITickerProvider> _ticker;
  double _activeOfferExpirationTime = 0;
  Subscription _activated, _ticks;
};

}  // namespace Features::Offers
