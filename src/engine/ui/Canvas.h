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

  /// Pixels a canvas unit, for a canvas that fills the screen. Its scaler sets it.
  float ScaleFactor() const { return _scaleFactor; }
  void SetScaleFactor(float factor);

  bool IsRoot() const;
  Canvas& Root();
  /// The nearest canvas, at the node itself or above it.
  static Canvas* Around(const Node& node) { return node.GetAbove<Canvas>(); }

  void OnScope(DrawScope& scope) const override;
  static void Describe(Fields<Canvas>& f);

  /// All canvases follow the screen and their cameras: before each layout.
  static void FitAllToViews();

 protected:
  void OnEnabled() override;
  void OnParentChanged() override { FitToView(); }
  void OnFieldsApplied() override { Changed(); }

 private:
  void FitToView();
  void Changed();

  Place _place = Place::Overlay;
  Link<Camera> _camera;
  float _planeDistance = 100, _scaleFactor = 1;
  int _sortingLayer = 0, _order = 0;
  bool _overridesSorting = false;  ///< below another canvas: sorted apart, not where its node stands
};

}  // namespace Engine
