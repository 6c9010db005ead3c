/*
 * Gives the fields of the requests and records their serialized names, and presents the store's
 * balance as a repository of its own. The balance isn't kept twice: reading builds a new record
 * from the store's state, and updating writes into that state.
 */
#include "farm/deco/service/DecoMessages.h"

namespace Features::Deco {

void DecoStoreClaimPrizeRequest::Describe(Fields<DecoStoreClaimPrizeRequest>& f) {
  f("id", &DecoStoreClaimPrizeRequest::Id);
  f("eventId", &DecoStoreClaimPrizeRequest::EventId);
}
void DecoStorePurchaseRequest::Describe(Fields<DecoStorePurchaseRequest>& f) {
  f("decoId", &DecoStorePurchaseRequest::DecoId);
}
void DecoCouponAutoClaimData::Describe(Fields<DecoCouponAutoClaimData>& f) {
  f("decoId", &DecoCouponAutoClaimData::DecoId);
  f("status", &DecoCouponAutoClaimData::Status);
}
void DecoAutoClaimInfo::Describe(Fields<DecoAutoClaimInfo>& f) {
  f("eventId", &DecoAutoClaimInfo::EventId);
  f("coupons", &DecoAutoClaimInfo::Coupons);
}
// This record is kept on the device under these names, so renaming one cuts it off from what was
// saved before.
void DecoClaimedPrize::Describe(Fields<DecoClaimedPrize>& f) {
  f("prize", &DecoClaimedPrize::Prize);
  f("isExchange", &DecoClaimedPrize::IsExchange);
  f("isHandedOut", &DecoClaimedPrize::IsHandedOut);
  f("eventId", &DecoClaimedPrize::EventId);
  f("collectionId", &DecoClaimedPrize::CollectionId);
  f("decoCurrency", &DecoClaimedPrize::DecoCurrency);
  f("sourceUid", &DecoClaimedPrize::SourceUid);
}
void DecoClaimedPrizes::Describe(Fields<DecoClaimedPrizes>& f) { f("prizes", &DecoClaimedPrizes::Prizes); }

Ref<Common::DecoCurrencyData> DecoCurrencyRepository::Get() {
  auto state = _state->Get();
  if (!state) return nullptr;
  // A new object at each call: changing it doesn't change the balance, which takes an Update.
  return std::make_shared<Common::DecoCurrencyData>(state->EventId, state->CollectionId, state->DecoCurrency);
}

// Only the amount is taken over, not the event or collection in data; null sets it to 0. Without a
// store state nothing is written, yet OnUpdated is still raised.
void DecoCurrencyRepository::Update(Ref<Common::DecoCurrencyData> data, Common::RepositoryUpdateReason reason) {
  if (_state->Get()) {
    Common::Update(
        *_state, [&](auto& state) { state.DecoCurrency = data ? data->DecoCurrency : 0; },
        Common::UpdateReasonType::DecoCurrency);
  }
  OnUpdated(reason);
}

}  // namespace Features::Deco
