/*
 * Turns a stored plant place into a scene node and names its fields for loading.
 */
#include "map/scene/crops/PlantPlace.h"

#include "engine/scene/VectorFields.h"

namespace Features::Map::Views::Crops {

Engine::Node& PlantPlace::AddTo(Engine::Node& parent) const {
  auto& node = parent.Add("Plant");
  node.SetAnchoredPosition(Position);
  // Only x keeps the sign: a scale of -0.5 gives -0.5 by 0.5, mirrored sideways but still upright.
  node.SetScale({Scale, std::abs(Scale), 1});
  node.SetEuler({0, 0, Turn});
  return node;
}

void PlantPlace::Describe(Fields<PlantPlace>& f) {
  f("at", &PlantPlace::Position);
  f("scale", &PlantPlace::Scale);
  f("turn", &PlantPlace::Turn);
}

}  // namespace Features::Map::Views::Crops
