/*
 * Ties the members of the deco store records to their JSON keys, one Describe for each record. The
 * response is the root: its Describe names the item, progress, prize and auto-claim records, whose
 * own Describe functions cover the nested objects. The key strings are the contract with stored
 * and received data, so a member can be renamed freely but a key cannot. Several keys differ from
 * their member's name.
 */
#include "common/player/records/DecoRecords.h"

namespace Common {

void DecoItemMetaEventData::Describe(Fields<DecoItemMetaEventData>& f) {
  f("type", &DecoItemMetaEventData::Type);
  // The key speaks of a timestamp and the member of a span; both names mean this one value.
  f("eventStartTs", &DecoItemMetaEventData::EventStartTimeSpan);
  f("eventEndTs", &DecoItemMetaEventData::EventEndTimeSpan);
  f("name", &DecoItemMetaEventData::Name);
}
void DecoItemData::Describe(Fields<DecoItemData>& f) {
  f("decoId", &DecoItemData::DecoId);
  f("cost", &DecoItemData::Cost);
  f("type", &DecoItemData::Type);
  f("state", &DecoItemData::State);
  f("metaEvent", &DecoItemData::MetaEventData);
}
void DecoItemAutoClaimedData::Describe(Fields<DecoItemAutoClaimedData>& f) {
  f("decoId", &DecoItemAutoClaimedData::DecoId);
  f("progress", &DecoItemAutoClaimedData::Progress);
}
void DecoStorePendingPrizeData::Describe(Fields<DecoStorePendingPrizeData>& f) {
  f("id", &DecoStorePendingPrizeData::Id);
  f("rewards", &DecoStorePendingPrizeData::Rewards);
}
void DecoStoreProgressMilestoneData::Describe(Fields<DecoStoreProgressMilestoneData>& f) {
  f("threshold", &DecoStoreProgressMilestoneData::Threshold);
  f("rewards", &DecoStoreProgressMilestoneData::Rewards);
}
void DecoStoreProgressData::Describe(Fields<DecoStoreProgressData>& f) {
  f("current", &DecoStoreProgressData::Current);
  f("total", &DecoStoreProgressData::Total);
  f("milestones", &DecoStoreProgressData::Milestones);
}
void DecoStoreStateResponse::Describe(Fields<DecoStoreStateResponse>& f) {
  f("status", &DecoStoreStateResponse::Status);
  // The balance has the longer key here, while the member is plain DecoCurrency.
  f("decoCurrencyAmount", &DecoStoreStateResponse::DecoCurrency);
  f("eventId", &DecoStoreStateResponse::EventId);
  f("collectionId", &DecoStoreStateResponse::CollectionId);
  // Shares its key with the end time of an item's meta event; the two stay apart because they sit
  // in different JSON objects.
  f("eventEndTs", &DecoStoreStateResponse::EndTimeSpan);
  f("storeElements", &DecoStoreStateResponse::StoreItems);
  f("progress", &DecoStoreStateResponse::Progress);
  f("pendingPrizes", &DecoStoreStateResponse::PendingPrizes);
  f("biEventSourceUid", &DecoStoreStateResponse::BiEventSourceUid);
  f("exchangePrize", &DecoStoreStateResponse::ExchangePrize);
  f("autoClaimedItems", &DecoStoreStateResponse::AutoClaimedItems);
}

}  // namespace Common
