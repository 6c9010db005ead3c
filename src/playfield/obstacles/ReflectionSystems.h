#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// A reflection card has no value of its own. While it lies open it mirrors the card on the tray; a tap makes it that
// card for good (SetUndoStepToReflectionViewSystem).

namespace Features::Playfield::Reflection {

/// The newest card that has landed on the tray, or none. A card in flight does not count yet.
PlayFieldEntity* FindMirroredCard(PlayFieldContext& playField);

/// A card that is covered and face down again mirrors nothing.
class ReflectionCardCloseSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ReflectionCardCloseSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// Only a classic card is mirrored.
class ReflectionUpdateFaceSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ReflectionUpdateFaceSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _open;
};

}  // namespace Features::Playfield::Reflection
