/*
 * Turns the messages pushed about collectibles into typed events. The Describe methods tie JSON
 * keys to fields, nested from album to sets to items, and the mediator subscribes one event to
 * each message type. A message is passed on together with its confirmation, which the mediator
 * never gives itself: that is left to the event's subscribers. Dispose ends the subscriptions.
 */
#include "events/album/clients/CollectiblesEventsMediator.h"

namespace Zeb::Collectibles {

void SkuResult::Describe(Fields<SkuResult>& f) {
  f("skuId", &SkuResult::SkuId);
  f("skuData", &SkuResult::SkuData);
  f("rewardResult", &SkuResult::RewardResult);
  f("status", &SkuResult::Status);
}
void BundleResult::Describe(Fields<BundleResult>& f) {
  f("bundleId", &BundleResult::BundleId);
  f("skuResults", &BundleResult::SkuResults);
}
void CollectibleItem::Describe(Fields<CollectibleItem>& f) {
  // The key is "itemId" while the field is plain Id; sets do the same with "setId". Renaming a
  // field is harmless, changing a key loses the value.
  f("itemId", &CollectibleItem::Id);
  f("name", &CollectibleItem::Name);
  f("description", &CollectibleItem::Description);
  f("type", &CollectibleItem::Type);
  f("rareness", &CollectibleItem::Rareness);
  f("tradable", &CollectibleItem::Tradable);
  f("amount", &CollectibleItem::Amount);
  f("viewedTs", &CollectibleItem::ViewedTs);
}
void CollectibleSet::Describe(Fields<CollectibleSet>& f) {
  f("setId", &CollectibleSet::Id);
  f("name", &CollectibleSet::Name);
  f("description", &CollectibleSet::Description);
  f("type", &CollectibleSet::Type);
  f("endTs", &CollectibleSet::EndTs);
  f("itemsData", &CollectibleSet::ItemsData);
}
void Collectible::Describe(Fields<Collectible>& f) {
  f("collectibleId", &Collectible::CollectibleId);
  f("name", &Collectible::Name);
  f("description", &Collectible::Description);
  f("type", &Collectible::Type);
  f("endTs", &Collectible::EndTs);
  f("setsData", &Collectible::SetsData);
}
void CompletedSetPayload::Describe(Fields<CompletedSetPayload>& f) {
  f("actionId", &CompletedSetPayload::ActionId);
  f("actionName", &CompletedSetPayload::ActionName);
  f("setId", &CompletedSetPayload::SetId);
  f("bundleResult", &CompletedSetPayload::BundleResult);
}
void CompletedCollectiblePayload::Describe(Fields<CompletedCollectiblePayload>& f) {
  f("actionId", &CompletedCollectiblePayload::ActionId);
  f("actionName", &CompletedCollectiblePayload::ActionName);
  f("collectibleId", &CompletedCollectiblePayload::CollectibleId);
  f("bundleResult", &CompletedCollectiblePayload::BundleResult);
}
void SendLootboxPayload::Describe(Fields<SendLootboxPayload>& f) {
  f("actionId", &SendLootboxPayload::ActionId);
  f("lootBoxId", &SendLootboxPayload::LootBoxId);
  f("eventType", &SendLootboxPayload::EventType);
  f("eventTypeSource", &SendLootboxPayload::EventTypeSource);
  // Holds whole albums with sets and items, the same structure as in the items and pack payloads,
  // so a change to Collectible affects all three.
  f("receivedStructure", &SendLootboxPayload::ReceivedStructure);
}
void SendItemsPayload::Describe(Fields<SendItemsPayload>& f) {
  f("actionId", &SendItemsPayload::ActionId);
  f("actionName", &SendItemsPayload::ActionName);
  f("receivedStructure", &SendItemsPayload::ReceivedStructure);
}
void SendPackPayload::Describe(Fields<SendPackPayload>& f) {
  f("actionId", &SendPackPayload::ActionId);
  f("packId", &SendPackPayload::PackId);
  f("eventType", &SendPackPayload::EventType);
  f("eventTypeSource", &SendPackPayload::EventTypeSource);
  f("receivedStructure", &SendPackPayload::ReceivedStructure);
}

CollectiblesEventsMediator::CollectiblesEventsMediator(const Ref<MessagingAdapter::IMessagingAdapter>& adapter) {
  // Checked before the first subscription, so a failure leaves nothing to undo.
  if (!adapter) throw ArgumentNull("messagingAdapter");
  // T follows from the event that is passed, so the payload type needn't be named and can't differ
  // from the event's.
  auto subscribe = [&]<class T>(const char* type, Pushed<T>& event) {
    // The handler keeps a reference to an event of this object, so the mediator must stay in its
    // place, and subscriptions must end before it goes.
    _subscriptions.push_back(adapter->SubscribeWithConfirmation<T>(
        type, [&event](const MessagingAdapter::EventWithConfirmation<T>& pushed) { event(pushed); }));
  };
  subscribe("infra.collectibles.complete-set-notification", SetCompleted);
  subscribe("infra.collectibles.complete-collectible-notification", CollectibleCompleted);
  subscribe("infra.collectibles.send-lootbox-notification", LootboxReceived);
  subscribe("infra.collectibles.send-items-notification", ItemsFromAdminReceived);
  subscribe("infra.collectibles.send-pack-notification", PackReceived);
}

void CollectiblesEventsMediator::Dispose() {
  // The list is emptied before anything is disposed, so a second call, even one from within a
  // disposal, finds nothing left and no subscription is disposed twice.
  for (auto& subscription : std::exchange(_subscriptions, {})) subscription->Dispose();
}

}  // namespace Zeb::Collectibles
