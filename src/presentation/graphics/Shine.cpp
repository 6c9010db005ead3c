/*
 * Sweeps a band of light over a picture by feeding curves into a shader. ShinyAnimator swaps its
 * own material onto the graphic while enabled: UpdateProperty writes the settings that don't
 * depend on time, OnMove picks the time and Show writes the curves at that time. The time comes
 * either from its own clock or, in manual mode, from _updateValue, which PlayOnce and Update set.
 * OnMesh gives the shader each vertex's place in the picture and whether it shines. ShinyAnimation
 * drives the animator from a single field.
 */
#include "presentation/graphics/Shine.h"

#include "base/Log.h"
#include "engine/graphics/MaterialFile.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;
using Engine::vec4;

// uv1 says where in the picture a point lies, and whether it shines at all. _Shift.x moves the whole band, or bends it
// by moving only its ends (y) or only its middle (z).
static const char* const kShineShader = R"(
uniform float _Position;
uniform float _Wight;
uniform float _Smooth;
uniform float _Rotation;
uniform float _BlendFactor;
uniform float _BlendDst;
uniform float _Displacement;
uniform vec4 _Shift;
uniform vec4 _ShinyColor;
uniform vec4 _Cuttoff;
uniform sampler2D _ShinyMask;
uniform vec4 _ShinyMaskUv, _ShinyMaskDrawn;
void main() {
  vec4 item = Common();
  float gray = dot(item.rgb, vec3(0.299, 0.587, 0.114)) / max(item.a, 0.001);
  vec2 way = vec2(cos(_Rotation), sin(_Rotation));
  float along = dot(uv1.xy - 0.5, way) / (abs(way.x) + abs(way.y)) + 0.5;
#ifdef SHINY_GRAYSCALE_DISPL
  along += (gray - 0.5) * _Displacement;
#endif
  float room = _Wight + _Smooth;
  float middle = mix(-room, 1.0 + room, _Position);
  float outwards = abs(dot(uv1.xy - 0.5, vec2(-way.y, way.x))) * 2.0 / (abs(way.x) + abs(way.y));
  middle += _Shift.x * (_Shift.y == _Shift.z ? 1.0 : mix(outwards * outwards, 1.0 - outwards * outwards, _Shift.z));
  float light = 1.0 - smoothstep(_Wight, _Wight + max(_Smooth, 0.001), abs(along - middle));
  light *= 0.65 * uv1.z * item.a * _ShinyColor.a;  // a gleam: what it falls on stays visible
#ifdef SHINY_GRAYSCALE
  light *= smoothstep(_Cuttoff.x, _Cuttoff.y, gray);
#endif
#ifdef SHINY_MASK_R
  light *= FromSprite(_ShinyMask, _ShinyMaskUv, _ShinyMaskDrawn, uv1.xy).r;
#endif
#ifdef SHINY_OVERLAY
  result = vec4(_ShinyColor.rgb * light, _BlendDst > 1.5 ? light : 0.0);
#else
  vec3 lit = mix(item.rgb + _ShinyColor.rgb * light, mix(item.rgb, _ShinyColor.rgb * item.a, light), _BlendFactor);
  result = vec4(min(lit, vec3(item.a)), item.a);
#endif
})";

static Engine::PropertyId Id(const char* name) { return Engine::PropertyId(name); }

/// The graphics card's number of the factor for what lies below.
static float BlendDestination(Blend blend) { return blend == Blend::AlphaBlend ? 10 : 1; }

void ShinyProperty::Describe(Fields<ShinyProperty>& f) {
  f("Overlay", &ShinyProperty::Overlay);
  f("OverlayBlend", &ShinyProperty::OverlayBlend);
  f("Width", &ShinyProperty::Width);
  f("Smooth", &ShinyProperty::Smooth);
  f("Rotation", &ShinyProperty::Rotation);
  f("Shift", &ShinyProperty::Shift);
  f("ShiftBorder", &ShinyProperty::ShiftBorder);
  f("ShiftCenter", &ShinyProperty::ShiftCenter);
  f("Lifetime", &ShinyProperty::Lifetime);
  f("PositionOverLifetime", &ShinyProperty::PositionOverLifetime);
  f("Loop", &ShinyProperty::Loop);
  f("BlendFactor", &ShinyProperty::BlendFactor);
  f("Color", &ShinyProperty::Color);
  f("Cuttoff", &ShinyProperty::Cuttoff);
  f("GrayscaleMask", &ShinyProperty::GrayscaleMask);
  f("GrayscaleDisplacement", &ShinyProperty::GrayscaleDisplacement);
  f("Displacement", &ShinyProperty::Displacement);
  f("Mask", &ShinyProperty::Mask);
}

