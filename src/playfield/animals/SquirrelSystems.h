#pragma once
#include "playfield/animals/Hunters.h"

// Nuts are played like other cards. A squirrel leaves with the last of its own (BlockedCardSystems.h).

namespace Features::Playfield::Squirrel {

/// Binds each nut to the nearest squirrel.
class SquirrelInitializeSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit SquirrelInitializeSystem(Ref<PlayFieldContext> playField);
  void Initialize() override;

 private:
  PlayFieldGroup _squirrels, _unboundNuts;
};

class CheckPlayabilityCardsUnderSquirrelSystem : public CheckPlayabilityCardsUnderHunterSystem {
 public:
  explicit CheckPlayabilityCardsUnderSquirrelSystem(Ref<PlayFieldContext> playField)
      : CheckPlayabilityCardsUnderHunterSystem(std::move(playField), PlayFieldMatcher::Squirrel) {}
};

}  // namespace Features::Playfield::Squirrel
