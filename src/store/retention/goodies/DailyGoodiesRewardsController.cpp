/*
 * Draws the gifts of a day from three configurations and reports when one of these changes.
 * DrawGifts picks the bonuses by weight, then gives each a multiplier and a level cost, and
 * UpdateReward turns these into an amount. The controller draws only from valid configurations and
 * afterwards turns power-ups into credits if their feature is off.
 */
#include "store/retention/goodies/DailyGoodiesRewardsController.h"

#include <algorithm>
#include <cmath>

#include "common/random/WeightedPick.h"
#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"

namespace Features::DailyGoodies {

using Common::RewardsData;
using Common::SkuId;

// Pairs each counted gift with the field that holds its amount. A sku that is neither here nor
// CreditsFactor leaves the rewards unchanged.
static constexpr std::pair<SkuId, std::int32_t RewardsData::*> kCountedGifts[] = {
    {SkuId::FreeWild, &RewardsData::Wilds},
    {SkuId::FreeUndo, &RewardsData::Undos},
    {SkuId::FreeRound, &RewardsData::FreeRounds},
    {SkuId::FreePlus5, &RewardsData::Plus5},
    {SkuId::PowerUpRemoveCards, &RewardsData::RemoveCardsAtStart},
    {SkuId::PowerUpClearPlayables, &RewardsData::ClearPlayables},
    {SkuId::PowerUpWildDrop, &RewardsData::WildDrop},
    {SkuId::PowerUpRemoveValueChangers, &RewardsData::ValueChangerRemover},
    {SkuId::PowerUpRemoveCodeBreakers, &RewardsData::CodeBreakRemover},
    {SkuId::PowerUpRemoveBombs, &RewardsData::SuicideRemover},
    {SkuId::DoubleCredits, &RewardsData::DoubleCredits},
};

// Keeps the order of the entries, so an index drawn from the weights also finds its entry.
template <class T>
static std::vector<int> WeightsOf(const std::vector<T>& entries) {
  std::vector<int> weights;
  for (auto& entry : entries) weights.push_back(entry.Weight);
  return weights;
}

// The credits factor ignores the level cost, while counted gifts are divided by it and rounded up:
// value 3, cost 2 and multiplier 1.5 give 2.25, so 3 pieces. Amounts are set, not added.
static void UpdateReward(RewardsData& gifts, SkuId sku, double value, double levelCost, double multiplier) {
  if (sku == SkuId::CreditsFactor) gifts.CreditsFactor = value * multiplier;
  for (auto [kind, amount] : kCountedGifts) {
    // Single precision keeps a quotient that is whole but for rounding from becoming one piece more.
    if (kind == sku) gifts.*amount = Common::RoundToInt32(std::ceil(float(value / levelCost * multiplier)));
  }
}

RewardsData DrawGifts(const DailyGoodiesDailyData& day, const DailyGoodiesLevelCostConfigData& levelCosts,
                      const DailyGoodiesMultiplierConfigData& multipliers, IRandom& random) {
  auto bonusWeights = WeightsOf(day.Bonuses);
  std::vector<int> selected;
  while (int(selected.size()) < day.Quantity) {
    int index = Common::GetRandomPositiveIndexNoReplacement(random, bonusWeights);
    // No bonus is left to draw, so a day may give fewer gifts than its Quantity.
    if (index < 0) break;
    selected.push_back(day.Bonuses[size_t(index)].SkuId);
  }

  RewardsData gifts;
  auto multiplierWeights = WeightsOf(multipliers.Entries);
  for (int sku : selected) {
    // A gift without a multiplier left, or without a level cost of its own, counts with 1 instead.
    int index = Common::GetRandomPositiveIndexNoReplacement(random, multiplierWeights);
    auto cost = std::ranges::find(levelCosts.Entries, sku, &DailyGoodiesLevelCostData::SkuId);
    UpdateReward(gifts, SkuId(sku), day.Value, cost == levelCosts.Entries.end() ? 1 : cost->LevelCost,
                 index < 0 ? 1 : multipliers.Entries[size_t(index)].Multiplier);
  }
  return gifts;
}

DailyGoodiesRewardsController::DailyGoodiesRewardsController(Needs needs) : _use(std::move(needs)) {
  // The event says only that something changed, not that it is valid; listeners have to ask
  // CanGetRewards.
  auto tell = [this](auto&) { ConfigsUpdated(); };
  _changes.push_back(_use.Configs.Days->OnChange(tell));
  _changes.push_back(_use.Configs.LevelCosts->OnChange(tell));
  _changes.push_back(_use.Configs.Multipliers->OnChange(tell));
}

bool DailyGoodiesRewardsController::CanGetRewards() const {
  auto& configs = _use.Configs;
  return Validate(*configs.Days->CurrentValue()) && Validate(*configs.LevelCosts->CurrentValue()) &&
         Validate(*configs.Multipliers->CurrentValue());
}

RewardsData DailyGoodiesRewardsController::GetRewardsForDay(int day) {
  // Also protects the lookup below, whose result is dereferenced at once: the day must be one that
  // FindDay finds.
  if (!CanGetRewards()) return {};
  auto& configs = _use.Configs;
  auto gifts = DrawGifts(*configs.Days->CurrentValue()->FindDay(day), *configs.LevelCosts->CurrentValue(),
                         *configs.Multipliers->CurrentValue(), *_use.Random);
  if (!_use.PowerUps->IsEnabledPowerUpsFeature()) {
    Common::ConvertPowerUpsToCredits(gifts, _use.LevelCost->GetLastLevelCostInCredits());
  }
  return gifts;
}

}  // namespace Features::DailyGoodies
