#pragma once
#include "engine/graphics/MeshBuilder.h"
#include "engine/scene/Node.h"

// One layer of a map's land, as the content tool lays it out. A map is too long for pictures: its land is shapes and
// sprites, of which only those in sight are drawn.

namespace Features::Map::Views {

/// The pattern on a patch of land.
enum class LandCloth { Plain, Sprigs, Dots, Stripes, Cord, Checks };

struct LandShape {
  enum class Form {
    Area,      ///< the points are its outline, all of which can be seen from its middle
    Line,      ///< with butt ends
    Stitches,  ///< a dashed line
  };
  Form Kind = Form::Area;
  Engine::vec4 Color{1};
  std::vector<float> Points;  ///< x, y, x, y, ...
  std::vector<float> Widths;  ///< of a line: one for all points, or one for each
  LandCloth Cloth = LandCloth::Plain;
  static void Describe(Fields<LandShape>& f);
};

struct LandThing {
  enum class Motion { Still, Sway, Turn, Swim, Drift, Fly, Smoke, Peck };
  int Sprite = 0;  ///< among those of the layer's view
  float X = 0, Y = 0;
  float Scale = 1;  ///< below 0: mirrored
  Motion Moves = Motion::Still;
  static void Describe(Fields<LandThing>& f);
};

/// Draws from back to front: the shapes, then the things.
struct LandDrawing {
  std::vector<LandShape> Shapes;
  std::vector<LandThing> Things;
  static void Describe(Fields<LandDrawing>& f);
};

}  // namespace Features::Map::Views

/// A drawing is long, and a test program would read the same ones for each game.
template <>
Features::Map::Views::LandDrawing ParseJson(std::string_view json);
