#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "base/Random.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsSystemController.h"

namespace Common {
class CanvasLocker;
}

// How the board leaves the screen.

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}
using Common::Ecs::Systems::Infrastructure::EcsSystemController;

namespace Finish {
/// Says when every card has come to rest.
class FinishWaitAllAnimationSystem : public EcsSystemController {
 public:
  FinishWaitAllAnimationSystem(Ref<PlayFieldContext> playField, Ref<Common::CanvasLocker> locker)
      : _playField(playField),
        _locker(std::move(locker)),
        _animated(playField->GetGroup(PlayFieldMatcher::CardAnimationType)) {}

 protected:
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> WaitForAnimations();

  Ref<PlayFieldContext> _playField;
  Ref<Common::CanvasLocker> _locker;
  PlayFieldGroup _animated;
};

/// Clears the view for the last window.
class FinishPlayfieldFadeSystem : public EcsSystemController {
 public:
  FinishPlayfieldFadeSystem(Ref<Views::PlayfieldCanvas> canvas, Ref<Common::CanvasLocker> locker)
      : _canvas(std::move(canvas)), _locker(std::move(locker)) {}

 protected:
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> FadePlayfield(bool isWon);

  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<Common::CanvasLocker> _locker;
};
}  // namespace Finish

namespace Explode {
/// Flings the cards of a lost level off the screen: from its middle, or from a bomb.
class ExplodePlayfieldSystem : public EcsSystemController {
 public:
  ExplodePlayfieldSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas, Ref<IRandom> random);

 protected:
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void ExplodePlayfield();
  Task<> FlyOut(PlayFieldEntity& card, glm::vec2 scroll, glm::vec3 center);
  glm::vec3 DirectionFrom(glm::vec3 center, glm::vec3 place);
  float RangeForRotation();

  Ref<PlayFieldContext> _playField;
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<IRandom> _random;
  PlayFieldGroup _all, _board, _streakCards;
};
}  // namespace Explode

}  // namespace Features::Playfield
