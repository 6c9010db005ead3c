#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/ReactiveEcsSystemController.h"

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
  PlayFieldGroup _unplayed;
};

}  // namespace Finish
}  // namespace Features::Playfield
