#pragma once
#include "engine/graphics/Screen.h"
#include "engine/scene/Node.h"

namespace Engine {
class RenderTexture;

struct Ray {
  vec3 Origin, Direction;  // Direction has length 1
  /// Where it meets the plane z = 0 of this node's space, in that space; none when they are parallel.
  std::optional<vec2> MeetPlaneOf(const Node& node) const;
};

/// Shows the part of the scene that lies before its node, along z. What has a smaller z is nearer. A disabled camera
/// draws nothing but still converts between scene and screen.
class Camera : public Component {
 public:
  enum class ClearMode { Color, Nothing };

  static void Describe(Fields<Camera>& f);
  static const std::vector<Link<Camera>>& Enabled();  ///< in the order in which they draw

  bool IsOrthographic() const { return _orthographic; }
  void SetOrthographic(bool orthographic) { Set(_orthographic, orthographic); }
  float OrthographicSize() const { return _size; }  ///< half of the height it sees
  void SetOrthographicSize(float size) { Set(_size, size); }
  float FieldOfView() const { return _fieldOfView; }  ///< from bottom to top, in degrees
  void SetFieldOfView(float degrees) { Set(_fieldOfView, degrees); }
  float Near() const { return _near; }
  float Far() const { return _far; }
  int Depth() const { return _depth; }  ///< cameras with more are drawn above others
  /// A bit for each value of Node::Layer that it shows.
  std::uint32_t Layers() const { return _layers; }
  void SetLayers(std::uint32_t mask) { Set(_layers, mask); }
  /// `only` is the camera of the canvas that the node stands on, if any: that camera alone shows it, on every layer.
  bool Shows(const Node& node, const Camera* only) const { return only ? only == this : _layers >> node.Layer & 1; }
  Rect Viewport() const { return {vec2(_viewport.x, _viewport.y), vec2(_viewport.z, _viewport.w)}; }
  /// Its part of the screen, as shares from the lower left corner.
  void SetViewport(Rect part) { Set(_viewport, vec4(part.Min, part.Max)); }
  ClearMode Clears() const { return _clears; }
  vec4 Background() const { return _background; }
  void SetBackground(vec4 color, ClearMode clears = ClearMode::Color) { Set(_background, color), Set(_clears, clears); }
  /// Where it draws in place of the screen.
  const Ref<RenderTexture>& Target() const { return _target; }
  void SetTarget(Ref<RenderTexture> target) { Set(_target, target); }

  Rect PixelRect() const;  ///< of its viewport
  float Aspect() const { return PixelRect().Size().x / PixelRect().Size().y; }
  mat4 Projection() const;
  mat4 ViewProjection() const;

  // Screen points are pixels from the lower left corner; their z is the distance before the camera in scene units.
  vec3 WorldToScreen(vec3 world) const;
  vec3 ScreenToWorld(vec3 screen) const;
  vec3 WorldToViewport(vec3 world) const;  ///< the same with shares of the viewport in place of pixels
  vec3 ViewportToWorld(vec3 viewport) const;
  Ray ScreenRay(vec2 screen) const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFieldsApplied() override;

 private:
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    if (OwnerLink()) Owner().Touch(Change::Look);
  }
  const mat4& View() const;

  bool _orthographic = true;
  float _size = 5, _fieldOfView = 60, _near = 0.3f, _far = 10000;
  int _depth = 0;
  std::uint32_t _layers = ~0u;
  vec4 _viewport{0, 0, 1, 1}, _background{0, 0, 0, 1};
  ClearMode _clears = ClearMode::Color;
  Ref<RenderTexture> _target;
  mutable mat4 _view, _viewedFrom{0};  // kept until the camera moves
};

}  // namespace Engine
