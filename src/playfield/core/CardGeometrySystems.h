#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// The measures of every card that lies on the board. Their order in a tick matters: size, outline, covering, corners.

namespace Features::Playfield::Cards::CardSize {

using M = PlayFieldMatcher;

/// A card keeps the size of the kind that it is at first.
class CardSizeSystem : public EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  explicit CardSizeSystem(Ref<PlayFieldContext> playField)
      : _unsized(playField->GetGroup(M::AllOf(M::CardPosition, M::CardBack).NoneOf(M::CardSize))) {}
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  PlayFieldGroup _unsized;
};

/// The outlines by which cards cover each other.
class CalculateVerticesSystems : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  explicit CalculateVerticesSystems(Ref<PlayFieldContext> playField);
  void Initialize() override;

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  PlayFieldGroup _lying;
};

/// The rectangles by which boards find their borders.
class CalculateCardCornersSystems : public ReactiveEcsSystemController<PlayFieldEntity>, public IInitializeSystem {
 public:
  explicit CalculateCardCornersSystems(Ref<PlayFieldContext> playField);
  void Initialize() override;

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasCardPosition(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  PlayFieldGroup _lying;
};

}  // namespace Features::Playfield::Cards::CardSize
