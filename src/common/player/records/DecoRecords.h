/*
 * Models the deco store as a tree with DecoStoreStateResponse at the root, holding the items on
 * sale, the progress with its milestones, and the prizes. Nested records are mostly held by value,
 * so copying a response copies its lists too; the meta event and the exchange prize go through
 * Ref. The enums carry fixed numbers, some starting at 1 and one at -1, which decides what an
 * empty initialiser means.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

namespace Common {

enum class DecoStoreStatus { Failed = -1, None, Active, Exchange };
// Starts at 1, so the 0 that Type{} gives matches no enumerator and marks an item whose type was
// not filled in.
enum class DecoItemType { Regular = 1, Meta };
// Counts from 1 as well: State{} is 0, which is not Purchasable.
enum class DecoItemState { Purchasable = 1, Purchased, Claimable, InMetaEvent, Claimed };
enum class DecoItemMetaEventType {
  None,
  Tournament,
  Puzzle,
  Dice,
  Memory,
  OneByOne,
  MyTrail,
  FarmerPass,
};

/// The balance of the event's own currency.
struct DecoCurrencyData {
  std::int32_t EventId = 0, CollectionId = 0, DecoCurrency = 0;
};

struct DecoItemMetaEventData : JsonData {
  DecoItemMetaEventType Type{};
  std::int64_t EventStartTimeSpan = 0, EventEndTimeSpan = 0;
  std::string Name;
  static void Describe(Fields<DecoItemMetaEventData>& f);
};
struct DecoItemData : JsonData {
  std::int32_t DecoId = 0, Cost = 0;
  DecoItemType Type{};
  DecoItemState State{};
  Ref<DecoItemMetaEventData> MetaEventData;
  static void Describe(Fields<DecoItemData>& f);
};
struct DecoItemAutoClaimedData : JsonData {
  std::int32_t DecoId = 0, Progress = 0;
  static void Describe(Fields<DecoItemAutoClaimedData>& f);
};
struct DecoStorePendingPrizeData : JsonData {
  std::int32_t Id = 0;
  std::vector<RewardListData> Rewards;
  static void Describe(Fields<DecoStorePendingPrizeData>& f);
};
struct DecoStoreProgressMilestoneData : JsonData {
  std::int32_t Threshold = 0;
  std::vector<RewardListData> Rewards;
  static void Describe(Fields<DecoStoreProgressMilestoneData>& f);
};
struct DecoStoreProgressData : JsonData {
  std::int32_t Current = 0, Total = 0;
  std::vector<DecoStoreProgressMilestoneData> Milestones;
  static void Describe(Fields<DecoStoreProgressData>& f);
};
/// The event of the deco store, as the server sends it and the device keeps it.
struct DecoStoreStateResponse : JsonData {
  // The empty initialiser gives 0, which is None and not Failed, since Failed is -1.
  DecoStoreStatus Status{};
  std::int32_t DecoCurrency = 0, EventId = 0, CollectionId = 0;
  std::int64_t EndTimeSpan = 0;
  std::vector<DecoItemData> StoreItems;
  DecoStoreProgressData Progress;
  std::vector<DecoStorePendingPrizeData> PendingPrizes;
  std::string BiEventSourceUid;
  Ref<DecoStorePendingPrizeData> ExchangePrize;
  std::vector<DecoItemAutoClaimedData> AutoClaimedItems;
  static void Describe(Fields<DecoStoreStateResponse>& f);
};

}  // namespace Common
