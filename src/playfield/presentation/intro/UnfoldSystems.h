#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsSystemRegistry.h"
#include "framework/systems/ReactiveEcsSystemController.h"
#include "playfield/data/PlayfieldStates.h"

// The intro of a level is a queue of steps. While one runs, PlayFieldUnfold says which, and the player can't play.
// Whoever performs a step ends it by raising RequiredNextUnfoldState; nothing else does.

namespace Features::Playfield {

namespace Views {
class PlayfieldCanvas;
}

namespace Unfold {
using Common::Ecs::EntitySpan;
using Common::Ecs::IInitializeSystem;
using Common::Ecs::Systems::Infrastructure::EcsSystemController;
using Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController;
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
  CreateStartUnfoldQueueSystem(Ref<PlayFieldContext> playField, Ref<Common::Ecs::EcsSystemRegistry> systems);
  void Initialize() override;

 private:
  PlayFieldUnfoldState DealStep();
  /// A step that no system performs would never end.
  bool IsPerformed(PlayFieldUnfoldState step) const;

  Ref<PlayFieldContext> _playField;
  Ref<Common::Ecs::EcsSystemRegistry> _systems;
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

/// For systems that perform steps: executed once when one of theirs begins.
class UnfoldStepSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  UnfoldStepSystem(Ref<PlayFieldContext> playField, std::vector<PlayFieldUnfoldState> steps);
  bool Filter(PlayFieldEntity& step) override;
  void Execute(EntitySpan<PlayFieldEntity>) final { Perform(); }
  virtual void Perform() = 0;
  /// The step is over.
  void RequireNext() { PlayField->isRequiredNextUnfoldState(true); }

  const Ref<PlayFieldContext> PlayField;

 private:
  std::vector<PlayFieldUnfoldState> _steps;
};

namespace Infrastructure {
/// Hands dealt cards over to the layout of the stack.
class ReactOnFinalizeStackUnfoldStateSystemBase : public UnfoldStepSystem {
 protected:
  ReactOnFinalizeStackUnfoldStateSystemBase(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas,
                                            PlayFieldUnfoldState step, const Common::Ecs::Matcher& dealt);
  void Perform() override;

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
  void Perform() override;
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
  void Perform() override { FadeIn().Forget(); }

 private:
  Task<> FadeIn();
  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Views

}  // namespace Features::Playfield
