#include "store/offers/personal/states/RootPersonalOfferState.h"

#include "store/offers/personal/states/ShowPersonalOfferPopupState.h"
#include "store/offers/personal/states/TriggerStates.h"

namespace Features::Offers {

Task<> RootPersonalOfferState::OnInitialize(PersonalOfferRootPayload payload, CancellationToken token) {
  _isOutOfCredits = std::holds_alternative<TriggerOutOfCreditsOfferRootPayload>(payload);
  _use.Receipt->IsAnySuccessfulPayment = false;
  auto first = std::visit([this](auto& kind) { return FirstStateOf(kind); }, payload);
  if (!first) return {};
  _machine = Children().Create(_use.Machine);
  return _machine->Initialize({first}, std::move(token));
}

Task<StackInstruction> RootPersonalOfferState::RunningForResult(CancellationToken token) {
  if (_machine) co_await _machine->Execute(token);
  co_return (_isOutOfCredits && _use.Receipt->IsAnySuccessfulPayment) ? Exit() : GoBack();
}

// No state of the machine stays in its history: one that fails must not lead back to another.

StackEntry RootPersonalOfferState::FirstStateOf(const TriggerLoginOfferRootPayload&) {
  return GoTo(_use.Login, "").IgnoreInHistory().WithoutPayload();
}

StackEntry RootPersonalOfferState::FirstStateOf(const ResumePersonalOfferPayload&) {
  bool wasAwayForLong = _use.Resume->IsCooldownTriggered();
  _use.Resume->ResetTimer();
  return wasAwayForLong ? FirstStateOf(TriggerLoginOfferRootPayload()) : nullptr;
}

StackEntry RootPersonalOfferState::FirstStateOf(const TriggerBackToLobbyOfferRootPayload&) {
  return FirstStateOf(TriggerPersonalOfferPayload{PersonalOfferTrigger::BackToLobby});
}

StackEntry RootPersonalOfferState::FirstStateOf(const TriggerPersonalOfferPayload& payload) {
  return GoTo(_use.Trigger, "").IgnoreInHistory().WithPayload(payload);
}

StackEntry RootPersonalOfferState::FirstStateOf(const TriggerClosedPaymentPageOfferRootPayload& payload) {
  if (payload.StorePopupResult->IsSuccessfulPayment) return nullptr;
  return FirstStateOf(
      TriggerPersonalOfferPayload{PersonalOfferTrigger::UserClosedPaymentPage, Common::PurchaseSourceType::SHOP_CLOSE});
}

StackEntry RootPersonalOfferState::FirstStateOf(const ShowPersonalOfferPopupRootPayload& payload) {
  return GoTo(_use.Popup, "").IgnoreInHistory().WithPayload(payload.Offer);
}

}  // namespace Features::Offers
