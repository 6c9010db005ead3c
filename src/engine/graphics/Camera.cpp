#include "engine/graphics/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Texture.h"
#include "engine/scene/VectorFields.h"

namespace Engine {

std::optional<vec2> Ray::MeetPlaneOf(const Node& node) const {
  auto& world = node.World();
  vec2 x = world[0], y = world[1];
  float area = x.x * y.y - x.y * y.x;
  if (world[0].z == 0 && world[1].z == 0 && area != 0 && Direction.z != 0) {  // nearly all lie flat: no inverse needed
    vec2 met = vec2(Origin + Direction * ((world[3].z - Origin.z) / Direction.z)) - vec2(world[3]);
    return vec2(met.x * y.y - met.y * y.x, x.x * met.y - x.y * met.x) / area;
  }
  vec3 from = node.ToLocal(Origin), direction = node.ToLocal(Origin + Direction) - from;
  if (std::abs(direction.z) < 1e-6f || !std::isfinite(direction.z)) return std::nullopt;
  return vec2(from - direction * (from.z / direction.z));
}

static std::vector<Link<Camera>>& All() {
  static std::vector<Link<Camera>> cameras;
  return cameras;
}

const std::vector<Link<Camera>>& Camera::Enabled() {
  std::erase_if(All(), [](auto& camera) { return !camera; });
  return All();
}

void Camera::Describe(Fields<Camera>& f) {
  f("orthographic", &Camera::_orthographic);
  f("orthographicSize", &Camera::_size);
  f("fieldOfView", &Camera::_fieldOfView);
  f("near", &Camera::_near);
  f("far", &Camera::_far);
  f("depth", &Camera::_depth);
  f("layers", &Camera::_layers);
  f("viewport", &Camera::_viewport);
  f("clears", &Camera::_clears);
  f("background", &Camera::_background);
}

void Camera::OnEnabled() {
  auto& all = All();
  auto after = std::ranges::find_if(all, [this](auto& other) { return other && other->_depth > _depth; });
  all.insert(after, Link<Camera>(this));
}

void Camera::OnDisabled() { std::erase(All(), Link<Camera>(this)); }

void Camera::OnFieldsApplied() {
  if (IsActiveAndEnabled()) {  // the depth may have changed
    OnDisabled();
    OnEnabled();
  }
}

Rect Camera::PixelRect() const {
  vec2 size = _target ? vec2(_target->Size()) : Screen::Size();
  return {glm::round(vec2(_viewport.x, _viewport.y) * size), glm::round(vec2(_viewport.z, _viewport.w) * size)};
}

mat4 Camera::Projection() const {
  float aspect = Aspect();
  if (_orthographic) return glm::ortho(-_size * aspect, _size * aspect, -_size, _size, _near, _far);
  return glm::perspective(glm::radians(_fieldOfView), aspect, _near, _far);
}

// It looks along its z, where the projection looks along -z.
const mat4& Camera::View() const {
  mat4 world = Owner().World();
  if (world == _viewedFrom) return _view;
  _viewedFrom = world;
  for (int axis = 0; axis < 3; ++axis) {  // its scale must not reach what it sees
    float length = glm::length(vec3(world[axis]));
    if (length > 0) world[axis] /= length;
  }
  return _view = glm::scale(mat4(1), vec3(1, 1, -1)) * glm::inverse(world);
}

mat4 Camera::ViewProjection() const { return Projection() * View(); }

vec3 Camera::WorldToViewport(vec3 world) const {
  vec4 seen = View() * vec4(world, 1);
  vec4 projected = Projection() * seen;
  float w = projected.w == 0 ? 1e-6f : projected.w;
  return {(vec2(projected) / w + 1.f) / 2.f, -seen.z};
}

vec3 Camera::ViewportToWorld(vec3 viewport) const {
  float half = _orthographic ? _size : std::tan(glm::radians(_fieldOfView) / 2) * viewport.z;
  vec2 seen = (vec2(viewport) * 2.f - 1.f) * half * vec2(Aspect(), 1);
  return vec3(glm::inverse(View()) * vec4(seen, -viewport.z, 1));
}

vec3 Camera::WorldToScreen(vec3 world) const {
  vec3 viewport = WorldToViewport(world);
  auto pixels = PixelRect();
  return {pixels.Min + vec2(viewport) * pixels.Size(), viewport.z};
}

vec3 Camera::ScreenToWorld(vec3 screen) const {
  auto pixels = PixelRect();
  return ViewportToWorld({(vec2(screen) - pixels.Min) / pixels.Size(), screen.z});
}

Ray Camera::ScreenRay(vec2 screen) const {
  vec3 from = ScreenToWorld({screen, _near});
  return {from, glm::normalize(ScreenToWorld({screen, _near + 1}) - from)};
}

}  // namespace Engine
