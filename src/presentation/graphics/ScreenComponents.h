#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"

namespace Common {

/// Shows as much as at the reference shape on screens of any shape: the width is kept on narrow ones, the height on
/// wide ones.
class CameraScaler : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<CameraScaler>& f);
  void Handle();
  float MatchWidthOrHeight() const { return _matchWidthOrHeight; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  float GetScaleMathModeRatio() const;
  void SetScaleFactor(float scale);

  bool _useScaleMathMode = true;
  float _scaleMathModeWidth = 1334, _scaleMathModeHeight = 750, _scaleMathModeRatio = 1.77f;
  float _referenceValue = 7;  // orthographic size or field of view at scale 1
  Engine::vec2 _referenceResolution{800, 600};
  float _matchWidthOrHeight = 0, _prevScaleFactor = 0;
  Subscription _resized;
};

/// Makes the canvas scaler of its node fit the height on wide screens and the width on others.
class CanvasScalerRatioAdapter : public Engine::Component {
 public:
  static void Describe(Fields<CanvasScalerRatioAdapter>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _resized.Dispose(); }

 private:
  void Apply();
  float _scaleMathModeRatio = 1.77f;
  Subscription _resized;
};

/// Makes its node as large as the reference of the canvas scaler above.
class CanvasScalerSize : public Engine::Component {
 public:
  static void Describe(Fields<CanvasScalerSize>&) {}

 protected:
  void OnEnabled() override { UpdateLockProperties(); }
  void OnParentChanged() override { UpdateLockProperties(); }

 private:
  void UpdateLockProperties();
  Engine::vec2 _lastSizeDelta{2048, 1152};
};

/// Draws the graphic of its node without perspective, as large as the camera sees it at its distance. Its material has
/// a shader that reads "_ProjectionMatrix", such as "Sprites/Orthographic".
class OrthographicProjection : public Engine::Component {
 public:
  static void Describe(Fields<OrthographicProjection>& f);

 protected:
  void OnEnabled() override;
  void OnLateUpdate() override;

 private:
  bool _calculateDistanceByPivot = false;
  Engine::Link<Engine::Node> _pivot;
  Engine::mat4 _last{0};
};

/// Clears what lies below its camera before that draws.
class ClearRenderTarget : public Engine::Component {
 public:
  static void Describe(Fields<ClearRenderTarget>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool _clearColor = true;
  Engine::vec4 _backgroundColor{0, 0, 0, 1}, _lastColor{0};
  Engine::Camera::ClearMode _lastMode = Engine::Camera::ClearMode::Nothing;
};

/// When it is enabled, sorts the group on its node by its place along an axis.
class SortingAxis : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<SortingAxis>& f);
  void SetAxis(Engine::vec3 axis) { _sortingAxis = axis; }

 protected:
  void OnEnabled() override;

 private:
  Engine::vec3 _sortingAxis{0, 1, 0};
};

/// The game's sorting layers, from back to front.
namespace SortingLayers {
void Define();  ///< before the first scene
int Default();
int MapAssets();
int HarvestParticles();
int PlayfieldOverlay();
int UIOverlay();
}  // namespace SortingLayers

}  // namespace Common
