#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// When a level is over, and what its stars are then.

namespace Features::Playfield::Finish {

/// Ends the level when no board card is left.
class FinishLevelWithWinSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit FinishLevelWithWinSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _left;
};

/// Keeps ProposeLoose: no stack card is left. That doesn't end the level: the player may buy more.
class ProposeLooseSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ProposeLooseSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _stack, _board, _blownAway;
};

/// Adds what is left in the stack and what clearing the board brings. A player who bought help and came close to a star
/// gets it.
class CalculateStarsOnFinishSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  CalculateStarsOnFinishSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

 private:
  /// The stars that a cleared board has at least.
  int LeastStars(float points);

  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _unplayed;
};

}  // namespace Features::Playfield::Finish
