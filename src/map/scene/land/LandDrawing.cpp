/*
 * Maps the drawing's structs to the names of their JSON fields and reads a whole layer from text.
 * A name changed here no longer matches the content already written with it.
 */
#include "map/scene/land/LandDrawing.h"

#include "base/Kept.h"
#include "engine/scene/VectorFields.h"

namespace Features::Map::Views {

void LandShape::Describe(Fields<LandShape>& f) {
  f("kind", &LandShape::Kind);
  f("color", &LandShape::Color);
  f("points", &LandShape::Points);
  f("widths", &LandShape::Widths);
  f("cloth", &LandShape::Cloth);
}

void LandThing::Describe(Fields<LandThing>& f) {
  f("sprite", &LandThing::Sprite);
  f("x", &LandThing::X);
  f("y", &LandThing::Y);
  f("scale", &LandThing::Scale);
  f("moves", &LandThing::Moves);
}

void LandDrawing::Describe(Fields<LandDrawing>& f) {
  f("shapes", &LandDrawing::Shapes);
  f("things", &LandDrawing::Things);
}

}  // namespace Features::Map::Views

template <>
Features::Map::Views::LandDrawing ParseJson(std::string_view json) {
  // Lives as long as the program and is shared by all callers; the text itself is the key.
  static Kept<Features::Map::Views::LandDrawing> kept;
  return kept.Get(json, [&] {
    Features::Map::Views::LandDrawing drawing;
    Populate(json, drawing);
    return drawing;
  });
}
