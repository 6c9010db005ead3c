#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"
#include "playfield/boosters/undo/UndoMembers.h"

// An undo puts the entities back at once. These carry their views after them.

namespace Features::Playfield::Undo {

namespace Views::AddUndoStep {
using Undo::AddUndoStep::UndoMember;

/// An add-N card and the cards that it has added fly back to its place.
class SetUndoStepToAddNCardVisualSystem : public UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& card) override;
};

/// The cards of a streak's reward fly back past the meter.
class SetUndoStepToStreakCardVisualSystem : public UndoMember {
 public:
  SetUndoStepToStreakCardVisualSystem(MemberNeeds needs, Ref<PlayfieldCanvas> canvas)
      : UndoMember(std::move(needs)), _canvas(std::move(canvas)) {}

 private:
  void Record(PlayFieldEntity& reward) override;
  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Views::AddUndoStep

namespace Views {
/// A tapped reflection card becomes the card that it shows, as a move of its own.
class SetUndoStepToReflectionViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit SetUndoStepToReflectionViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// The button is there while something can be undone.
class AvailableUndoViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  AvailableUndoViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _steps;
};
}  // namespace Views

namespace Actions::Views {
/// Moves the card to its place on the board, or to where it came from.
class UndoMoveCardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  UndoMoveCardSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _restored;
};

class MoveToStackUndoSystem : public EcsSystemController, public IExecuteSystem {
 public:
  MoveToStackUndoSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Task<> Fly(EntityRef<PlayFieldEntity> card);
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _restored;
};

/// Stops the flights of a streak's reward that is taken back.
class InvokeStreakCardRewardCancellationTokenOnUndoApplySystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit InvokeStreakCardRewardCancellationTokenOnUndoApplySystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _restored;
};

/// An extra stack card is seen until it has flown back. A card that has left the board again meanwhile, as with the
/// windmill, still has its way to go.
class DisableCardViewAfterUndoMoveSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit DisableCardViewAfterUndoMoveSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override {
    return !card.hasUndoMove() && card.isHiddenCard() && card.hasCardView() && !card.isPresentVisuallyOnPlayfield();
  }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};
}  // namespace Actions::Views

}  // namespace Features::Playfield::Undo
