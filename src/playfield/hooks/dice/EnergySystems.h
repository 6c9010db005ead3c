#pragma once
#include "base/Random.h"
#include "common/finance/FinanceProcessor.h"
#include "common/options/Options.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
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
    Ref<Features::DiceQuest::IDiceQuestDataProvider> Data;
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
  AccumulateDiceQuestSystem(Ref<PlayFieldContext> playField, Ref<Features::DiceQuest::IDiceQuestDataProvider> data,
                            Ref<Common::IFinanceProcessor> finance);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  /// At most one bar for each card; what is left waits for the next one.
  bool TurnBarIntoDice();

  Ref<PlayFieldContext> _playField;
  Ref<Features::DiceQuest::IDiceQuestDataProvider> _data;
  Ref<Common::IFinanceProcessor> _finance;
};

}  // namespace Features::Playfield::DiceQuest
