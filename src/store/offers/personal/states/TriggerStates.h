#pragma once
#include "common/player/records/UnsyncedData.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/offers/personal/LoginOffers.h"
#include "store/offers/personal/PersonalOffersService.h"

namespace Features::Offers {

class ShowPersonalOfferPopupState;

/// Asks the server for an offer, unless one is active, and goes to its popup.
class TriggerPersonalOfferState : public KeepsPayload<State<TriggerPersonalOfferPayload>> {
 public:
  /// Seconds before the loader comes. Most triggers bring no offer, and say so sooner.
  static constexpr double LoaderDelay = 0.4;

  struct Needs {
    Ref<PersonalOffersService> Offers;
    Ref<PersonalOfferObserver> Observer;
    Factory<ShowPersonalOfferPopupState> Popup;
    Factory<Common::ElasticLoaderWithBackgroundController> Loader;
    Ref<Common::IOverlayCanvas> Overlay;
  };
  explicit TriggerPersonalOfferState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

/// Shows the offer that is still active, or triggers one for the first or a later login of the day.
class LoginPersonalOfferState : public State<> {
 public:
  struct Needs {
    Ref<PersonalOfferObserver> Observer;
    Factory<TriggerPersonalOfferState> Trigger;
    Factory<ShowPersonalOfferPopupState> Popup;
    Ref<Common::IRepository<PersonalOffersData>> Logins;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::ITimeService> Time;
  };
  explicit LoginPersonalOfferState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Offers
