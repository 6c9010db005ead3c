#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A wild card on the board plays itself once it lies free. A wild card on the tray can't take it: then it flies on into
// the corner and the player keeps it.

namespace Features::Playfield::Cards::WildCard {

class RequestAutoplayForPlayfieldWildCardsSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit RequestAutoplayForPlayfieldWildCardsSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _free;
};

class ProcessPlayWildCardToTrayToCornerSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit ProcessPlayWildCardToTrayToCornerSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  PlayFieldGroup _requested;
};

}  // namespace Features::Playfield::Cards::WildCard
