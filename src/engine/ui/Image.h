#pragma once
#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// A picture of the user interface, or a plain area without a sprite.
class Image : public Graphic, public ILayoutPart {
 public:
  enum class Mode { Simple, Sliced, Tiled, Filled };
  enum class Fill {
    Horizontal,  ///< from the left
    Vertical,    ///< from below
    Radial90,    ///< around the lower left corner, clockwise from above
    Radial180,   ///< around the middle of the lower edge, from the left
    Radial360,   ///< around the middle, from above
  };

  const Sprite& Picture() const { return _sprite; }
  void SetPicture(const Sprite& sprite) { Set(_sprite, sprite); }
  Mode DrawMode() const { return _mode; }
  void SetDrawMode(Mode mode) { Set(_mode, mode); }
  bool PreserveAspect() const { return _preserveAspect; }
  void SetPreserveAspect(bool preserves) { Set(_preserveAspect, preserves); }
  bool FillCenter() const { return _fillCenter; }  ///< sliced and tiled
  void SetFillCenter(bool fills) { Set(_fillCenter, fills); }
  float BorderScale() const { return _borderScale; }  ///< of the corners of sliced, of the tiles of tiled pictures
  void SetBorderScale(float scale) { Set(_borderScale, scale); }

  void SetFillMethod(Fill fill) { Set(_fill, fill); }
  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount) { Set(_fillAmount, std::clamp(amount, 0.f, 1.f)); }
  /// The picture then fills from the opposite side; radial ones fill counter-clockwise.
  bool IsFillReversed() const { return _fillReversed; }
  void SetFillReversed(bool reversed) { Set(_fillReversed, reversed); }

  /// False: touches go through it.
  bool StopsTouches = true;

  /// Gives its node the size of the picture.
  virtual void SetNativeSize();

  bool StopsTouchAt(vec2 local) const override { return StopsTouches && Owner().Bounds().Contains(local); }
  bool MayStopTouches() const override { return true; }
  ILayoutPart* AsLayoutPart() override { return this; }
  LayoutSize WantedSize(Axis axis) const override;
  static void Describe(Fields<Image>& f);

 protected:
  void OnFill(MeshBuilder& mesh) override;

 private:
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    MarkStale();
  }
  Rect Place() const;
  void AddFilled(MeshBuilder& mesh, const Rect& place) const;

  Sprite _sprite;
  Mode _mode = Mode::Simple;
  bool _preserveAspect = false, _fillCenter = true, _fillReversed = false;
  float _borderScale = 1, _fillAmount = 1;
  Fill _fill = Fill::Horizontal;
};

/// Any texture, or a part of it.
class RawImage : public Graphic {
 public:
  const Ref<Texture>& Picture() const { return _texture; }
  void SetPicture(Ref<Texture> texture);
  Rect Uv() const { return _uv; }
  bool StopsTouches = true;

  bool StopsTouchAt(vec2 local) const override { return StopsTouches && Owner().Bounds().Contains(local); }
  bool MayStopTouches() const override { return true; }
  static void Describe(Fields<RawImage>& f);

 protected:
  void OnFill(MeshBuilder& mesh) override;

 private:
  Ref<Texture> _texture;
  Rect _uv{{0, 0}, {1, 1}};
};

}  // namespace Engine
