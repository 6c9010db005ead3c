#pragma once
#include "engine/ui/Image.h"

namespace Common {

/// A picture drawn as its left half, its lower half or its lower left quarter only: the rest is mirrored.
class MirrorImage : public Engine::Image {
 public:
  enum class MirrorDir { Horizontal, Vertical, Quater };
  MirrorDir Direction() const { return _direction; }
  void SetDirection(MirrorDir direction);
  /// The size of the whole, with the offset along the mirrored axis.
  void SetNativeSize() override;
  static void Describe(Fields<MirrorImage>& f);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  Engine::vec2 Copies() const;  ///< how often it stands there, along each axis
  MirrorDir _direction = MirrorDir::Horizontal;
  Engine::vec2 _offset{0};
};

/// A bar that is cut off at its fill amount. Its material's shader can draw the edge: uv1.x runs up to 1 there, and
/// uv1.y lies above uv.y by the amount.
class SmoothFillImage : public Engine::Image {
 public:
  SmoothFillImage() { SetDrawMode(Mode::Filled); }
  static void Describe(Fields<SmoothFillImage>& f) { f.Base<Image>(); }

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;
};

}  // namespace Common
