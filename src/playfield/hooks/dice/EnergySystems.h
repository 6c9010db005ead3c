#pragma once
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "ecs/PlayField.h"
#include "events/dice/api/IDiceQuest.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/LevelCostByMode.h"

// Some cards of the board carry energy for the dice quest. It counts as the card is played, once: no undo takes it
// back.

namespace Features::Playfield::DiceQuest {

class InitializeDiceEnergySystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Features::DiceQuest::IDiceQuestDataProviderService> Data;
    Ref<Features::DiceQuest::IDiceQuestFeature> Feature;
    Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> Costs;
    Ref<IRandom> Random;
  };
  explicit InitializeDiceEnergySystem(Needs needs);
  /// At least one card has energy.
  void Initialize() override;
  void TearDown() override;

 private:
  int EnergyPerCard() const;
  Needs _use;
  PlayFieldGroup _cards;
};

/// A card that a rope holds counts when the rope lets it go.
class AccumulateDiceQuestSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Features::DiceQuest::IDiceQuestDataProviderService> Data;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Save;
  };
  explicit AccumulateDiceQuestSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  /// Turns at most one bar for each card; what is left waits for the next one. The services are told of the dice at
  /// once, so the energy that they cost is saved too.
  bool TurnBarIntoDice();

  Needs _use;
};

}  // namespace Features::Playfield::DiceQuest
