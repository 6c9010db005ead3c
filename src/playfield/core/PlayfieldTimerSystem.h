#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

namespace Features::Playfield::Timer {

/// Counts every Timer down, once in each tick that has passed time. A system that waits gives an entity a Timer and
/// reacts to its removal.
class PlayfieldTimerSystem : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit PlayfieldTimerSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.hasTick(); }
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> ticks) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _timers;
};

}  // namespace Features::Playfield::Timer
