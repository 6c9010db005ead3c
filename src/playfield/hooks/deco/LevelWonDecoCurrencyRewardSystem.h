#pragma once
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "farm/deco/api/DecoCurrencyConfig.h"
#include "farm/deco/api/DecoFeatures.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelCostByMode.h"

namespace Features::Playfield::DecoCurrency {

/// A won level of the newest crop gives one of the amounts of its price mode.
class LevelWonDecoCurrencyRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Deco::IDecoCurrencyFeature> Currency;
    Ref<Deco::IDecoStoreFeature> Store;
    Ref<Common::IOptionsMonitor<Deco::DecoCurrencyAccumulationConfig>> Config;
    Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> Costs;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<IRandom> Random;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
  };
  explicit LevelWonDecoCurrencyRewardSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  Needs _use;
  Common::GamePriceMode _mode;  // that of the level's start
  Ref<ILogger> _logger = GetLogger<LevelWonDecoCurrencyRewardSystem>();
};

}  // namespace Features::Playfield::DecoCurrency
