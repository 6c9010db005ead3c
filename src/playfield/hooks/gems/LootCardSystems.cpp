/*
 * Deals gem amounts to random cards at the start of a level, grants them as the cards are played
 * and pays a bonus when the finish is requested. The running total lives on the play field: it is
 * set to zero first, raised by each collected card and read for the bonus. Card gems are granted
 * at once, so the finish pays only the bonus. The price mode chooses the configuration; without
 * one there is neither loot nor bonus.
 */
#include "playfield/hooks/gems/LootCardSystems.h"

#include "common/random/WeightedPick.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/finish/LevelEnd.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::LootCard {

/// The level's own views show the gems, so no meter moves.
static void Grant(Common::IFinanceProcessor& finance, int gems) {
  // A bonus can come to nothing, and then no transaction is made.
  if (gems <= 0) return;
  Ref<Common::IReward> reward = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Gems, gems);
  finance.Process(reward, Common::SkuChangeSource::InLevel, false);
}

InitializeLootCardSystem::InitializeLootCardSystem(LevelLootNeeds loot, Ref<IRandom> random)
    : _loot(std::move(loot)),
      _random(std::move(random)),
      _cards(_loot.PlayField->GetGroup(M::AllOf(M::PlayfieldCard).AnyOf(M::ClassicCard, M::BigCard))) {}

void InitializeLootCardSystem::Initialize() {
  auto& playField = *_loot.PlayField;
  // Set before the configuration is checked, so these values exist in a level without loot too.
  playField.ReplaceAccumulatedGems(0);
  playField.ReplaceAccumulatedGemsBonus(0, 0);
  playField.ReplaceAccumulatedGemsPromotion(0, 0);
  auto config = _loot.Config();
  if (!config) return;

  // With a range of 3 to 5 the draw may give 5; on a board with 4 fitting cards that becomes 4.
  // The clamp keeps the index into shuffled within bounds.
  int count = std::clamp(_random->Next(config->MinGemsLootCards, config->MaxGemsLootCards + 1), 0, _cards.Count());
  auto loots = Common::GetRandomElements(config->LootCards, count, *_random);
  std::vector<std::pair<double, PlayFieldEntity*>> shuffled;
  // A random key for each card, then a sort by key, gives a random order. Each card stands in it
  // once, so none gets two loots.
  for (auto& card : _cards) shuffled.emplace_back(_random->NextDouble(), &card);
  std::ranges::sort(shuffled, {}, [](auto& entry) { return entry.first; });
  for (size_t i = 0; i < loots.size(); ++i) shuffled[i].second->AddLootCard(loots[i].GemsAmount);
}

AccumulateGemsSystem::AccumulateGemsSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).Added()}),
      _playField(playField),
      _finance(std::move(finance)) {}

void AccumulateGemsSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    int gems = card.lootCard().Gems;
    // Makes Filter refuse the card if it is played again. The gem lessons wait for this flag too.
    card.isLootCardCollected(true);
    _playField->ReplaceAccumulatedGems(Extensions::AccumulatedGems(*_playField) + gems);
    Grant(*_finance, gems);
  }
}

// The order counts: the base takes PlayField before loot is moved, and _config is read from the
// member _loot, which is declared ahead of it.
FinishLevelGemsBonusRewardSystem::FinishLevelGemsBonusRewardSystem(
    LevelLootNeeds loot, Ref<Common::IFinanceProcessor> finance, Ref<GemsAccumulation::IGemsPromotionService> promotion)
    : ReactiveEcsSystemController(loot.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _loot(std::move(loot)),
      _config(_loot.Config()),
      _finance(std::move(finance)),
      _promotion(std::move(promotion)) {}

void FinishLevelGemsBonusRewardSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& playField = *_loot.PlayField;
  // Filter has made sure that _config is set.
  auto bonus = CalculateGemsBonus(*_config, Extensions::AccumulatedGems(playField), Extensions::IsWon(playField),
                                  Extensions::StarsGained(playField), _promotion->GetPromotionPercentage(_loot.Mode()));
  playField.ReplaceAccumulatedGemsBonus(bonus.Plain, bonus.Multiplier);
  // Granted already contains the plain part. With 40 plain and 50 granted, the promotion is
  // recorded as 10, and 50 is paid in one go.
  playField.ReplaceAccumulatedGemsPromotion(bonus.PromotionPercentage, bonus.Granted - bonus.Plain);
  Grant(*_finance, bonus.Granted);
}

LootCardEventSystem::LootCardEventSystem(LevelLootNeeds loot, Ref<Data::LevelPropertyBase> deal,
                                         Ref<Farm::IFarmAnalytics> analytics)
    : ReactiveEcsSystemController(loot.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _loot(std::move(loot)),
      _deal(std::move(deal)),
      _analytics(std::move(analytics)) {}

void LootCardEventSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto config = _loot.Config();
  if (!config) return;
  // A lost level counts as 0 stars, whatever was gained, and the multiplier is reported for that.
  int stars = Extensions::IsWon(*_loot.PlayField) ? Extensions::StarsGained(*_loot.PlayField) : 0;
  _analytics->SendUserConfig({int(config->LootCards.size()), config->NoStarsMultiplier, config->OneStarMultiplier,
                              config->TwoStarsMultiplier, config->ThreeStarsMultiplier,
                              config->GetStarsMultiplier(stars), _loot.Mode()});
}

}  // namespace Features::Playfield::LootCard
