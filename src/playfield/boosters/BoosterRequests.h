/*
 * A common base holds the context, the kind of request to watch and the subscription, and the
 * small classes under it differ only in the kind they pass up. Initialize opens the subscription
 * and TearDown ends it.
 */
#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A booster's button raises a unique flag, which is dropped at once while the player may not act.

namespace Features::Playfield::InputProcessors {

class BoosterInputSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  void Initialize() override;
  void TearDown() override { _requested.Dispose(); }

 protected:
  // Protected, so the base can't be created from outside: a subclass has to name the kind.
  BoosterInputSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind request)
      : _playField(std::move(playField)), _request(request) {}

 private:
  Ref<PlayFieldContext> _playField;
  Common::Ecs::Kind _request;
  // The callback captures this, so it has to be disposed of before the system goes.
  Subscription _requested;
};

class ProcessRequestUndoInputSystem : public BoosterInputSystem {
 public:
  explicit ProcessRequestUndoInputSystem(Ref<PlayFieldContext> playField)
      : BoosterInputSystem(std::move(playField), PlayFieldMatcher::RequestUseUndo) {}
};
class ProcessRequestCornerWildInputSystem : public BoosterInputSystem {
 public:
  explicit ProcessRequestCornerWildInputSystem(Ref<PlayFieldContext> playField)
      : BoosterInputSystem(std::move(playField), PlayFieldMatcher::RequestCornerWildCard) {}
};
class ProcessRequestUsePlus5InputSystem : public BoosterInputSystem {
 public:
  explicit ProcessRequestUsePlus5InputSystem(Ref<PlayFieldContext> playField)
      : BoosterInputSystem(std::move(playField), PlayFieldMatcher::RequestPlus5) {}
};

}  // namespace Features::Playfield::InputProcessors
