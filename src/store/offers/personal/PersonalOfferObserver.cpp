/*
 * Holds the active offer and counts its time down. An activation fixes the moment of expiry; each
 * tick writes the seconds left into the offer, announces the update and removes the offer once
 * less than a second remains.
 */
#include "store/offers/personal/PersonalOfferObserver.h"

namespace Features::Offers {

void PersonalOfferObserver::ReplaceActiveOffer(OfferRef offer) {
  // Listeners hear that the old offer is gone before they hear of the new one.
  RemoveActiveOffer();
  _activeOffer = offer;
  OfferActivated(offer);
}

void PersonalOfferObserver::RemoveActiveOffer() {
  if (auto removed = std::exchange(_activeOffer, nullptr)) OfferRemoved(removed);
}

void PersonalOfferObserver::UpdateOffer(OfferRef offer) {
  // A refresh under the same id doesn't raise OfferActivated, so the timer keeps its expiry time.
  // Another id raises removal, activation and then the update.
  if (_activeOffer && _activeOffer->Id() == offer->Id()) {
    _activeOffer = offer;
  } else {
    ReplaceActiveOffer(offer);
  }
  OfferUpdated(offer);
}

Task<> PersonalOfferTimer::Initialize() {
  _activated = _offers->OfferActivated.Subscribe(this, [this](OfferRef offer) {
    _activeOfferExpirationTime = _time->GetCurrentTime() + double(offer->SecondsLeft());
  });
  _ticks = _ticker->TickElapsed.Subscribe(this, &PersonalOfferTimer::OnTick);
  return {};
}

void PersonalOfferTimer::OnTick() {
  auto offer = _offers->ActiveOffer();
  if (!offer) return;
  // Computed from the fixed expiry, so late ticks add no drift. Fractions are cut: 59.7 seconds
  // left become 59, and 0.7 become 0, which removes the offer.
  offer->OfferInfo.TimeToFinishInSec =
      std::int64_t(std::clamp(_activeOfferExpirationTime - _time->GetCurrentTime(), 0.0, 1e12));
  _offers->UpdateOffer(offer);
  if (offer->SecondsLeft() < 1) _offers->RemoveActiveOffer();
}

}  // namespace Features::Offers
