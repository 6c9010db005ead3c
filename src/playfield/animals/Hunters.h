#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Mouse and squirrel are hunters: they lie over other cards until their prey has left the board.

namespace Features::Playfield {

namespace Extensions::HunterExtension {

bool IsDirectChild(const PlayFieldEntity& potentialParent, const PlayFieldEntity& potentialChild);
/// The face-up cards directly under the hunter are unplayable until it has left.
void CheckPlayabilityCardsUnderHunter(PlayFieldContext& playField, const PlayFieldEntity& hunter);
/// Takes a hunter without prey, or a cheese without a mouse, off the board before the level begins: such a card would
/// never leave.
void LeaveOut(PlayFieldEntity& card);

}  // namespace Extensions::HunterExtension

class CheckPlayabilityCardsUnderHunterSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  CheckPlayabilityCardsUnderHunterSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind animal);

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _hunters;
};

}  // namespace Features::Playfield
