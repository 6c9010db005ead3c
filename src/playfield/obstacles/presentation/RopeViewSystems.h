#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/presentation/intro/UnfoldSystems.h"
#include "playfield/views/obstacles/RopeViews.h"

// Ropes and their pins lie on the board beside the cards, and follow them. What tied cards do: RopeCardViewSystems.h.

namespace Features::Playfield::Ropes::View {

class CreateRopesAndPinsViewSystem : public ObstacleViewSystem, public IExecuteSystem {
 public:
  explicit CreateRopesAndPinsViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> Load(CancellationToken token) override;

  PlayFieldGroup _unseen;
  Common::ViewTemplate<Views::Ropes::RopeView> _rope;
  Common::ViewTemplate<Views::Ropes::RopePinView> _pin;
  Common::ViewTemplate<Views::Ropes::RopeOverlayView> _overlay;
};

/// The board slides in with its cards in their places. The intro goes on meanwhile.
class DealRopePlayfieldViewSystem : public Unfold::UnfoldStepSystem {
 public:
  DealRopePlayfieldViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  Task<> Perform(CancellationToken token) override;
  Task<> SlideIn(CancellationToken token);

  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _visible;
};

/// A rope is hung up once one of its cards has been dealt.
class BindPinToRopeViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit BindPinToRopeViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity&) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
};

/// The rope bounces when one of its cards turns face up.
class BounceRopeOnCardShowFrontViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit BounceRopeOnCardShowFrontViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& entity) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _turning;
};

/// The first card pulls the rope taut; it slackens as the second follows.
class ChangeRopeLengthOnCardPlayedViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ChangeRopeLengthOnCardPlayedViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override { return card.hasConnectedCardId() && !card.isPlayedByWindmillCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  Ref<PlayFieldContext> _playField;
};

/// Both pins are green when the pair can be played.
class UpdateRopePinColorViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UpdateRopePinColorViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  Ref<PlayFieldContext> _playField;
};

// ---- in every tick

class EachRopeViewSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit EachRopeViewSystem(Ref<PlayFieldContext> playField)
      : PlayField(std::move(playField)), _ropes(PlayField->GetGroup(PlayFieldMatcher::RopeView)) {}
  void Execute() final;

 protected:
  /// Both cards have their pins.
  using Pair = std::array<PlayFieldEntity*, 2>;
  virtual void Update(Views::Ropes::RopeView& rope, Pair cards) = 0;

  const Ref<PlayFieldContext> PlayField;

 private:
  PlayFieldGroup _ropes;
};

/// The pins follow their cards.
class UpdateRopesAndPinsViewSystem : public EachRopeViewSystem {
  using EachRopeViewSystem::EachRopeViewSystem;
  void Update(Views::Ropes::RopeView& rope, Pair cards) override;
};

/// A rope outside the window hangs still.
class UpdateRopeSimulationViewSystem : public EachRopeViewSystem {
  using EachRopeViewSystem::EachRopeViewSystem;
  void Update(Views::Ropes::RopeView& rope, Pair cards) override;
};

/// On the tray only the pin of the uppermost card is seen.
class UpdateRopeAndPinInTrayViewSystem : public EachRopeViewSystem {
  using EachRopeViewSystem::EachRopeViewSystem;
  void Update(Views::Ropes::RopeView& rope, Pair cards) override;
};

/// The ropes of a lost level fade before its cards are flung away.
class HideOnFinishRopesAndPinsViewSystem : public EachRopeViewSystem {
  using EachRopeViewSystem::EachRopeViewSystem;
  void Update(Views::Ropes::RopeView& rope, Pair cards) override;
};

/// A rope lies above both of its cards, and the pins above the rope.
class UpdateRopesOrderingSystem : public EachRopeViewSystem {
  using EachRopeViewSystem::EachRopeViewSystem;
  void Update(Views::Ropes::RopeView& rope, Pair cards) override;
};

}  // namespace Features::Playfield::Ropes::View
