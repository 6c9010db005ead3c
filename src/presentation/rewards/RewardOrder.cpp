/*
 * Puts rewards into display order and decides whose icon keeps its native size. Both sorts look up
 * an index for the kind in a fixed list and let a multimap do the ordering, but each has its own
 * list.
 */
#include "presentation/rewards/RewardOrder.h"

namespace Common {

// What isn't listed comes first.
template <class K>
static int IndexIn(std::initializer_list<std::pair<K, int>> order, K kind) {
  auto found = std::ranges::find(order, kind, &std::pair<K, int>::first);
  return found == order.end() ? 0 : found->second;
}

// Sorting uses only how the indices compare, so the jump from 17 to 28 has no effect on the order.
int GetIndexByRewardSku(RewardSkuId kind) {
  using enum RewardSkuId;
  return IndexIn({{Gems, 1},
                  {FreeRoundsMode1, 2},
                  {FreeRoundsMode2, 3},
                  {FreeRoundsMode3, 4},
                  {FreeWild, 5},
                  {FreePlus5, 6},
                  {FreeUndo, 7},
                  {TurboHarvest, 8},
                  {DoubleCredits, 9},
                  {PowerUpRemoveCards, 10},
                  {PowerUpClearPlayables, 11},
                  {PowerUpWildDrop, 12},
                  {PowerUpRemoveValueChangers, 13},
                  {PowerUpRemoveCodeBreakers, 14},
                  {PowerUpRemoveBombs, 15},
                  {CropMasterExtraPicks, 16},
                  {DiceQuestDice, 17},
                  {NarrativeEnergy, 28}},
                 kind);
}

// Gems aren't listed here and so share index 0 with Credits, while the other list gives them 1.
// The power-ups differ too: PowerUpRemoveCards is 12 here and 10 there.
int GetIndexBySKU(SkuId sku) {
  using enum SkuId;
  return IndexIn({{FreeRound, 2},
                  {FreeRoundsMode2, 3},
                  {FreeRoundsMode3, 4},
                  {FreeWild, 5},
                  {FreePlus5, 6},
                  {FreeUndo, 7},
                  {TurboHarvest, 8},
                  {DoubleCredits, 9},
                  {PowerUpClearPlayables, 10},
                  {PowerUpWildDrop, 11},
                  {PowerUpRemoveCards, 12},
                  {PowerUpRemoveBombs, 13},
                  {PowerUpRemoveCodeBreakers, 14},
                  {PowerUpRemoveValueChangers, 15},
                  {NarrativeEnergy, 16},
                  {DiceQuestDice, 17},
                  {MissionPoints, 31}},
                 sku);
}

// A multimap keeps what has the same index in the order in which it came.
RewardList GetSortedRewards(RewardList rewards) {
  std::multimap<int, Ref<IReward>> sorted;
  for (auto& reward : rewards) sorted.emplace(GetIndexByRewardSku(reward->Kind), reward);
  // The multimap holds exactly as many entries as the list, so copying over the old elements needs
  // no resizing. The list came by value, so the caller's own order is untouched.
  std::ranges::copy(sorted | std::views::values, rewards.begin());
  return rewards;
}

SkuAmounts GetSortedRewardsData(const SkuAmounts& rewards) {
  std::multimap<int, SkuAmounts::value_type> sorted;
  for (auto& entry : rewards) sorted.emplace(GetIndexBySKU(entry.first), entry);
  SkuAmounts result;
  for (auto& [sku, amount] : sorted | std::views::values) result[sku] = amount;
  return result;
}

bool NeedToUseNativeSize(RewardSkuId kind) {
  // A kind that has no SkuId keeps its native size.
  auto sku = ToSkuIdSafe(kind);
  return !sku || NeedUseNativeSize(*sku);
}
bool NeedUseNativeSize(SkuId sku) {
  // The range follows the order in which SkuId declares its values, so an enumerator placed
  // between these two power-ups loses its native size as well.
  return sku != SkuId::Credits && (sku < SkuId::PowerUpRemoveCards || sku > SkuId::PowerUpRemoveBombs);
}

}  // namespace Common
