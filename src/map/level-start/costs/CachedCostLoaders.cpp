/*
 * Answers requests for a map's costs from the device's cache while a server request runs, and
 * seeds that cache from a packaged asset. A loader queues its request, then polls `ReadCache` once
 * a frame until the data is complete, the request has ended or the time is up.
 */
#include "map/level-start/costs/CachedCostLoaders.h"

#include "assets/provider/IAssetProvider.h"
#include "base/FrameLoop.h"

namespace Features::Map::Data::LevelCost {

template <>
Ref<ProgressLevelCostData> GetProgressLevelCostDataControllerImplementation::ReadCache() const {
  auto* map = _caches.Progress->Config().ProgressLevelCosts.Find(_mapIndex);
  auto& harvest = _caches.Harvest->Config().Harvest;
  auto& shopFactor = _caches.ShopFactor->Config().ShopFactor;
  // All three parts must be there; null keeps the caller's loop waiting. The result holds copies,
  // so later saves to the cache don't change it.
  if (!map || harvest.IsEmpty() || shopFactor.IsEmpty()) return nullptr;
  return std::make_shared<ProgressLevelCostData>(map->BaseConfig, harvest, shopFactor);
}

template <>
Ref<GladeLevelCostData> GetGladeLevelCostDataControllerImplementation::ReadCache() const {
  auto* map = _caches.Glade->Config().GladeLevelCosts.Find(_mapIndex);
  auto* prizes = _caches.Glade->Config().GladeRowPrizes.Find(_mapIndex);
  auto& shopFactor = _caches.ShopFactor->Config().ShopFactor;
  if (!map || !prizes || shopFactor.IsEmpty()) return nullptr;
  return std::make_shared<GladeLevelCostData>(map->BaseConfig, prizes->BaseConfig, shopFactor);
}

template <class TDoor, LevelCostRequestHandlerType Type>
auto CachedCostLoader<TDoor, Type>::RunningForResult(CancellationToken token) -> Task<Data> {
  // Shared with the callback, which may run after this coroutine has already returned.
  auto isHandled = std::make_shared<bool>(false);
  _queue->UpdateLevelCost({_mapIndex, [isHandled] { *isHandled = true; }});
  Deadline deadline(kLongestWait, Clock::Unscaled);
  for (;;) {
    // The cache is read before the exit checks, so a full cache answers at once, though the
    // request was still placed. When the wait ends without data, the caller gets null.
    auto data = ReadCache();
    if (data || *isHandled || deadline.IsOver()) co_return data;
    co_await NextFrame(token);
  }
}

// These must follow the `ReadCache` specializations, which have to be declared before they are
// instantiated.
template class CachedCostLoader<GetProgressLevelCostDataController, LevelCostRequestHandlerType::Progress>;
template class CachedCostLoader<GetGladeLevelCostDataController, LevelCostRequestHandlerType::Glade>;

Task<> SetUpProgressLevelCostDataControllerImplementation::OnInitialize(LevelCostSeed seed, CancellationToken token) {
  Resources().Attach(_assets);
  auto lacksMap = [&] { return !_caches.Progress->Config().ProgressLevelCosts.Contains(seed.MapIndex); };
  auto lacksHarvest = [&] { return _caches.Harvest->Config().Harvest.IsEmpty(); };
  auto lacksShopFactor = [&] { return _caches.ShopFactor->Config().ShopFactor.IsEmpty(); };
  if (!lacksMap() && !lacksHarvest() && !lacksShopFactor()) co_return;

  auto packaged = co_await _assets->LoadAsync<ProgressLevelCostData>(seed.AssetName, token);
  if (lacksMap()) {  // asked again: the server may have answered meanwhile
    auto config = _caches.Progress->Config();
    // The version id stays at its default of -1, so the seeded tables don't pass for ones the
    // server confirmed. The edited copy keeps the other maps.
    config.ProgressLevelCosts[seed.MapIndex] = {.BaseConfig = packaged->ProgressLevelCost, .Index = seed.MapIndex};
    _caches.Progress->SaveConfig(std::move(config));
  }
  // Tested again after the load, like the map, so that values saved meanwhile aren't overwritten.
  if (lacksHarvest()) _caches.Harvest->SaveConfig({packaged->Harvest});
  if (lacksShopFactor()) _caches.ShopFactor->SaveConfig({packaged->ShopFactor});
}

}  // namespace Features::Map::Data::LevelCost
