#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/repositories/PlayerChange.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "store/offers/clients/PersonalOffersClient.h"
#include "store/offers/personal/PersonalOfferDataProvider.h"
#include "store/offers/personal/PersonalOfferObserver.h"
#include "store/offers/personal/PersonalOffersAnalytics.h"
#include "store/purchase/api/RestoredProducts.h"

namespace Features::Offers {

/// Asks the server for the player's offer, and hands it to the observer once it is ready to be shown. The client never
/// chooses an offer itself.
class PersonalOffersService : public Object, public Common::IBootstrapInitialize, public Compliance::IPlayerTraces {
 public:
  static constexpr int ActiveOffersTriggerLimit = 1;
  static constexpr double TriggerOfferTimeout = 5;  ///< seconds

  struct Needs {
    Ref<Zeb::PersonalOffers::PersonalOffersClient> Client;
    Ref<PersonalOfferObserver> Observer;
    Ref<PersonalOfferBadgeObserver> Badge;
    Ref<PersonalOfferDataProvider> Data;
    Ref<PersonalOffersAnalytics> Analytics;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::ITimeService> Time;
    Many<Common::IRestoredProducts> Restored;
  };
  explicit PersonalOffersService(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void Erase() override;
  /// The two calls below don't ask this.
  bool IsFeatureAvailable() const;

  /// The offer that the trigger has opened, which is then the active one; none leaves the active one as it is.
  Task<OfferRef> TriggerOffer(TriggerPersonalOfferPayload trigger, CancellationToken token);
  /// The offer that is open now. None, also after a failure, removes the active one.
  Task<OfferRef> UpdateActiveOffer(CancellationToken token);

 private:
  Task<std::optional<std::vector<OfferInfo>>> TriggerOfferRequest(TriggerPersonalOfferPayload trigger,
                                                                  CancellationToken token);
  void OnPlayerChanged();
  void OnProductRestored();

  Needs _use;
  CancellationSource _user;  // ends the calls of a former user
  std::vector<Subscription> _subscriptions;
  Ref<ILogger> _logger = GetLogger<PersonalOffersService>();
};

}  // namespace Features::Offers
