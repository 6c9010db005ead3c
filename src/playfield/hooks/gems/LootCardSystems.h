#pragma once
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "farm/season/api/GemsAccumulation.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"

// Some cards of the board carry gems. They are granted as the card is played, once: no undo takes them back.

namespace Features::Playfield::LootCard {

/// The loot of the level's price mode. Without a configuration the level has none.
struct LevelLootNeeds {
  Ref<PlayFieldContext> PlayField;
  Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> Costs;
  Ref<GemsAccumulation::IGemsAccumulationConfigService> Configs;

  Common::GamePriceMode Mode() const { return Costs->CurrentValue()->Mode; }
  Ref<const GemsAccumulation::GemsAccumulationConfig> Config() const { return Configs->GetConfig(Mode()); }
};

class InitializeLootCardSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeLootCardSystem(LevelLootNeeds loot, Ref<IRandom> random);
  void Initialize() override;

 private:
  LevelLootNeeds _loot;
  Ref<IRandom> _random;
  PlayFieldGroup _cards;
};

class AccumulateGemsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  AccumulateGemsSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasLootCard() && !card.isLootCardCollected(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
};

/// Grants the bonus for the stars, also after a loss.
class FinishLevelGemsBonusRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  FinishLevelGemsBonusRewardSystem(LevelLootNeeds loot, Ref<Common::IFinanceProcessor> finance,
                                   Ref<GemsAccumulation::IGemsPromotionService> promotion);

 private:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish() && _config; }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  LevelLootNeeds _loot;
  Ref<const GemsAccumulation::GemsAccumulationConfig> _config;  // that of the level's start
  Ref<Common::IFinanceProcessor> _finance;
  Ref<GemsAccumulation::IGemsPromotionService> _promotion;
};

/// Reports the configuration under which the level was played. It runs in levels without loot too.
class LootCardEventSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  LootCardEventSystem(LevelLootNeeds loot, Ref<Data::LevelPropertyBase> deal, Ref<Farm::IFarmAnalytics> analytics);

 private:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish() && _deal->HasLootCard; }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  LevelLootNeeds _loot;
  Ref<Data::LevelPropertyBase> _deal;
  Ref<Farm::IFarmAnalytics> _analytics;
};

}  // namespace Features::Playfield::LootCard
