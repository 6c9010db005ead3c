/*
 * Draws one land layer as a single mesh that holds only what overlaps the sight. SetSight moves
 * the layer and picks the stretch to draw, OnUpdate asks for a new mesh while something in it
 * moves, and OnFill builds it. Shapes keep their vertices between fills, while things are built
 * anew each time because time and light change them.
 */
#include "map/scene/land/LandLayerView.h"

#include "base/FrameLoop.h"
#include "engine/scene/SharedField.h"

namespace Features::Map::Views {

void LandLayerView::Describe(Fields<LandLayerView>& f) {
  f.Base<SortedGraphic>();
  f("_drawing", &LandLayerView::_drawing);
  f("_sprites", &LandLayerView::_sprites);
  f("_marks", &LandLayerView::_marks);
  f("_distance", &LandLayerView::_distance);
}

void LandLayerView::OnCreated() {
  for (auto& shape : _drawing->Shapes) {
    // Starts inside out, so a shape without points overlaps nothing and is never drawn.
    Stretch covers{INFINITY, -INFINITY};
    float reach = shape.Widths.empty() ? 0 : std::ranges::max(shape.Widths);
    for (std::size_t i = 0; i < shape.Points.size(); i += 2) {
      covers = {std::min(covers.From, shape.Points[i] - reach), std::max(covers.To, shape.Points[i] + reach)};
    }
    // One entry for each shape, in the same order: OnFill uses one index for both lists.
    _shapes.push_back({covers});
  }
}

void LandLayerView::SetSight(const Engine::Rect& sight) {
  constexpr float kStep = 128;  // what is drawn changes in steps, so most frames keep their mesh
  float shift = sight.Center().x * _distance;
  Owner().SetAnchoredPosition({shift, 0});
  // The sight in the layer's own coordinates, widened to whole steps. With a distance of 0.5 and a
  // sight from 1000 to 3048 the shift is 1012, and -12 to 2036 becomes -128 to 2048.
  Stretch seen{std::floor((sight.Min.x - shift) / kStep) * kStep, std::ceil((sight.Max.x - shift) / kStep) * kStep};
  if (std::exchange(_drawn, seen) != seen) MarkStale();
}

void LandLayerView::OnUpdate() {
  // All layers at once: each step costs a picture, and nobody sees more of such slow motions.
  constexpr double kPace = 30;  // a second
  auto step = std::int64_t(FrameLoop::Main().Now() * kPace);
  if (std::exchange(_step, step) != step && _hasMotion) MarkStale();
}

void LandLayerView::OnFill(Engine::MeshBuilder& mesh) {
  for (std::size_t i = 0; i < _shapes.size(); ++i) {
    auto& shape = _shapes[i];
    if (!shape.Covers.Overlaps(_drawn)) {
      // Assigning a new vector gives the memory back, which clear() would not.
      shape.Quads = std::vector<Engine::Vertex>();
    } else if (shape.Quads.empty()) {
      auto before = std::ssize(mesh.Vertices);
      AddShape(mesh, _drawing->Shapes[i], _marks);
      // The vertices are in the layer's coordinates, so they stay right when the layer shifts.
      shape.Quads.assign(mesh.Vertices.begin() + before, mesh.Vertices.end());
    } else {
      mesh.Vertices.insert(mesh.Vertices.end(), shape.Quads.begin(), shape.Quads.end());
    }
  }

  constexpr float kReach = 420;  // of the widest thing, from its foot and with its motion
  _hasMotion = false;
  for (auto& thing : _drawing->Things) {
    if (!_drawn.Overlaps({thing.X - kReach, thing.X + kReach})) continue;
    AddThing(mesh, thing, _sprites.at(std::size_t(thing.Sprite)), Color(), FrameLoop::Main().Now());
    // Counts only things that are drawn, so a layer whose moving things are out of sight stays
    // still.
    _hasMotion |= thing.Moves != LandThing::Motion::Still;
  }
  mesh.Picture = _marks.Stitch.Page();
}

}  // namespace Features::Map::Views
