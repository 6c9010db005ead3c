#pragma once
#include "base/Task.h"
#include "engine/graphics/SpriteRenderer.h"
#include "map/scene/crops/PlantPlace.h"

namespace Features::Map::Views::Crops {

/// A crop whose levels are being played. Each level that is won is a stage, in which some of its plants grow.
class CropsSproutsView : public Engine::Component {
 public:
  struct Plant : PlantPlace {
    std::vector<int> GrowthIndexes;  ///< the stage in which it gets each of the pictures
    static void Describe(Fields<Plant>& f);
  };
  static void Describe(Fields<CropsSproutsView>& f);

  /// Shows the stages before this one.
  void SetGrowthStage(int progress);
  /// The same from bare beds, stage by stage.
  Task<> PlayGrowthStage(int progress);

 protected:
  void OnCreated() override;

 private:
  std::vector<Engine::Sprite> _pictures;  // from the sprout to the grown plant
  std::vector<Plant> _plants;             // from back to front
  float _animationDelay = 0.02f;          // seconds between two stages
  std::vector<Engine::Link<Engine::SpriteRenderer>> _renderers;
};

}  // namespace Features::Map::Views::Crops
