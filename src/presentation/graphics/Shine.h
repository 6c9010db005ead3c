#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Moving.h"
#include "presentation/graphics/TimeValues.h"

namespace Common {

/// How the light of an overlay meets what lies below.
enum class Blend { AlphaBlend, Additive, Zero };

/// A band of light and its way across a picture.
struct ShinyProperty {
  bool Overlay = false;  ///< only the light is drawn, without the picture
  Blend OverlayBlend = Blend::AlphaBlend;
  // These change over the lifetime. Lengths are shares of the picture, angles degrees.
  ValueCurve Width = 0.1f, Smooth = 0.1f, Rotation = 0.f, Shift = 0.f;
  bool ShiftBorder = false, ShiftCenter = false;
  float Lifetime = 5;                                                ///< seconds of a sweep
  Engine::Curve PositionOverLifetime{{{0, 0, 1, 1}, {1, 1, 1, 1}}};  ///< without keys nothing moves
  bool Loop = true;
  float BlendFactor = 0;  ///< how much the light covers in place of brightening
  ColorGradient Color;
  Engine::vec2 Cuttoff{0.8f, 0.99f};  ///< with the grayscale mask: how bright the picture has to be
  bool GrayscaleMask = false, GrayscaleDisplacement = false;
  ValueCurve Displacement = 0.3f;
  Engine::Sprite Mask;
  static void Describe(Fields<ShinyProperty>& f);
};

/// Lets light sweep over the graphic of its node, again and again or when it is told to.
class ShinyAnimator : public Engine::Moving, public Engine::MeshModifier {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<ShinyAnimator>& f);
  const ShinyProperty& Property() const { return _property; }
  void SetProperty(ShinyProperty property);

  /// Raised at the start of a sweep. A single one tells it again only after ResetEventFlag.
  Event<> ShinyAnimationStarted;
  void ResetEventFlag() { _wasEventSent = false; }
  /// Ends in peace when it is cancelled midway.
  Task<> PlayOnce(CancellationToken token = {});
  /// Leaves its place to an animation from now on: 0 to 1.
  void Update(float value);

  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
  Engine::MeshModifier* AsMeshModifier() override { return this; }
  const Engine::Material& Light() const { return *_material; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnMove(double seconds) override;
  void OnFieldsApplied() override;

 private:
  void UpdateProperty();
  void Show(float time);

  ShinyProperty _property;
  bool _playOnEnable = true;
  Ref<Engine::Material> _material, _defaultMaterial;
  bool _isManual = false, _wasEventSent = false;
  float _updateValue = 0, _shown = -1;  // -1: nothing
  double _time = 0;                     // since the sweep began
};

// One for each kind of graphic, as templates name them.
class ShinyCanvasSpriteAnimator : public ShinyAnimator {
 public:
  static void Describe(Fields<ShinyCanvasSpriteAnimator>& f) { f.Base<ShinyAnimator>(); }
};
class ShinyGraphicAnimator : public ShinyAnimator {
 public:
  static void Describe(Fields<ShinyGraphicAnimator>& f) { f.Base<ShinyAnimator>(); }
};
class ShinySpriteRendererAnimator : public ShinyAnimator {
 public:
  static void Describe(Fields<ShinySpriteRendererAnimator>& f) { f.Base<ShinyAnimator>(); }
};
/// The light falls on the pictures in a text.
class ShinyGLXAnimator : public ShinyAnimator {
 public:
  static void Describe(Fields<ShinyGLXAnimator>& f) { f.Base<ShinyAnimator>(); }
  void OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) override;
};

/// Lets an animation move the light.
class ShinyAnimation : public Engine::Component {
 public:
  static void Describe(Fields<ShinyAnimation>& f);

 protected:
  void OnEnabled() override { UpdateValue(); }
  void OnFieldsApplied() override;

 private:
  void UpdateValue();
  float _value = 0;
};

}  // namespace Common
