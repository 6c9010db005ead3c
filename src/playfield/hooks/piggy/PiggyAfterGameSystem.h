#pragma once
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/hooks/piggy/WaitForPiggyLevelEndAnimationState.h"
#include "store/piggy/api/IPiggyService.h"
#include "store/piggy/api/PiggyProgressData.h"

namespace Features::Playfield::Piggy {

/// Tells only of the level in play.
class PiggyPlayfieldStatusProvider : public Object, public IPiggyPlayfieldStatusProvider {
 public:
  bool WasPiggyInitialized() const override { return _wasPiggyInitialized; }
  void UpdatePiggyPlayfieldStatus(bool isInitialized) { _wasPiggyInitialized = isInitialized; }

  /// The view system says so as the level loads.
  bool WereAssetsLoaded = false;

 private:
  bool _wasPiggyInitialized = false;
};

/// Answers the level's end step: decides whether the savings are shown, and from which balance to which.
class PiggyAfterGameSystem : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity>,
                             public Common::Ecs::IInitializeSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Features::Piggy::IPiggyService> Service;
    Ref<PiggyPlayfieldStatusProvider> Status;
    Ref<Common::IRepository<Features::Piggy::PiggyProgressData>> Progress;
    Ref<Data::LevelEndedData> LevelEnded;
    Ref<Data::StartLevelConfig> Start;
  };
  explicit PiggyAfterGameSystem(Needs needs);

  void Initialize() override;

 private:
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) override { UpdateCalculatedBalanceFromServer().Forget(); }
  bool HandleEvent(const ControllerEvent& event) override;
  /// A level can end without the piggy's step, and the next one must not wait for it.
  void OnDispose() override { _use.Status->UpdatePiggyPlayfieldStatus(false); }

  Task<> UpdateCalculatedBalanceFromServer();
  /// Gives a reason for the log, or none when there is something to show.
  const char* ReasonToSkip() const;
  std::int32_t GetTargetBalance();
  void CalculateAndApplySavingsDifference();
  Task<> RunPiggySequence();
  void FinishPiggySequence();

  Needs _use;
  std::int32_t _balanceOnLevelStart = 0, _calculatedBalanceOnLevelEnd = 0;
};

}  // namespace Features::Playfield::Piggy
