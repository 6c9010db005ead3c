#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"

// The intro of a level is a queue of steps. While one runs, PlayFieldUnfold says which, and the player can't play.
// The system that performs a step ends it by raising RequiredNextUnfoldState; nothing else does.

namespace Features::Playfield {

namespace Views {
class PlayfieldCanvas;
}

namespace Unfold {
using Data::PlayFieldUnfoldState;

/// Every card but the one in the corner is still to be dealt.
class SetUnfoldCardSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit SetUnfoldCardSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldGroup _cards;
};

class CreateStartUnfoldQueueSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit CreateStartUnfoldQueueSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldUnfoldState DealStep();

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _cheeses, _frogs, _lootCards, _carrots;
};

class ReactOnRequireNextUnfoldStateSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ReactOnRequireNextUnfoldStateSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity&) override { return _playField->hasUnfoldStatesQueue(); }
  void Execute(EntitySpan<PlayFieldEntity> requests) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// Performs some of the steps. The step is over when Perform ends, however it ends: also when its views have gone.
class UnfoldStepSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  UnfoldStepSystem(Ref<PlayFieldContext> playField, std::vector<PlayFieldUnfoldState> steps);
  bool Filter(PlayFieldEntity& step) override;
  void Execute(EntitySpan<PlayFieldEntity>) final { PerformAndReport().Forget(); }
  virtual Task<> Perform(CancellationToken token) = 0;

  const Ref<PlayFieldContext> PlayField;

 private:
  Task<> PerformAndReport();

  std::vector<PlayFieldUnfoldState> _steps;
};

namespace Infrastructure {
/// Hands dealt cards over to the layout of the stack.
class ReactOnFinalizeStackUnfoldStateSystemBase : public UnfoldStepSystem {
 protected:
  ReactOnFinalizeStackUnfoldStateSystemBase(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas,
                                            PlayFieldUnfoldState step, const Common::Ecs::Matcher& dealt);
  Task<> Perform(CancellationToken token) override;

 private:
  Ref<Views::PlayfieldCanvas> _canvas;
  PlayFieldGroup _dealt;
};
}  // namespace Infrastructure

class ReactOnFinalizeStackUnfoldStateSystem : public Infrastructure::ReactOnFinalizeStackUnfoldStateSystemBase {
 public:
  ReactOnFinalizeStackUnfoldStateSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas);
};

class ReactOnFirstStackCardToTrayUnfoldStepSystem : public UnfoldStepSystem {
 public:
  explicit ReactOnFirstStackCardToTrayUnfoldStepSystem(Ref<PlayFieldContext> playField);

 protected:
  Task<> Perform(CancellationToken token) override;
};

/// A card that was to be dealt for a while has been.
class PlayfieldUnfoldRemoveCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayfieldUnfoldRemoveCardViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Unfold

namespace Views {
class FadeInContainerViewSystem : public Unfold::UnfoldStepSystem {
 public:
  FadeInContainerViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  Task<> Perform(CancellationToken token) override;

 private:
  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Views

}  // namespace Features::Playfield
