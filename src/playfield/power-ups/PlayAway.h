#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/data/PlayfieldStates.h"

// What the power-ups share. Slice and windmill mark cards, ask for their automatic play, and serve it themselves.

namespace Features::Playfield::PowerUps {

bool IsIntroAt(PlayFieldContext& playField, Data::PlayFieldUnfoldState step);

/// The card counts as played onto the tray card, but leaves the board without reaching the tray.
void PlayAway(PlayFieldContext& playField, PlayFieldEntity& card);

class RequestAutoplayForMarkedCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  RequestAutoplayForMarkedCardsSystem(const Ref<PlayFieldContext>& playField, Common::Ecs::Kind mark);

 private:
  PlayFieldGroup _marked;
};

}  // namespace Features::Playfield::PowerUps
