#pragma once
#include "engine/scene/Node.h"

namespace Features::Map::Views::Crops {

/// Where a plant stands on its bed. A map has hundreds of plants: a crop's views make theirs when they are first shown.
struct PlantPlace {
  Engine::vec2 Position{0};
  float Scale = 1;  ///< below 0: mirrored
  float Turn = 0;   ///< degrees

  /// An empty node there, as the parent's last child.
  Engine::Node& AddTo(Engine::Node& parent) const;
  static void Describe(Fields<PlantPlace>& f);
};

}  // namespace Features::Map::Views::Crops