void ShinyAnimator::Describe(Fields<ShinyAnimator>& f) {
  f("_property", &ShinyAnimator::_property);
  f("_playOnEnable", &ShinyAnimator::_playOnEnable);
}

// While disabled only the settings are stored, and OnEnabled applies them. The material may not
// exist before that, so UpdateProperty must not run earlier.
void ShinyAnimator::SetProperty(ShinyProperty property) {
  _property = std::move(property);
  OnFieldsApplied();
}

void ShinyAnimator::OnFieldsApplied() {
  if (IsActiveAndEnabled()) UpdateProperty();
}

void ShinyAnimator::OnEnabled() {
  Moving::OnEnabled();
  // Each animator has a material of its own, because its values change with its own time. It is
  // made once and kept when the component is disabled.
  if (!_material) {
    Engine::Shaders::Add("Sprites/Shiny", kShineShader);
    _material = std::make_shared<Engine::Material>("Sprites/Shiny");
  }
  _isManual = !_playOnEnable;
  _updateValue = 0;
  _time = 0;
  UpdateProperty();
  if (auto* graphic = Owner().Get<Engine::Graphic>()) {
    _defaultMaterial = graphic->CurrentMaterial();
    graphic->SetMaterial(_material);
    graphic->MarkStale();
  }
}

void ShinyAnimator::OnDisabled() {
  _updateValue = 0;
  auto* graphic = Owner().Get<Engine::Graphic>();
  // If something else has set another material in the meantime, that one stays.
  if (graphic && graphic->CurrentMaterial() == _material) {
    graphic->SetMaterial(_defaultMaterial);
    graphic->MarkStale();
  }
}

void ShinyAnimator::UpdateProperty() {
  auto& values = _material->Values;
  values.Set(Id("_BlendFactor"), _property.BlendFactor);
  values.Set(Id("_Cuttoff"), vec4(_property.Cuttoff, 0, 0));
  // Without the overlay keyword the shader doesn't read this value.
  values.Set(Id("_BlendDst"), _property.Overlay ? BlendDestination(_property.OverlayBlend) : 10);
  _material->SetKeyword("SHINY_OVERLAY", _property.Overlay);
  _material->SetKeyword("SHINY_GRAYSCALE", _property.GrayscaleMask);
  _material->SetKeyword("SHINY_GRAYSCALE_DISPL", _property.GrayscaleDisplacement);
  _material->SetKeyword("SHINY_MASK_R", bool(_property.Mask));
  if (_property.Mask) Engine::SetPicture(values, "_ShinyMask", _property.Mask);
  // No time in the range from 0 to 1 equals -1, so the next Show writes all curves again even if
  // the time stands still.
  _shown = -1;
}

void ShinyAnimator::OnMove(double seconds) {
  float time = _updateValue;
  if (!_isManual) {
    // The time is taken before the clock moves on, so the first frame shows the very start.
    time = float(_time / _property.Lifetime);
    _time += seconds;
    // With a lifetime of 2, a clock at 2.1 gives 1.05 and the sweep is over. A loop sets the clock
    // back to 0, drops the extra 0.1 and lets the event below fire again in this same call.
    // Without a loop the clock runs on and the time stays 0.
    if (time > 1) {
      if (_property.Loop) {
        _time = 0;
        _wasEventSent = false;
      }
      time = 0;
    }
  }
  // The exchange returns the old flag, so the event fires once until a loop clears it, in manual
  // mode as well.
  if (!std::exchange(_wasEventSent, true)) ShinyAnimationStarted();
  Show(time);
}

