#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Common {
class ShinyCanvasSpriteAnimator;
}

namespace Features::Playfield::Views {

/// Lies on the back of a surprise card: marks that bob, a gleam now and then, and sparks when the card opens.
class SurpriseCardView : public Engine::Component {
 public:
  Task<> PlayAliveAnimation();
  /// The sparks fly below this parent: the back is about to turn away.
  Task<> ShowSurpriseEffect(Engine::Link<Engine::Node> parent);

  static void Describe(Fields<SurpriseCardView>& f);

 protected:
  void OnDestroyed() override;

 private:
  Engine::Link<Engine::Node> _lightObject, _particleEffect;
  Engine::Link<Common::ShinyCanvasSpriteAnimator> _shinyObject;
  float _particleDurationTime = 1, _shinyEffectDurationTime = 1;  // seconds
};

}  // namespace Features::Playfield::Views
