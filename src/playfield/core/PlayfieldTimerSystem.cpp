/*
 * Takes the tick's DeltaTime off every Timer each time a Tick is set, and removes those that have
 * run out.
 */
#include "playfield/core/PlayfieldTimerSystem.h"

#include "ecs/components/Infrastructure.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Timer {

PlayfieldTimerSystem::PlayfieldTimerSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::Tick).Added()}),
      _playField(playField),
      _timers(playField->GetGroup(M::Timer)) {}

void PlayfieldTimerSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity>) {
  float passed = _playField->tick().DeltaTime;
  for (auto& entity : _timers) {
    auto [current, max] = entity.timer();
    // A timer with exactly the passed time left goes too, so what is written back is above zero.
    current > passed ? entity.ReplaceTimer(current - passed, max) : entity.RemoveTimer();
  }
}

}  // namespace Features::Playfield::Timer
