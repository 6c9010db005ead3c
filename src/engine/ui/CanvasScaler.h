#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {

/// Chooses the scale factor of the canvas on its node from the size of the screen.
class CanvasScaler : public Component {
 public:
  enum class Mode { ConstantPixelSize, ScaleWithScreenSize };
  /// How the screen's and the reference's sides are weighed when their shapes differ.
  enum class Match {
    WidthOrHeight,  ///< MatchWidthOrHeight says: 0 only the width counts, 1 only the height
    Expand,         ///< the canvas is never smaller than the reference
    Shrink,         ///< never larger
  };

  Mode ScaleMode() const { return _mode; }
  void SetMatchMode(Match match) { _match = match, Apply(); }
  vec2 ReferenceResolution() const { return _reference; }
  void SetReferenceResolution(vec2 size) { _reference = size, Apply(); }
  float MatchWidthOrHeight() const { return _widthOrHeight; }
  void SetMatchWidthOrHeight(float share) { _widthOrHeight = share, Apply(); }
  static void Describe(Fields<CanvasScaler>& f);

  /// Gives the canvas its scale factor now.
  void Apply();

 protected:
  /// How much of the screen the canvas is scaled for, in pixels.
  virtual vec2 Room() const;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFieldsApplied() override { Apply(); }

 private:
  float Factor() const;

  Mode _mode = Mode::ScaleWithScreenSize;
  Match _match = Match::WidthOrHeight;
  vec2 _reference{2048, 1152};
  float _widthOrHeight = 0, _constantScale = 1;
  Subscription _screenChanged;
};

/// Keeps its node's rectangle inside the part of the screen that is free of camera holes and system bars. Its parent
/// fills a canvas of the size of the screen.
class SafeArea : public Component {
 public:
  static void Describe(Fields<SafeArea>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _screenChanged.Dispose(); }
  void OnFieldsApplied() override { Apply(); }

 private:
  void Apply();
  bool _left = true, _right = true, _top = true, _bottom = true;
  Subscription _screenChanged;
};

}  // namespace Engine
