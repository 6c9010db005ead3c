#pragma once
#include <glm/vec3.hpp>

#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Cards fly to the tray. The rules have moved them already; a flight runs under its card's own source. Code that
// cancels that also removes the card's CardAnimationType.

namespace Features::Playfield {

namespace Views {
class PlayfieldCanvas;

/// Gives the seconds between two places in the scene.
float CalculateCardAnimationDuration(glm::vec3 from, glm::vec3 to, float minDuration, float maxDuration,
                                     bool needsSqrt);
/// The end of every flight to the tray.
void LandOnTray(PlayFieldEntity& card);

/// A card of the stack turns over on its way, unless its front is shown already.
Task<> PlayMoveFromStackToTrayAnimation(PlayFieldContext& playField, PlayFieldEntity& card, Ref<PlayfieldCanvas> canvas,
                                        CancellationToken token, bool isShowingFront);
}  // namespace Views

namespace Stack::Views {
using Playfield::Views::PlayfieldCanvas;

class MoveStackCardToTrayViewSystem : public EcsSystemController, public Common::Ecs::IExecuteSystem {
 public:
  MoveStackCardToTrayViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  PlayFieldGroup _drawn;
};

/// A played card rises, makes one turn and comes down on the tray.
class MovePlayfieldCardToTrayViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  MovePlayfieldCardToTrayViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Task<> PlayAnim(PlayFieldEntity& card, glm::vec3 tray, CancellationToken token);
  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
};
}  // namespace Stack::Views

namespace Views {
/// Cards that play themselves go on once what has been played has left the board.
class RequestAutoplayedCardAnimationSystem
    : public Common::Ecs::Systems::Infrastructure::ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit RequestAutoplayedCardAnimationSystem(Ref<PlayFieldContext> playField);

 protected:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(Common::Ecs::EntitySpan<PlayFieldEntity> cards) override;

 private:
  bool AllObstaclesCleared(const PlayFieldEntity& card);
  bool CodeBreakersCleared(const PlayFieldEntity& card);

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _collectedPages, _leavingLadderCards, _leavingCodeBreakers;
};
}  // namespace Views

}  // namespace Features::Playfield
