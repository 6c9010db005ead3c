#pragma once
#include "base/Event.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"

namespace Common {
class CanvasSpriteRenderer;
}

namespace Features::Playfield::Views {

/// On the front of an add-N card: how many cards it has to give, and a diamond that turns now and then.
class AddNCardView : public Engine::Component {
 public:
  /// No sprite: no number.
  void SetPlusCardImage(const Engine::Sprite& number);
  void StopAnimation();
  static void Describe(Fields<AddNCardView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { StopAnimation(); }

 private:
  Engine::Link<Engine::Node> _diamondTransform;
  Engine::Link<Common::CanvasSpriteRenderer> _plusCardImage;
  Engine::Tween _diamondAnimSequence;
};

/// Lies over the level while an add-N card hands its cards out: a tap hurries it.
class AddNCardSpeedUp : public Engine::Component, public Engine::IPointerClick {
 public:
  Event<> SpeedUp;
  void OnPointerClick(Engine::PointerEvent&) override { SpeedUp(); }
  static void Describe(Fields<AddNCardSpeedUp>&) {}
};

}  // namespace Features::Playfield::Views
