#pragma once
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/costs/CostOptionProviders.h"
#include "map/level-start/costs/LevelCostRequestQueue.h"

namespace Common {
struct IAssetProvider;
}

namespace Features::Map::Data::LevelCost {

/// Places a request, and answers with the cache's data as soon as the cache has the map or the request has ended.
template <class TDoor, LevelCostRequestHandlerType Type>
class CachedCostLoader : public TDoor {
 public:
  static constexpr double kLongestWait = 10;  ///< seconds; a screen waits for the costs

  CachedCostLoader(CostCacheNeeds caches, Named<LevelCostRequestHandler, Type> queue)
      : _caches(std::move(caches)), _queue(std::move(queue)) {}

 private:
  using Data = typename TDoor::ResultType;
  Task<> OnInitialize(int mapIndex, CancellationToken) override {
    _mapIndex = mapIndex;
    return {};
  }
  Task<Data> RunningForResult(CancellationToken token) override;
  /// None while any part is missing.
  Data ReadCache() const;

  CostCacheNeeds _caches;
  Ref<LevelCostRequestHandler> _queue;
  int _mapIndex = 0;
};

using GetProgressLevelCostDataControllerImplementation =
    CachedCostLoader<GetProgressLevelCostDataController, LevelCostRequestHandlerType::Progress>;
using GetGladeLevelCostDataControllerImplementation =
    CachedCostLoader<GetGladeLevelCostDataController, LevelCostRequestHandlerType::Glade>;

/// Fills only what the cache lacks.
class SetUpProgressLevelCostDataControllerImplementation : public SetUpProgressLevelCostDataController {
 public:
  SetUpProgressLevelCostDataControllerImplementation(CostCacheNeeds caches, Ref<Common::IAssetProvider> assets)
      : _caches(std::move(caches)), _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(LevelCostSeed seed, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  CostCacheNeeds _caches;
  Ref<Common::IAssetProvider> _assets;
};

}  // namespace Features::Map::Data::LevelCost
