/*
 * Fits cameras, canvases and sorting to the screen and the scene. The camera and canvas scalers
 * compare the screen's aspect with a limit, once when enabled and again at each resize.
 * OrthographicProjection instead works out its matrix in every late update and passes it on only
 * when it differs. The components reach their targets through the node they sit on or one above
 * it, and most do nothing when the target isn't there.
 */
#include "presentation/graphics/ScreenComponents.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/CanvasScaler.h"

namespace Common {
using Engine::vec2;
using Engine::vec3;

static float ScreenAspect() { return Engine::Screen::Size().x / Engine::Screen::Size().y; }

// ---- cameras

void CameraScaler::Describe(Fields<CameraScaler>& f) {
  f("_useScaleMathMode", &CameraScaler::_useScaleMathMode);
  f("_scaleMathModeWidth", &CameraScaler::_scaleMathModeWidth);
  f("_scaleMathModeHeight", &CameraScaler::_scaleMathModeHeight);
  f("_scaleMathModeRatio", &CameraScaler::_scaleMathModeRatio);
  f("_referenceValue", &CameraScaler::_referenceValue);
  f("_referenceResolution", &CameraScaler::_referenceResolution);
}

float CameraScaler::GetScaleMathModeRatio() const {
  return _useScaleMathMode ? _scaleMathModeRatio : _scaleMathModeWidth / _scaleMathModeHeight;
}

// Above the limit the scale is 1 and the height stays. Otherwise the scale is the screen's aspect
// over the reference's: at 800 by 600 a square screen gets 0.75, so an orthographic size of 7
// grows to 9.33 and the width seen is the same as at 4:3.
void CameraScaler::Handle() {
  float aspect = ScreenAspect();
  _matchWidthOrHeight = aspect > GetScaleMathModeRatio() ? 1 : 0;
  SetScaleFactor(_matchWidthOrHeight == 1 ? 1 : aspect / (_referenceResolution.x / _referenceResolution.y));
}

void CameraScaler::SetScaleFactor(float scale) {
  auto* camera = Owner().Get<Engine::Camera>();
  // The remembered scale starts at 0, so the first real scale gets through.
  if (!camera || std::abs(scale - _prevScaleFactor) < 1e-6f) return;
  _prevScaleFactor = scale;
  if (camera->IsOrthographic()) {
    camera->SetOrthographicSize(_referenceValue / scale);
  } else {
    camera->SetFieldOfView(_referenceValue / scale);
  }
}

void CameraScaler::OnEnabled() {
  _resized = Engine::Screen::Resized.Subscribe(this, &CameraScaler::Handle);
  // A resize may never come, so the present size is applied at once.
  Handle();
}

void CameraScaler::OnDisabled() {
  _resized.Dispose();
  // Goes back to the reference value, not to what the camera had before it was enabled.
  SetScaleFactor(1);
}

void ClearRenderTarget::Describe(Fields<ClearRenderTarget>& f) {
  f("_clearColor", &ClearRenderTarget::_clearColor);
  f("_backgroundColor", &ClearRenderTarget::_backgroundColor);
}

void ClearRenderTarget::OnEnabled() {
  auto* camera = Owner().Get<Engine::Camera>();
  if (!camera || !_clearColor) return;
  // Colour and mode are kept before the line below replaces them, for OnDisabled to put back.
  // _clearColor has to stay the same in between, as both methods ask it.
  _lastColor = camera->Background();
  _lastMode = camera->Clears();
  camera->SetBackground(_backgroundColor);
}

void ClearRenderTarget::OnDisabled() {
  auto* camera = Owner().Get<Engine::Camera>();
  if (camera && _clearColor) camera->SetBackground(_lastColor, _lastMode);
}

void OrthographicProjection::Describe(Fields<OrthographicProjection>& f) {
  f("_calculateDistanceByPivot", &OrthographicProjection::_calculateDistanceByPivot);
  f("_pivot", &OrthographicProjection::_pivot);
}

void OrthographicProjection::OnEnabled() {
  static const Ref<Engine::Material> material = [] {
    Engine::Shaders::Add("Sprites/Orthographic", "void main() { result = Common(); }", R"(
uniform mat4 _ProjectionMatrix;
vec4 Place(vec3 world) { return _ProjectionMatrix * vec4(world, 1.0); })");
    return std::make_shared<Engine::Material>("Sprites/Orthographic");
  }();
  auto* graphic = Owner().Get<Engine::Graphic>();
  // A material that is already set is left alone, and then has to read the matrix itself.
  if (graphic && !graphic->CurrentMaterial()) graphic->SetMaterial(material);
}

void OrthographicProjection::OnLateUpdate() {
  auto* graphic = Owner().Get<Engine::Graphic>();
  // Looks for a perspective camera whose layer mask has the bit of this node's layer; the first
  // one found is used.
  auto sees = [&](auto& camera) { return !camera->IsOrthographic() && (camera->Layers() >> Owner().Layer & 1); };
  auto camera = std::ranges::find_if(Engine::Camera::Enabled(), sees);
  if (!graphic || camera == Engine::Camera::Enabled().end()) return;
  auto& by = **camera;
  float depth = (_calculateDistanceByPivot && _pivot ? *_pivot : Owner()).WorldPosition().z;
  // Half the height that the camera sees at that depth: 10 units away with a field of view of 60
  // degrees it is about 5.77. The distance is taken along the world's z only, which suits a camera
  // that looks along z.
  float height = std::abs(by.Owner().WorldPosition().z - depth) * std::tan(glm::radians(by.FieldOfView() / 2));
  float width = height * by.Aspect();
  auto flat = glm::ortho(-width, width, -height, height, by.Near(), by.Far());
  // The inverse cancels the perspective in ViewProjection and leaves the view, which the flat
  // projection then follows.
  auto projection = flat * glm::inverse(by.Projection()) * by.ViewProjection();
  if (projection == _last) return;
  _last = projection;
  static const Engine::PropertyId kProjection("_ProjectionMatrix");
  graphic->Properties().Set(kProjection, projection);
  Owner().Touch(Engine::Change::Look);
}

// ---- canvases

void CanvasScalerRatioAdapter::Describe(Fields<CanvasScalerRatioAdapter>& f) {
  f("_scaleMathModeRatio", &CanvasScalerRatioAdapter::_scaleMathModeRatio);
}

void CanvasScalerRatioAdapter::OnEnabled() {
  _resized = Engine::Screen::Resized.Subscribe(this, &CanvasScalerRatioAdapter::Apply);
  Apply();
}

void CanvasScalerRatioAdapter::Apply() {
  auto* scaler = Owner().Get<Engine::CanvasScaler>();
  // At exactly the limit the width is matched.
  if (scaler) scaler->SetMatchWidthOrHeight(ScreenAspect() > _scaleMathModeRatio ? 1 : 0);
}

void CanvasScalerSize::UpdateLockProperties() {
  auto& node = Owner();
  node.SetAnchors(vec2(0.5f), vec2(0.5f));
  // The last known size holds while there is no scaler above, as after a move to another parent.
  node.SetSizeDelta(_lastSizeDelta);
  auto* scaler = node.GetAbove<Engine::CanvasScaler>();
  if (!scaler) return;
  // Anchors and size have already changed when this throws.
  if (scaler->ScaleMode() != Engine::CanvasScaler::Mode::ScaleWithScreenSize) {
    throw InvalidOperation("Use ScaleWithScreenSize for " + node.Name() + " RectTransform");
  }
  if (scaler->ReferenceResolution() != vec2(0)) _lastSizeDelta = scaler->ReferenceResolution();
  node.SetSizeDelta(scaler->ReferenceResolution());
}

// ---- sorting

void SortingAxis::Describe(Fields<SortingAxis>& f) { f("_sortingAxis", &SortingAxis::_sortingAxis); }

void SortingAxis::OnEnabled() {
  auto* group = Owner().Get<Engine::SortingGroup>();
  // Rounds up, so along the default axis a height of 2.3 gives order 3 and -2.3 gives -2. Places
  // that round to the same number share an order, and later movement doesn't change it.
  if (group) group->SetOrder(int(std::ceil(glm::dot(Owner().WorldPosition(), _sortingAxis))));
}

// The order of this list is the order of drawing, and the names have to match those looked up
// below, including the space in "UI Overlay".
void SortingLayers::Define() {
  Engine::SortingLayers::Set({"Default", "MapAssets", "HarvestParticles", "PlayfieldOverlay", "UI Overlay"});
}
int SortingLayers::Default() { return Engine::SortingLayers::Find("Default"); }
int SortingLayers::MapAssets() { return Engine::SortingLayers::Find("MapAssets"); }
int SortingLayers::HarvestParticles() { return Engine::SortingLayers::Find("HarvestParticles"); }
int SortingLayers::PlayfieldOverlay() { return Engine::SortingLayers::Find("PlayfieldOverlay"); }
int SortingLayers::UIOverlay() { return Engine::SortingLayers::Find("UI Overlay"); }

}  // namespace Common
