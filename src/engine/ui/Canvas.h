#pragma once
#include "engine/graphics/DrawScope.h"

namespace Engine {

/// Holds a part of the user interface. The outermost canvas decides where everything below it is seen and takes its
/// size from there; those below it can only be sorted apart.
class Canvas : public DrawModifier {
 public:
  enum class Place {
    Overlay,  ///< above all cameras; its node's world is the screen in pixels
    Camera,   ///< fills the view of its camera at a distance; without a camera like Overlay
    World,    ///< stands where its node stands
  };

  Place Where() const { return _place; }
  void SetPlace(Place place);
  /// Its own, or that of the canvas around it. For a canvas in the world it is the one that touches go through.
  Camera* ViewCamera() const;
  void SetCamera(Link<Camera> camera);
  float PlaneDistance() const { return _planeDistance; }
  void SetPlaneDistance(float distance);

  SortKey Sorting() const { return {_sortingLayer, _order}; }
  void SetSorting(SortKey key);
  void SetOrder(int order) { SetSorting({_sortingLayer, order}); }
  /// Only below another canvas: whether it is sorted apart in place of standing where its node stands.
  bool OverridesSorting() const { return _overridesSorting; }
  void SetOverridesSorting(bool overrides);

  /// Pixels a canvas unit, for a canvas that fills the screen. Its scaler sets it.
  float ScaleFactor() const { return _scaleFactor; }
  void SetScaleFactor(float factor);

  bool IsRoot() const;
  Canvas& Root();
  /// The nearest canvas, at the node itself or above it.
  static Canvas* Around(const Node& node) { return node.GetAbove<Canvas>(); }

  void OnScope(DrawScope& scope) const override;
  static void Describe(Fields<Canvas>& f);

  /// Follows the screen and the camera. Called before each layout.
  void FitToView();

 protected:
  void OnEnabled() override;
  void OnParentChanged() override;
  void OnFieldsApplied() override;

 private:
  void MarkLook() { OwnerLink()->Touch(Change::Look); }

  Place _place = Place::Overlay;
  Link<Camera> _camera;
  float _planeDistance = 100, _scaleFactor = 1;
  int _sortingLayer = 0, _order = 0;
  bool _overridesSorting = false;
};

/// Chooses the scale factor of the canvas on its node from the size of the screen.
class CanvasScaler : public Component {
 public:
  enum class Mode { ConstantPixelSize, ScaleWithScreenSize, ConstantPhysicalSize };
  /// How the screen's and the reference's sides are weighed when their shapes differ.
  enum class Match {
    WidthOrHeight,  ///< MatchWidthOrHeight says: 0 only the width counts, 1 only the height
    Expand,         ///< the canvas is never smaller than the reference
    Shrink,         ///< never larger
  };

  Mode ScaleMode() const { return _mode; }
  void SetScaleMode(Mode mode);
  Match MatchMode() const { return _match; }
  void SetMatchMode(Match match);
  vec2 ReferenceResolution() const { return _reference; }
  void SetReferenceResolution(vec2 size);
  float MatchWidthOrHeight() const { return _widthOrHeight; }
  void SetMatchWidthOrHeight(float share);
  float ConstantScale() const { return _constantScale; }
  void SetConstantScale(float scale);
  static void Describe(Fields<CanvasScaler>& f);

  /// Gives the canvas its scale factor now.
  void Apply();

 protected:
  /// How much of the screen the canvas is scaled for, in pixels.
  virtual vec2 Room() const;
  void OnEnabled() override { Apply(); }
  void OnDisabled() override;
  void OnFieldsApplied() override { Apply(); }

 private:
  float Factor() const;

  Mode _mode = Mode::ScaleWithScreenSize;
  Match _match = Match::WidthOrHeight;
  vec2 _reference{2048, 1152};
  float _widthOrHeight = 0, _constantScale = 1;
};

/// Keeps its node's rectangle inside the part of the screen that is free of camera holes and system bars. Its parent
/// fills a canvas of the size of the screen.
class SafeArea : public Component {
 public:
  static void Describe(Fields<SafeArea>& f);

 protected:
  void OnEnabled() override;

 private:
  void Apply();
  bool _left = true, _right = true, _top = true, _bottom = true;
  Subscription _screenChanged;
};

}  // namespace Engine
