/*
 * Declares the three steps that empty the board at a level's end: waiting for the cards to come to
 * rest, fading the canvas, and flinging the cards away. Each derives from LevelEndStepSystem with
 * its own pair of start and end events and does its work in Perform. They share no members; what
 * passes between them lies in the playfield's entities and the canvas.
 */
#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "base/Random.h"
#include "ecs/PlayField.h"
#include "playfield/finish/presentation/LevelEndStepSystem.h"
#include "playfield/requests/PlayfieldRequests.h"

namespace Common {
class CanvasLocker;
}

// How the board leaves the screen.

namespace Features::Playfield {
namespace Views {
class PlayfieldCanvas;
}

namespace Finish {
/// Says when every card has come to rest.
class FinishWaitAllAnimationSystem
    : public LevelEndStepSystem<Common::WaitAllAnimationStartEvent, Common::WaitAllAnimationEndEvent> {
 public:
  // playField is copied into _playField and not moved, since _animated is built from the same
  // parameter after it.
  FinishWaitAllAnimationSystem(Ref<PlayFieldContext> playField, Ref<Common::CanvasLocker> locker)
      : _playField(playField),
        _locker(std::move(locker)),
        _animated(playField->GetGroup(PlayFieldMatcher::CardAnimationType)) {}

 protected:
  Task<> Perform(Common::WaitAllAnimationStartEvent start, CancellationToken token) override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::CanvasLocker> _locker;
  PlayFieldGroup _animated;
};

/// Clears the view for the last window.
class FinishPlayfieldFadeSystem
    : public LevelEndStepSystem<Common::PlayfieldFadeStartEvent, Common::PlayfieldFadeEndEvent> {
 public:
  FinishPlayfieldFadeSystem(Ref<Views::PlayfieldCanvas> canvas, Ref<Common::CanvasLocker> locker)
      : _canvas(std::move(canvas)), _locker(std::move(locker)) {}

 protected:
  Task<> Perform(Common::PlayfieldFadeStartEvent start, CancellationToken token) override;

 private:
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<Common::CanvasLocker> _locker;
};
}  // namespace Finish

namespace Explode {
/// Flings the cards of a lost level off the screen: from its middle, or from a bomb.
class ExplodePlayfieldSystem
    : public Finish::LevelEndStepSystem<Common::ExplodePlayfieldStartEvent, Common::ExplodePlayfieldEndEvent> {
 public:
  ExplodePlayfieldSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas, Ref<IRandom> random);

 protected:
  Task<> Perform(Common::ExplodePlayfieldStartEvent start, CancellationToken token) override;

 private:
  void ExplodePlayfield();
  Task<> FlyOut(PlayFieldEntity& card, glm::vec2 scroll, glm::vec3 center);
  glm::vec3 DirectionFrom(glm::vec3 center, glm::vec3 place);
  float RangeForRotation();

  Ref<PlayFieldContext> _playField;
  Ref<Views::PlayfieldCanvas> _canvas;
  Ref<IRandom> _random;
  // _all serves the Suicide explosion and _board the others, though reflections are faded through
  // _board in both cases. _streakCards is used just to cancel work on a Suicide.
  PlayFieldGroup _all, _board, _streakCards;
};
}  // namespace Explode

}  // namespace Features::Playfield
