#include "store/offers/personal/PersonalOffersService.h"

#include <fmt/format.h>

#include "base/Timeout.h"
#include "store/offers/api/OffersFlags.h"

namespace Features::Offers {

static std::string LogTextOf(const ActivePersonalOfferInfo& offer) {
  auto& info = offer.OfferInfo;
  auto text =
      fmt::format("\n OfferId => {0}\nTriggerId => {1}\nPaymentPageId => {2}\nTimeToEnd => {3}\nOfferType => {4}",
                  info.OfferId, ToJson(info.TriggerId), ToJson(info.PaymentPageId), offer.SecondsLeft(),
                  ToText(PersonalOfferType(info.OfferTypeId.value_or(0))));
  return offer.IsRolling() ? text + fmt::format("\nActiveOptionId => {0}", offer.ActiveOptionId()) : text;
}

Task<> PersonalOffersService::Initialize() {
  _subscriptions.clear();
  _subscriptions.push_back(_use.PlayerChange->Happened.Subscribe(this, &PersonalOffersService::OnPlayerChanged));
  for (auto& queue : _use.Restored) {
    _subscriptions.push_back(
        queue->ProductTransactionRestored.Subscribe(this, &PersonalOffersService::OnProductRestored));
  }
  _subscriptions.push_back(_use.Badge->BadgeClicked.Subscribe(this, [this] {
    if (auto offer = _use.Observer->ActiveOffer()) _use.Analytics->BadgeClicked(offer->OfferInfo);
  }));
  return {};
}

bool PersonalOffersService::IsFeatureAvailable() const {
  return _use.Flags->IsActiveFeature(Common::FeaturesID::PersonalOffers) && _use.Online->IsOnline();
}

void PersonalOffersService::Erase() {
  std::exchange(_user, {}).Cancel();
  _use.Observer->RemoveActiveOffer();
}

void PersonalOffersService::OnPlayerChanged() {
  _logger->Debug("User was changed. Reload service started");
  Erase();
  UpdateActiveOffer({}).Forget();
}

void PersonalOffersService::OnProductRestored() {
  _logger->Debug("Some product has been recovered");
  if (!IsFeatureAvailable()) return;
  _logger->Debug("Update active offer after recovering");
  UpdateActiveOffer({}).Forget();
}

Task<std::optional<std::vector<OfferInfo>>> PersonalOffersService::TriggerOfferRequest(
    TriggerPersonalOfferPayload trigger, CancellationToken token) {
  try {
    auto request = _use.Client->TriggerOffersAsync(int(trigger.Trigger), {}, {}, ActiveOffersTriggerLimit, token);
    co_return co_await WithTimeout(std::move(request), TriggerOfferTimeout, Clock::Scaled);
  } catch (const std::exception& error) {
    _logger->Information("Error triggering offers:\n" + std::string(error.what()));
  }
  _use.Analytics->PersonalOfferTriggerFailed(LoadingPersonalOfferStatus::Undefined, trigger, {});
  co_return std::nullopt;
}

Task<OfferRef> PersonalOffersService::TriggerOffer(TriggerPersonalOfferPayload trigger, CancellationToken token) {
  using enum PersonalOfferTriggerResult;
  token = GetLinkedToken(token, _user.Token());
  double startTime = _use.Time->GetCurrentTime();
  auto offers = co_await TriggerOfferRequest(trigger, token);
  if (!offers || offers->empty()) {
    _use.Analytics->PersonalOfferTriggerProcessed(startTime, offers ? NoOffer : Failed);
    co_return nullptr;
  }
  auto [status, offer] = co_await _use.Data->TryLoadOfferData(offers->front(), token);
  if (!offer) _use.Analytics->PersonalOfferTriggerFailed(status, trigger, offers->front());
  _use.Analytics->PersonalOfferTriggerProcessed(startTime, offer ? Triggered : Failed);
  if (offer) {
    _logger->Debug("Offer triggered successfully:" + LogTextOf(*offer));
    _use.Observer->ReplaceActiveOffer(offer);
  }
  co_return offer;
}

Task<OfferRef> PersonalOffersService::UpdateActiveOffer(CancellationToken token) {
  token = GetLinkedToken(token, _user.Token());
  _logger->Information("Updating active offer");
  std::vector<OfferInfo> offers;
  try {
    offers = co_await _use.Client->GetActiveOffersAsync({}, token);
  } catch (const Error& error) {
    _logger->Information("Error updating offers:\n" + std::string(error.what()));
  }
  token.ThrowIfCancelled();
  if (!offers.empty()) {
    auto [status, offer] = co_await _use.Data->TryLoadOfferData(offers.front(), token);
    if (offer) {
      _logger->Debug("Offer updated successfully:" + LogTextOf(*offer));
      _use.Observer->UpdateOffer(offer);
      co_return offer;
    }
    _use.Analytics->PersonalOfferGetActiveOfferFailed(status, offers.front());
  }
  _use.Observer->RemoveActiveOffer();
  co_return nullptr;
}

}  // namespace Features::Offers
