#pragma once
#include "engine/graphics/Graphic.h"
#include "map/scene/land/LandMesh.h"

namespace Features::Map::Views {

/// Draws what is in sight of one layer of the land. Its colour is the light that falls on the layer's things.
class LandLayerView : public Engine::SortedGraphic {
 public:
  static void Describe(Fields<LandLayerView>& f);

  /// The part of the world that the camera shows.
  void SetSight(const Engine::Rect& sight);

 protected:
  void OnCreated() override;
  void OnUpdate() override;
  void OnFill(Engine::MeshBuilder& mesh) override;

 private:
  struct Stretch {
    float From = 0, To = 0;
    bool Overlaps(const Stretch& other) const { return From < other.To && other.From < To; }
    bool operator==(const Stretch&) const = default;
  };
  struct Shape {
    Stretch Covers;
    std::vector<Engine::Vertex> Quads;  // only while it is in sight
  };

  Ref<const LandDrawing> _drawing;
  std::vector<Engine::Sprite> _sprites;  // of one page of an atlas, with the marks
  LandMarks _marks;
  float _distance = 0;  // the share of the camera's way that the layer goes along: far things pass slowly

  std::vector<Shape> _shapes;
  Stretch _drawn;
  bool _hasMotion = false;  // in what is drawn
  std::int64_t _step = 0;   // of the motions
};

}  // namespace Features::Map::Views
