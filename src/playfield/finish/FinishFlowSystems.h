#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

// How the world and the states of a level tell each other that it ends.

namespace Features::Playfield {
class FinishPlayfieldEvent;

namespace Finish {

/// Tells the states once how the level has ended.
class RequestChangeStateOnFinishSystem
    : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RequestChangeStateOnFinishSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> entities) override;

 private:
  FinishPlayfieldEvent CreateFinishPlayfieldEvent();

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _unplayed, _boneRewards;
};

/// Says when every card has come to rest.
class FinishWaitAllAnimationSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController {
 public:
  explicit FinishWaitAllAnimationSystem(Ref<PlayFieldContext> playField);

 protected:
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> WaitForAnimations();

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _animated;
};

}  // namespace Finish
}  // namespace Features::Playfield
