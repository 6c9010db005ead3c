#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/animals/FrogViews.h"

// Each of these plays one value of the frog's CurrentFrogAnimation. A new animation ends the one before.

namespace Features::Playfield::Frog::View::AnimationControls {

using Data::Frog::FrogAnimationType;
using Views::Frog::FrogView;

/// Begins a clip whenever the last one has ended.
class FrogLoopControlSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  FrogLoopControlSystem(Ref<PlayFieldContext> playField, FrogAnimationType animation)
      : _playField(std::move(playField)), _animation(animation) {}
  /// None while the present one is to go on.
  virtual const char* NextClip(const FrogView& view) = 0;

 private:
  Ref<PlayFieldContext> _playField;
  FrogAnimationType _animation;
};

class FrogIdleAnimationControlSystem : public FrogLoopControlSystem {
 public:
  explicit FrogIdleAnimationControlSystem(Ref<PlayFieldContext> playField)
      : FrogLoopControlSystem(std::move(playField), FrogAnimationType::Idle) {}

 private:
  const char* NextClip(const FrogView& view) override;
  size_t _played = 0;
};

class FrogAnticipationAnimationControlSystem : public FrogLoopControlSystem {
 public:
  explicit FrogAnticipationAnimationControlSystem(Ref<PlayFieldContext> playField)
      : FrogLoopControlSystem(std::move(playField), FrogAnimationType::Anticipation) {}

 private:
  const char* NextClip(const FrogView& view) override;
};

/// Plays once, and then takes CurrentFrogAnimation off the frog.
class FrogAnimationControlSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<PlayfieldCanvas> Canvas;
  };

 protected:
  FrogAnimationControlSystem(Needs needs, FrogAnimationType animation);
  virtual Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) = 0;

  PlayFieldEntity& Seat() const { return *_seat.First(); }
  /// `clip` lacks its ending, which says whether the jump is fast or slow.
  Task<> JumpToSeat(Engine::Link<FrogView> frog, std::string clip, CancellationToken token);
  Task<> JumpOffBoard(FrogView& frog, Engine::vec3 target, CancellationToken token);
  Task<> PopUpOnSeat(FrogView& frog, CancellationToken token);
  /// Where the frog comes into sight, or goes out of it, before its jump has ended.
  Task<> Splash(Engine::Link<FrogView> frog, bool isComing, CancellationToken token);
  void BouncePreviousCard();

  const Needs Use;

 private:
  bool Filter(PlayFieldEntity& frog) final;
  void Execute(EntitySpan<PlayFieldEntity> frogs) final { Play(frogs[0]).Forget(); }
  Task<> Play(EntityRef<PlayFieldEntity> frog);

  FrogAnimationType _animation;
  PlayFieldGroup _seat, _previous, _addingCards;
};

struct FrogJumpInAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogJumpInAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::JumpIn) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

struct FrogUndoJumpInAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogUndoJumpInAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::UndoJumpIn) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

struct FrogRegularJumpAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogRegularJumpAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::RegularJump) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

struct FrogUndoRegularJumpAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogUndoRegularJumpAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::UndoRegularJump) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override { return PopUpOnSeat(*frog, token); }
};

struct FrogJumpOutAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogJumpOutAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::JumpOut) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

struct FrogUndoJumpOutAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogUndoJumpOutAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::UndoJumpOut) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

/// Tapped, the frog shakes with a card that would fit but for the frog, and else does a backflip.
struct FrogEasternEgsAnimationControlSystem : FrogAnimationControlSystem {
  explicit FrogEasternEgsAnimationControlSystem(Needs needs)
      : FrogAnimationControlSystem(std::move(needs), FrogAnimationType::EasterEggs) {}
  Task<> Animate(Engine::Link<FrogView> frog, CancellationToken token) override;
};

}  // namespace Features::Playfield::Frog::View::AnimationControls
