/*
 * Declares, for each kind of animal, one system that hands out the Reward before play and one that
 * pays it out. The two meet only in the Reward component on the animal. Mice have a third system
 * for undo, because their payment keeps no record of its own. Squirrels and the frog keep that
 * record in the paying system, which clears it in Initialize.
 */
#pragma once
#include <set>

#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Common {
class IFinanceProcessor;
}
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}
namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

// An animal that leaves the board pays the credits of its Reward. An undo takes no credits back, so each pays once.

namespace Features::Playfield {

using LevelCosts = Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>;

namespace Mouse {

// Splits one pot evenly, so more mice mean less for each and not a dearer level.
class MouseRewardInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  static constexpr float PercentOfLevelCostAsRewardForMice = 0.05f;  ///< of all mice together
  MouseRewardInitializeSystem(Ref<PlayFieldContext> playField, Ref<LevelCosts> costs);
  void Initialize() override;

 private:
  PlayFieldGroup _mice;
  // Read once in the constructor; a later change of the options does not reach this level's
  // shares.
  float _levelStartCost;
};

/// A mouse that is seen pays once it has run out.
class CalculateMouseRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  CalculateMouseRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IFinanceProcessor> _finance;
  // Hidden mice that still have a Reward. Those with a Timer or in the middle of an undo are held
  // back.
  PlayFieldGroup _gone;
};

// Works on mice that an undo has made visible again, before they can leave a second time.
class ReactOnUndoMouseRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ReactOnUndoMouseRewardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  // Needs the Reward to be back on the mouse, since paying had removed it.
  PlayFieldGroup _restored;
};

}  // namespace Mouse

namespace Squirrel {

class SquirrelRewardInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  static constexpr float PercentOfLevelCostAsRewardForSquirrel = 0.05f;  ///< of all squirrels together
  SquirrelRewardInitializeSystem(Ref<PlayFieldContext> playField, Ref<LevelCosts> costs);
  void Initialize() override;

 private:
  PlayFieldGroup _squirrels;
  float _levelStartCost;
};

// Pays as soon as the squirrel is hidden, without waiting for an animation as the mouse does.
class CalculateSquirrelRewardSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  CalculateSquirrelRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);
  void Initialize() override { _paid.clear(); }
  void Execute() override;

 private:
  Ref<Common::IFinanceProcessor> _finance;
  PlayFieldGroup _gone;
  std::set<int> _paid;  // ids; kept here, where no undo reaches
};

}  // namespace Squirrel

namespace Frog::Reward {

// Needs both a frog on the board and a FrogProperty in the deal; if either is missing, no Reward
// is given.
class FrogRewardInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  FrogRewardInitializeSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal, Ref<LevelCosts> costs)
      : _playField(std::move(playField)), _deal(std::move(deal)), _costs(costs->CurrentValue()) {}
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  // The costs as they were at construction, kept whole because the prize is looked up by its type.
  Ref<const Map::Data::LevelCost::LevelCostByMode> _costs;
};

// Reacts to changes of FrogState and pays on Removed, so it does not have to poll the frog.
class CalculateFrogRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  CalculateFrogRewardSystem(Ref<PlayFieldContext> playField, Ref<Common::IFinanceProcessor> finance);
  void Initialize() override { _isPaid = false; }

 protected:
  bool Filter(PlayFieldEntity& frog) override;
  void Execute(EntitySpan<PlayFieldEntity> frogs) override;

 private:
  Ref<Common::IFinanceProcessor> _finance;
  bool _isPaid = false;
};

}  // namespace Frog::Reward

}  // namespace Features::Playfield
