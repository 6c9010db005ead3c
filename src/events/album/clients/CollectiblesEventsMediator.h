/*
 * Hands the pushes of the collectibles services to listeners as typed events, each wrapped with
 * the means to confirm it. The mediator gets its adapter at construction, and its disposal runs
 * from the destructor at the latest. The two completion payloads carry rewards as a BundleResult,
 * while the three send payloads carry a tree of collectibles, their sets and the items in them.
 * Each record names its fields in a static Describe.
 */
#pragma once
#include "base/Disposables.h"
#include "base/Event.h"
#include "events/album/clients/CollectiblesRecords.h"
#include "net/realtime/messaging/IMessagingAdapter.h"

namespace Zeb::Collectibles {

struct SkuResult {
  std::int32_t SkuId = 0;
  CustomValues SkuData;
  float RewardResult = 0;
  std::string Status;
  static void Describe(Fields<SkuResult>& f);
};
struct BundleResult {
  std::int32_t BundleId = 0;
  std::vector<SkuResult> SkuResults;
  static void Describe(Fields<BundleResult>& f);
};

struct CollectibleItem {
  std::string Id, Name, Description, Type;
  std::int32_t Rareness = 0;
  bool Tradable = false;
  std::int32_t Amount = 0;
  // Empty is distinct from a time of 0, so test for a value before reading it.
  std::optional<std::int64_t> ViewedTs;
  static void Describe(Fields<CollectibleItem>& f);
};
struct CollectibleSet {
  std::string Id, Name, Description, Type;
  std::int64_t EndTs = 0;
  std::vector<CollectibleItem> ItemsData;
  static void Describe(Fields<CollectibleSet>& f);
};
struct Collectible {
  std::string CollectibleId, Name, Description, Type;
  std::int64_t EndTs = 0;
  std::vector<CollectibleSet> SetsData;
  static void Describe(Fields<Collectible>& f);
};

struct CompletedSetPayload {
  std::string ActionId, ActionName, SetId;
  // The type is written with its namespace because the member has the same name and would
  // otherwise change what BundleResult means inside the struct, which compilers may refuse.
  Zeb::Collectibles::BundleResult BundleResult;
  static void Describe(Fields<CompletedSetPayload>& f);
};
struct CompletedCollectiblePayload {
  std::string ActionId, ActionName, CollectibleId;
  Zeb::Collectibles::BundleResult BundleResult;
  static void Describe(Fields<CompletedCollectiblePayload>& f);
};
struct SendLootboxPayload {
  std::string ActionId, LootBoxId, EventType, EventTypeSource;
  std::vector<Collectible> ReceivedStructure;
  static void Describe(Fields<SendLootboxPayload>& f);
};
struct SendItemsPayload {
  std::string ActionId, ActionName;
  std::vector<Collectible> ReceivedStructure;
  static void Describe(Fields<SendItemsPayload>& f);
};
struct SendPackPayload {
  std::string ActionId, PackId, EventType, EventTypeSource;
  std::vector<Collectible> ReceivedStructure;
  static void Describe(Fields<SendPackPayload>& f);
};

/// Tells of what the collectibles services push. A push that no handler confirms comes again in the next run.
class CollectiblesEventsMediator : public Object, public IDisposable {
 public:
  template <class T>
  using Pushed = Event<const MessagingAdapter::EventWithConfirmation<T>&>;

  explicit CollectiblesEventsMediator(const Ref<MessagingAdapter::IMessagingAdapter>& adapter);
  // Names the class in the call because virtual dispatch no longer reaches derived classes from a
  // destructor. An owner may have called Dispose before, so Dispose has to bear a second run.
  ~CollectiblesEventsMediator() override { CollectiblesEventsMediator::Dispose(); }
  void Dispose() override;

  Pushed<CompletedSetPayload> SetCompleted;
  Pushed<CompletedCollectiblePayload> CollectibleCompleted;
  Pushed<SendLootboxPayload> LootboxReceived;
  Pushed<SendItemsPayload> ItemsFromAdminReceived;
  Pushed<SendPackPayload> PackReceived;

 private:
  std::vector<Ref<IDisposable>> _subscriptions;
};

}  // namespace Zeb::Collectibles
