#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// What is drawn above what. Each card has a DepthOrder; what moves is lifted above what rests. The systems run in this
// order: a later one may have the last word.

namespace Features::Playfield {

namespace Extensions {
/// The order of a card that lies on the board.
int GetTargetDepthOrder(const PlayFieldEntity& card);
/// Orders a bomb, a value changer or the clouds of a code breaker for an entity at this depth.
void SetPlayfieldCardAddsDepth(PlayFieldEntity& entity, int depth = 0);
}  // namespace Extensions

namespace Views {

class InitializeDealPlayfieldDepthOrderSystem : public EcsSystemController, public Common::Ecs::IInitializeSystem {
 public:
  explicit InitializeDealPlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldGroup _cards, _codeBreakers;
};

/// Cards that come from outside stay above the board until they are dealt.
class DealPlayfieldDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit DealPlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class PlayfieldDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayfieldDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class TrayDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit TrayDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
};

class StackDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit StackDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasStackCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _stack;
};

/// Animals that leave their card.
class AnimationDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit AnimationDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class CornerWildCardDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CornerWildCardDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// Hands the depth over to the view.
class ApplyDepthOrderSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ApplyDepthOrderSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasSortingGroup() && card.hasDepthOrder(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Views

}  // namespace Features::Playfield
