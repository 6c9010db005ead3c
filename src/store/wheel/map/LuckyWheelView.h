#pragma once
#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "common/player/queries/CropQueries.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"

namespace Features::Map::Views::LuckyWheel {

/// A wheel of the map whose level is won. It waits until its opening is played.
class LuckyWheelOpeningAnimationView : public Engine::Component {
 public:
  Event<> MovedAround, MovingFinished;

  /// The animation moves whatever hangs below this node.
  Engine::Node& AnimationParent() const { return *_animationParent; }
  /// Ends when the wheel turns; the animation goes on a little longer.
  Task<> PlayOpeningAnimation(CancellationToken token);
  Task<> WaitForEndOfAnimation(CancellationToken token);

  static void Describe(Fields<LuckyWheelOpeningAnimationView>& f);

 private:
  void OnMovedAround() { MovedAround(); }
  void OnMovingFinished() { MovingFinished(); }
  void OnOpeningAnimationFinished() { _isOpeningAnimationPlayed = true; }
  void OnAnimationFinished() { _isOpeningAnimationFinished = true; }

  Engine::Link<Engine::Node> _animationParent, _openingParticlesParent;
  Engine::Link<Engine::Animator> _animator;
  bool _isOpeningAnimationPlayed = false, _isOpeningAnimationFinished = false;
};

/// A wheel on the map's road: tied with a bow, ready to turn, or played.
class LuckyWheelView : public Engine::Component {
 public:
  void SetState(Common::WheelState state) const;
  /// None unless the wheel is opening.
  LuckyWheelOpeningAnimationView* OpeningAnimation() const {
    return _openingState->Owner().IsActive() ? _openingState.Get() : nullptr;
  }

  static void Describe(Fields<LuckyWheelView>& f);

 private:
  Engine::Link<Engine::Node> _closedState, _doneState;
  Engine::Link<LuckyWheelOpeningAnimationView> _openingState;
};

}  // namespace Features::Map::Views::LuckyWheel
