#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"

namespace Features::Playfield::Cards::CornerWild {

namespace Views {
/// Puts a new card into the holder. It is not touched itself: its price's button lies over it.
class InitializeCornerWildCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  InitializeCornerWildCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.hasCardView() && !card.isApplyUndoAction(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayfieldCanvas> _canvas;
};

/// Every card but the level's first slides in from below.
class ShowNextCornerWildCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  ShowNextCornerWildCardViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& card) override {
    return card.hasCardView() && !card.hasUndoMove() && !card.hasPlayedCard();
  }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> SlideIn(EntityRef<PlayFieldEntity> card);
  Ref<PlayfieldCanvas> _canvas;
  bool _isFirst = true;
};

class MoveCornerWildCardToTrayViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit MoveCornerWildCardToTrayViewSystem(BoosterViewNeeds needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  BoosterViewNeeds _use;
  Ref<LevelSound> _tap;
};
}  // namespace Views

namespace UseMe {
/// The card suggests itself when nothing can be played and the streak lacks one card.
class UseMeWildCardTriggerViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UseMeWildCardTriggerViewSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _available;
};

/// The card jumps when it has suggested itself for two seconds.
class UseMeWildCardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit UseMeWildCardViewSystem(BoosterViewNeeds needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Task<> Jump(EntityRef<PlayFieldEntity> card, CancellationToken waiting);
  BoosterViewNeeds _use;
  PlayFieldGroup _inHolder;
  Ref<LevelSound> _sound;
  CancellationSource _waiting;
};
}  // namespace UseMe

}  // namespace Features::Playfield::Cards::CornerWild
