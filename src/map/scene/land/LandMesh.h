#pragma once
#include <glm/mat2x2.hpp>

#include "engine/graphics/Sprite.h"
#include "map/scene/land/LandDrawing.h"

// Turns a land's shapes and things into quads.

namespace Features::Map::Views {

/// White sprites, which take the colour of a seam or a cloth.
struct LandMarks {
  Engine::Sprite Stitch, Dot, Sprig;
  static void Describe(Fields<LandMarks>& f);
};

void AddShape(Engine::MeshBuilder& mesh, const LandShape& shape, const LandMarks& marks);
/// Where its motion has brought it after so many seconds.
void AddThing(Engine::MeshBuilder& mesh, const LandThing& thing, const Engine::Sprite& sprite, Engine::vec4 light,
              double seconds);

}  // namespace Features::Map::Views
