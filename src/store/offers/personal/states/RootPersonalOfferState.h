#pragma once
#include <variant>

#include "common/data/StorePopupResult.h"
#include "framework/states/State.h"
#include "presentation/flows/CoreStateMachine.h"
#include "store/offers/personal/LoginOffers.h"
#include "store/offers/personal/PersonalOfferObserver.h"

namespace Features::Offers {

class LoginPersonalOfferState;
class ShowPersonalOfferPopupState;
class TriggerPersonalOfferState;

struct TriggerLoginOfferRootPayload {
  bool operator==(const TriggerLoginOfferRootPayload&) const = default;
};

/// A login if the game has been in the background for long.
struct ResumePersonalOfferPayload {
  bool operator==(const ResumePersonalOfferPayload&) const = default;
};

struct TriggerBackToLobbyOfferRootPayload {
  bool operator==(const TriggerBackToLobbyOfferRootPayload&) const = default;
};

/// Before the shop, which doesn't open if the offer is bought.
struct TriggerOutOfCreditsOfferRootPayload : TriggerPersonalOfferPayload {};

/// After the shop, unless it has sold something.
struct TriggerClosedPaymentPageOfferRootPayload {
  Ref<const Common::StorePopupResult> StorePopupResult;
  bool operator==(const TriggerClosedPaymentPageOfferRootPayload&) const = default;
};

struct ShowPersonalOfferPopupRootPayload {
  OfferRef Offer;
  bool operator==(const ShowPersonalOfferPopupRootPayload&) const = default;
};

using PersonalOfferRootPayload =
    std::variant<TriggerLoginOfferRootPayload, ResumePersonalOfferPayload, TriggerBackToLobbyOfferRootPayload,
                 TriggerOutOfCreditsOfferRootPayload, TriggerClosedPaymentPageOfferRootPayload,
                 ShowPersonalOfferPopupRootPayload>;

/// What the popups of the running flow have sold.
struct PersonalOfferPurchaseReceipt : Object {
  bool IsAnySuccessfulPayment = false;
};

class PersonalOffersStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Runs the machine in which an offer is asked for and shown.
class RootPersonalOfferState : public State<PersonalOfferRootPayload> {
 public:
  struct Needs {
    Factory<PersonalOffersStateMachine> Machine;
    Factory<LoginPersonalOfferState> Login;
    Factory<TriggerPersonalOfferState> Trigger;
    Factory<ShowPersonalOfferPopupState> Popup;
    Ref<PersonalOfferResumeCooldown> Resume;
    Ref<PersonalOfferPurchaseReceipt> Receipt;
  };
  explicit RootPersonalOfferState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(PersonalOfferRootPayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  // The machine's first state; none when there is nothing to do.
  StackEntry FirstStateOf(const TriggerLoginOfferRootPayload& payload);
  StackEntry FirstStateOf(const ResumePersonalOfferPayload& payload);
  StackEntry FirstStateOf(const TriggerBackToLobbyOfferRootPayload& payload);
  StackEntry FirstStateOf(const TriggerPersonalOfferPayload& payload);
  StackEntry FirstStateOf(const TriggerClosedPaymentPageOfferRootPayload& payload);
  StackEntry FirstStateOf(const ShowPersonalOfferPopupRootPayload& payload);

  Needs _use;
  Ref<PersonalOffersStateMachine> _machine;
  bool _isOutOfCredits = false;
};

}  // namespace Features::Offers
