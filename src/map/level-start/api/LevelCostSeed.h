#pragma once
#include "framework/controllers/Controller.h"

namespace Features::Map::Data::LevelCost {

struct LevelCostSeed {
  int MapIndex = 0;
  std::string AssetName;
};
/// A door: gives a map its costs from a packaged asset while the server's aren't there yet.
class SetUpProgressLevelCostDataController : public Controller<LevelCostSeed> {};

}  // namespace Features::Map::Data::LevelCost
