#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
struct IPrice;
}

namespace Features::Playfield::Simulator::Systems {

/// Tells the world when its game is over: won, stuck, lost by a bomb or a code, or too long.
class EndSimulationSessionSystem : public EcsSystemController, public IInitializeSystem, public ICleanupSystem {
 public:
  static constexpr int MaxCountEcsUpdateCycles = 500;

  explicit EndSimulationSessionSystem(Ref<PlayFieldContext> playField);
  void Initialize() override { _countEcsUpdates = 0; }
  void Cleanup() override;

 private:
  bool IsCompleted() const;
  bool CanDoNextStep() const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _unplayedPlayfieldCards, _unplayedStackCards, _pulledCards;
  int _countEcsUpdates = 0;
};

/// Prices for those who read them: boosters cost nothing here.
class MockupPricesSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit MockupPricesSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IPrice> _cachedPrice;
};

}  // namespace Features::Playfield::Simulator::Systems
