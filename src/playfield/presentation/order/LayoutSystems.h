#pragma once
#include <glm/vec3.hpp>

#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Where stack cards lie, and what is seen of the tray.

namespace Features::Playfield::Views {
class PlayfieldCanvas;

namespace Infrastructure {
/// Lays its cards out anew when one comes or goes.
class StackLayoutViewSystemBase : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  explicit StackLayoutViewSystemBase(Ref<PlayFieldContext> playField);
  bool Filter(PlayFieldEntity& card) override;
  /// Lets a card glide there in the scene. One that is on its way only changes its end.
  void ApplyPosition(PlayFieldEntity& card, glm::vec3 endPosition);

  PlayFieldGroup Group;
};
}  // namespace Infrastructure

/// The next card to draw lies on the right.
class StackLayoutViewSystem : public Infrastructure::StackLayoutViewSystemBase {
 public:
  StackLayoutViewSystem(Ref<PlayfieldCanvas> canvas, Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayfieldCanvas> _canvas;
  Ref<PlayFieldContext> _playField;
};

/// Only the uppermost card of the tray is seen once it has landed.
class TrayTurnedOffViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit TrayTurnedOffViewSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override { return card.isTrayCard() && card.isPlacedOnCurrentTrayPos(); }
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  PlayFieldGroup _onTray;
};

}  // namespace Features::Playfield::Views
