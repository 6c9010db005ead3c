#pragma once
#include "playfield/boosters/undo/UndoMembers.h"

// The face of an open value-changer card goes one up or down with every move of the player.

namespace Features::Playfield::ValueChanger {

/// Asks for the step, and takes the changer off a card that has been played.
class CheckChangeCardValuesSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CheckChangeCardValuesSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played;
};

/// A card that only its rope holds still steps.
class RequiredChangeCardValuesSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequiredChangeCardValuesSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _stepping;
};

/// Records each face before it steps, so that an undo takes back the steps of its move and no others.
class UndoChangeCardValuesSystem : public Undo::AddUndoStep::UndoMember {
  using UndoMember::UndoMember;
  void Record(PlayFieldEntity& card) override;
};

}  // namespace Features::Playfield::ValueChanger
