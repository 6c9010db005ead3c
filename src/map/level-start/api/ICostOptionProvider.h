#pragma once
#include "common/options/Options.h"
#include "map/level-start/api/LevelCostRecords.h"

namespace Features::Map::Data::LevelCost {

/// Keeps one kind of cost tables on the device: ProgressLevelsCostConfig, GladeLevelsCostConfig, VipLevelsCostConfig,
/// HarvestCostConfig or ShopFactorCostConfig. `Changed` is raised after every write. Main thread only.
template <class T>
class ICostOptionProvider : public Common::IOptionsProvider<T> {
 public:
  /// Holds until the next write.
  virtual const T& Config() const = 0;
  /// Tables that are of no use, such as an empty harvest, are dropped.
  virtual void SaveConfig(T config) = 0;
  /// The version of the server's last answer; -1 after every start of the game.
  virtual std::int64_t LatestConfigVersionId() const = 0;
  virtual void SaveConfigLatestVersion(std::int64_t latestConfigVersionId) = 0;
};

}  // namespace Features::Map::Data::LevelCost
