#pragma once
#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/simulator/SimulatorStrategy.h"

// The simulated player's move: one tap or one draw in a tick, set as a touch would set it. The rules of the same tick
// serve it.

namespace Features::Playfield::Simulator::Systems {

namespace PlayCard {

/// Every play of the simulated player goes through it.
class BasePlayAvailableCardSystem : public EcsSystemController, public IExecuteSystem {
 protected:
  explicit BasePlayAvailableCardSystem(Ref<PlayFieldContext> playField) : PlayField(std::move(playField)) {}
  void PlayCard(PlayFieldEntity& card) { card.isTap(true); }
  /// No automatic play is pending.
  bool MayAct() const { return !PlayField->isDisallowPlayerStepByLogic(); }

  const Ref<PlayFieldContext> PlayField;
};

namespace Priority {
/// Plays the card when only one comes into question.
class PlayFirstPriorityCardSystem : public BasePlayAvailableCardSystem {
 public:
  explicit PlayFirstPriorityCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

  Event<> OnExecute;
  Event<const PlayFieldGroup&> OnAfterUpdatePriorityCardsGroup;

 private:
  PlayFieldGroup _priority;
};
}  // namespace Priority

class PlayFirstAvailableCardSystem : public BasePlayAvailableCardSystem {
 public:
  PlayFirstAvailableCardSystem(Ref<PlayFieldContext> playField, Ref<SimulatorStrategy> strategy);
  void Execute() override;

 private:
  Ref<const SimulatorStrategy> _strategy;
  PlayFieldGroup _available;
};

class PlayRandomAvailableCardSystem : public BasePlayAvailableCardSystem {
 public:
  PlayRandomAvailableCardSystem(Ref<PlayFieldContext> playField, Ref<SimulatorStrategy> strategy, Ref<IRandom> random);
  void Execute() override;

 private:
  Ref<const SimulatorStrategy> _strategy;
  Ref<IRandom> _random;
  PlayFieldGroup _available;
};

/// Draws when nothing can be played.
class TryPlayNextStackCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit TryPlayNextStackCardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _available, _stack;
};

/// For a strategy with wilds: the tray takes every card, and nothing is drawn.
class EmulateInTrayWildCardSystem : public EcsSystemController,
                                    public IInitializeSystem,
                                    public IExecuteSystem,
                                    public ITearDownSystem {
 public:
  EmulateInTrayWildCardSystem(Ref<PlayFieldContext> playField, Ref<SimulatorStrategy> strategy);
  void Initialize() override;
  void Execute() override;
  void TearDown() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<const SimulatorStrategy> _strategy;
  PlayFieldGroup _available, _draws, _board;
  Subscription _closed, _drawn;
};

/// An open reflection card becomes the tray card for good. Where a wild card finds nothing else to play, it gets a
/// random value, as it does in a level that is seen: no card can be drawn onto a wild one.
class PlayAvailableReflectionCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  PlayAvailableReflectionCardSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
  PlayFieldGroup _reflections, _available;
};

}  // namespace PlayCard

/// Keeps NoPlayableCards, as the board was left by the tick before.
class CheckNoPlayableSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CheckNoPlayableSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _available, _stack, _pending;
};

}  // namespace Features::Playfield::Simulator::Systems