void ShinyAnimator::Show(float time) {
  // Without keys there is no position to show, and the material keeps its values.
  if (time == _shown || _property.PositionOverLifetime.Keys.empty()) return;
  _shown = time;
  static const auto position = Id("_Position"), width = Id("_Wight"), smooth = Id("_Smooth"), turn = Id("_Rotation"),
                    shift = Id("_Shift"), color = Id("_ShinyColor"), displacement = Id("_Displacement");
  auto& values = _material->Values;
  values.Set(position, _property.PositionOverLifetime.At(time));
  values.Set(width, _property.Width.GetValue(time));
  values.Set(smooth, _property.Smooth.GetValue(time));
  // The curve is in degrees and the shader takes radians: 90 becomes about 1.571.
  values.Set(turn, _property.Rotation.GetValue(time) * 0.017453292f);
  values.Set(shift, vec4(_property.Shift.GetValue(time), _property.ShiftBorder, _property.ShiftCenter, 0));
  values.Set(color, _property.Color.GetValue(time));
  values.Set(displacement, _property.Displacement.GetValue(time));
  Owner().Touch(Engine::Change::Look);
}

// A token that is already cancelled throws before anything changes. The tween only moves
// _updateValue; OnMove shows it. Afterwards the animator stays in manual mode, resting at time 0,
// until it is enabled again.
Task<> ShinyAnimator::PlayOnce(CancellationToken token) {
  token.ThrowIfCancelled();
  _isManual = true;
  _updateValue = 0;
  auto sweep = Engine::TweenValue(*this, 0.f, 1.f, _property.Lifetime, [this](float value) { _updateValue = value; });
  co_await sweep.Await(std::move(token), Engine::OnCancel::KillAndEnd);
  _updateValue = 0;
}

// Takes over for good: with _playOnEnable off, enabling it again doesn't start the clock either.
void ShinyAnimator::Update(float value) {
  _playOnEnable = false;
  _property.Loop = false;
  _isManual = true;
  _updateValue = value;
}

void ShinyAnimator::OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) {
  auto* sprite = dynamic_cast<Engine::SpriteRenderer*>(&graphic);
  Rect area = sprite ? sprite->Extent() : Owner().Bounds();
  // The lower limit keeps an empty area from dividing by zero.
  vec2 size = glm::max(area.Size(), vec2(1e-6f));
  mesh.Uv1.clear();
  // In an area from -50 to 50 a vertex at x = 25 gets 0.75. The 1 in z lets it shine.
  for (auto& vertex : mesh.Vertices) mesh.Uv1.emplace_back((vec2(vertex.Position) - area.Min) / size, 1, 0);
}

// Only the pictures inserted in a text shine, each with a full sweep of its own from corner to
// corner. The zeros come first, so letters and graphics other than text stay dark and every vertex
// still has an entry.
void ShinyGLXAnimator::OnMesh(Engine::Graphic& graphic, Engine::MeshBuilder& mesh) {
  mesh.Uv1.assign(mesh.Vertices.size(), vec4(0));
  auto* text = dynamic_cast<Engine::Text*>(&graphic);
  if (!text) return;
  for (auto& letter : text->Characters()) {
    // A negative index would point outside the mesh; an insert with an index owns four vertices in
    // a row.
    if (letter.Code != Engine::TextMarkup::kInsert || letter.FirstVertex < 0) continue;
    auto* corners = &mesh.Uv1[size_t(letter.FirstVertex)];
    corners[0] = {0, 0, 1, 0};
    corners[1] = {1, 0, 1, 0};
    corners[2] = {1, 1, 1, 0};
    corners[3] = {0, 1, 1, 0};
  }
}

void ShinyAnimation::Describe(Fields<ShinyAnimation>& f) { f("_value", &ShinyAnimation::_value); }

// Each time the fields are applied the value goes on to the animator, which thereby stays in
// manual mode.
void ShinyAnimation::OnFieldsApplied() {
  if (IsActiveAndEnabled()) UpdateValue();
}

void ShinyAnimation::UpdateValue() {
  if (auto* animator = Owner().Get<ShinyAnimator>()) {
    // The clamp keeps the time within the sweep and away from the -1 that marks nothing shown.
    animator->Update(std::clamp(_value, 0.f, 1.f));
  } else {
    GetLogger<ShinyAnimation>()->Warning("Shiny animator not found");
  }
}

}  // namespace Common
