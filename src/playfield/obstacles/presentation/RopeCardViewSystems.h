#pragma once
#include "playfield/obstacles/presentation/ObstacleViewSystem.h"

// How tied cards look and move as a pair.

namespace Features::Playfield::Ropes::View {

/// Seconds in which a card follows its partner to the tray.
float FollowingDuration(const PlayFieldEntity& card, const PlayFieldEntity& partner);
/// It lies face up, or is turning that way.
bool ShowsItsFace(const PlayFieldEntity& card);

/// A pair waits while it comes into view, or out from behind a lock. Its look is settled when the wait ends.
class UpdateRopeCardWaitingStatusViewSystem : public EcsSystemController,
                                              public IInitializeSystem,
                                              public IExecuteSystem,
                                              public ITearDownSystem {
 public:
  explicit UpdateRopeCardWaitingStatusViewSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;
  void Execute() override;
  void TearDown() override { _cameIntoView.Dispose(); }

 private:
  void LetPairWait(PlayFieldEntity& card);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _playedWaiting, _unplayedWaiting, _outOfView, _inView, _leavingCodeBreakers;
  Subscription _cameIntoView;
};

/// The follower sets off when its partner has landed.
class MoveFollowingRopeCardViewToTraySystem : public EcsSystemController, public IExecuteSystem {
 public:
  MoveFollowingRopeCardViewToTraySystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Task<> Follow(EntityRef<PlayFieldEntity> card, float duration);

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _followers;
};

/// A touched card that would fit, but is held, tugs at its rope.
class ShakeRopeUnplayableCardOnTapViewSystem : public ObstacleViewSystem, public IExecuteSystem {
 public:
  explicit ShakeRopeUnplayableCardOnTapViewSystem(Needs needs);
  void Execute() override;

 private:
  Task<> Tug(EntityRef<PlayFieldEntity> card);

  PlayFieldGroup _tapped;
  LevelSound& _sound = AddSound("PlayfieldCardMissedTapAudioConfig", "CardMissedChannel");
};

/// A free pair is bright, and so is a covered card.
class SetVisibleConnectedCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetVisibleConnectedCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override {
    return card.hasConnectedCardId() && !card.hasPlayedCard() && !card.isRopesWaitingCard();
  }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  Ref<PlayFieldContext> _playField;
};

/// An open card that is held is pale and wound round.
class SetSemiVisibleConnectedCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetSemiVisibleConnectedCardViewSystem(Ref<PlayFieldContext> playField);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

}  // namespace Features::Playfield::Ropes::View
