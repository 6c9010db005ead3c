/*
 * Declares the systems that draw a bomb on its card. One holds the template from which views are
 * made, the reactive ones answer to changes of the card's entity, and the last group handles
 * fading, hiding and exploding. They don't call one another; they meet in the components of the
 * card, chiefly BombView and BombViewCancellationToken. The ones that depend on the moves left
 * derive from BombCountViewSystem, which picks the cards and leaves the drawing to its subclasses.
 */
#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"
#include "playfield/views/obstacles/BombView.h"

// A bomb's view follows its count. Its motions run under BombViewCancellationToken, which an undo cancels and renews.

namespace Features::Playfield::Bomb::View {

class BombSetViewSystem : public ObstacleViewSystem, public IExecuteSystem {
 public:
  explicit BombSetViewSystem(Needs needs);
  void Execute() override;

 private:
  // Loading is asynchronous, and the template has to be there before a view can be made from it.
  Task<> Load(CancellationToken token) override;

  PlayFieldGroup _unseen;
  Common::ViewTemplate<Views::BombView> _template;
};

class InvokeBombCancellationTokenOnUndoRequestSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit InvokeBombCancellationTokenOnUndoRequestSystem(Ref<PlayFieldContext> playField);

 private:
  // A card without the component has nothing to cancel, so Execute can read the token on each card
  // it is given without testing for it.
  bool Filter(PlayFieldEntity& card) override { return card.hasBombViewCancellationToken(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

class CancelBombViewCancellationTokenSourceSystem : public EcsSystemController, public ITearDownSystem {
 public:
  explicit CancelBombViewCancellationTokenSourceSystem(Ref<PlayFieldContext> playField)
      : _bombs(playField->GetGroup(PlayFieldMatcher::BombViewCancellationToken)) {}
  void TearDown() override;

 private:
  // A group follows the entities, so TearDown reaches the tokens that exist at that moment and not
  // those from the start of the level.
  PlayFieldGroup _bombs;
};

// ---- the counter

/// Rolls it once at a time, and ticks. The digits change while the counter is out of sight.
class BombCounterRotateViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit BombCounterRotateViewSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  // Takes an EntityRef and not a plain reference, because a coroutine can go on after Execute has
  // returned and its span is gone.
  Task<> Roll(EntityRef<PlayFieldEntity> card);

  // A member initializer runs after the base class has been constructed, so AddSound can use the
  // base's members here.
  LevelSound& _tick = AddSound("BombTickAudioConfig", "BombTickChannel");
};

/// A count above 99 is shown as 99.
class BombChangeCounterViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit BombChangeCounterViewSystem(Needs needs);

 private:
  Task<> Load(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  std::vector<Engine::Sprite> _digits;
  Engine::Sprite _skull;
};

// ---- what else follows the count

class BombCountViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit BombCountViewSystem(Ref<PlayFieldContext> playField);

 protected:
  // Called through the base, which hands over the moves left, so a subclass decides only how that
  // number looks.
  virtual void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) = 0;

 private:
  // Final, so that the subclasses all work under the same conditions: there is a bomb to read, a
  // view to draw on, and the card has not been played. A change on a played card draws nothing
  // here.
  bool Filter(PlayFieldEntity& card) final { return card.hasBomb() && card.hasBombView() && !card.hasPlayedCard(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) final;
};

class BombMoveFuseViewSystem : public BombCountViewSystem {
  using BombCountViewSystem::BombCountViewSystem;
  // Private here although protected in the base; it is still reached, because the base calls it as
  // a virtual function.
  void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) override;
};

class BombGlowViewSystem : public BombCountViewSystem {
  using BombCountViewSystem::BombCountViewSystem;
  void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) override;
};

class BombShakeViewSystem : public BombCountViewSystem {
  using BombCountViewSystem::BombCountViewSystem;
  void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) override;
};

class BombFuseFireViewSystem : public BombCountViewSystem {
  using BombCountViewSystem::BombCountViewSystem;
  void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) override;
};

// Filter and Execute are final in the base, so a condition that concerns only the undo has to be
// tested inside Show.
class BombViewShowAfterUndoSystem : public BombCountViewSystem {
  using BombCountViewSystem::BombCountViewSystem;
  void Show(PlayFieldEntity& card, Views::BombView& view, int movesLeft) override;
};

// ---- its end

/// A defused bomb stays behind on the board and fades. The power-up that removes bombs shows that by itself.
class BombFadeViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit BombFadeViewSystem(Needs needs);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  // Gets the view and not the card, so the fade needs nothing from the entity once it has started.
  Task<> Fade(Engine::Link<Views::BombView> view, CancellationToken token);

  LevelSound& _sound = AddSound("BombFadeAudioConfig", "BombFadeChannel");
};

class BombCardHideViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit BombCardHideViewSystem(Ref<PlayFieldContext> playField);

 private:
  // A card that an undo is just restoring is left out, so its changes don't hide the view again.
  bool Filter(PlayFieldEntity& card) override { return card.hasBombView() && !card.isApplyUndoAction(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
  Task<> Hide(EntityRef<PlayFieldEntity> card);
};

class BombExplodeViewSystem : public ReactiveObstacleViewSystem {
 public:
  explicit BombExplodeViewSystem(Needs needs);

 private:
  // The same exception for an undo: restoring a bomb must not set off its explosion.
  bool Filter(PlayFieldEntity& card) override { return card.hasBombView() && !card.isApplyUndoAction(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  LevelSound& _sound = AddSound("BombExplosionAudioConfig", "BombExplosionChannel");
};

}  // namespace Features::Playfield::Bomb::View
