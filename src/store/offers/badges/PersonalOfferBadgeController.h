/*
 * Specializes the skinned badge for the personal offer. The controller keeps no offer of its own
 * but asks the shared observer each time, so the look and the countdown come from the offer active
 * at that moment. The view only formats the time.
 */
#pragma once
#include "store/offers/badges/SkinnedBadge.h"
#include "store/offers/personal/PersonalOfferObserver.h"

namespace Features::Offers {

class PersonalOfferBadgeView : public SkinnedBadgeView {
 public:
  static void Describe(Fields<PersonalOfferBadgeView>& f) { f.Base<SkinnedBadgeView>(); }

 private:
  std::string FormatTime(double seconds) const override;
};

/// The badge of the active offer.
class PersonalOfferBadgeController : public SkinnedBadgeController {
 public:
  PersonalOfferBadgeController(BadgeNeeds badge, Ref<PersonalOfferObserver> offers,
                               Ref<PersonalOfferBadgeObserver> clicks)
      : SkinnedBadgeController(std::move(badge), "PersonalOfferBadge", Common::BadgeType::PersonalOffers),
        _offers(std::move(offers)),
        _clicks(std::move(clicks)) {}

 private:
  Task<> Running(CancellationToken token) override;
  Task<Look> LoadLook(OfferAssetsProvider& downloads, CancellationToken token) override;
  // Called only while the shown badge matches the last named offer, so there is an active one.
  double SecondsLeft() const override { return double(_offers->ActiveOffer()->SecondsLeft()); }
  // Passes no offer along; the listener looks up the active one itself.
  void OnBadgeClicked() override { _clicks->BadgeClicked(); }

  Ref<PersonalOfferObserver> _offers;
  Ref<PersonalOfferBadgeObserver> _clicks;
};

}  // namespace Features::Offers
