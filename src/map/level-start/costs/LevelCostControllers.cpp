/*
 * Brings level costs from the server into the caches. A queue event starts Process, which builds a
 * request from the cached hashes, sends it, merges the answer, reports back through OnHandled and
 * then takes the next request from the queue. The two derived classes choose the maps to ask for
 * and the caches to fill. Starting a request cancels the one before it.
 */
#include "map/level-start/costs/LevelCostControllers.h"

#include <numeric>

#include "common/player/world/MapIndex.h"
#include "farm/glade/api/GladeProgress.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

template <class TDoor, LevelCostRequestHandlerType Type>
Task<> BaseLevelCostController<TDoor, Type>::OnInitialize(CancellationToken) {
  this->Listen(_queue->OnHandleRequest, &BaseLevelCostController::HandleQueuedRequests);
  this->Subscriptions().Attach([this] { _underWay.Cancel(); });
  // Requests queued before the listener was attached raise no further event, so they are picked up
  // here.
  HandleQueuedRequests();
  return {};
}

template <class TDoor, LevelCostRequestHandlerType Type>
void BaseLevelCostController<TDoor, Type>::HandleQueuedRequests() {
  auto& requests = _queue->QueuedRequests;
  if (requests.empty()) return;
  auto oldest = std::move(requests.front());
  // Removed before Process starts, because Process calls this method again and would otherwise
  // find the same request.
  requests.pop_front();
  Process(std::move(oldest)).Forget();
}

template <class TDoor, LevelCostRequestHandlerType Type>
Task<> BaseLevelCostController<TDoor, Type>::Process(QueuedLevelCostRequest queued) {
  // The new source is in place before the old one is cancelled, so whatever the cancel sets off
  // already finds _underWay belonging to this request.
  auto superseded = std::exchange(_underWay, {});
  auto token = _underWay.Token();
  superseded.Cancel();

  auto request = CreateLevelCostRequest(queued.MapIndex);
  if (auto response = co_await _use.Sender->Send(request, token)) {
    SaveData(*response, request.Maps);
  } else {
    this->Logger().Debug("Level cost request failed.");
  }
  // Runs after SaveData so that the waiting caller finds the new tables, and also after a failed
  // or cancelled send so that it isn't left waiting.
  queued.OnHandled();
  // A cancelled call leaves the queue to the request that replaced it.
  if (!token.IsCancelled()) HandleQueuedRequests();
}

template class BaseLevelCostController<ProgressLevelCostController, LevelCostRequestHandlerType::Progress>;
template class BaseLevelCostController<GladeLevelCostController, LevelCostRequestHandlerType::Glade>;

template <class T>
static std::vector<RequestedMapBasedConfig> HashesOf(const ByMap<T>& cached, const std::vector<std::int32_t>& maps) {
  std::vector<RequestedMapBasedConfig> hashes;
  for (auto map : maps) {
    auto* entry = cached.Find(map);
    hashes.push_back({map, entry ? entry->BaseHash : 0});
  }
  return hashes;
}

/// Takes the answered tables, and stamps those that the server confirmed by leaving them out. Whether anything changed.
template <class T, class Config>
static bool Merge(ByMap<LevelCostsConfig<T>>& cached, const ByMap<LevelCostsConfig<T>>& answered, std::int64_t version,
                  const std::vector<std::int32_t>& requestedMaps, ICostOptionProvider<Config>& cache) {
  for (auto& [map, tables] : answered) cached[map] = {tables.BaseHash, tables.BaseConfig, map, version};
  bool isChanged = !answered.empty();
  if (version == cache.LatestConfigVersionId()) return isChanged;
  // Say maps 3 and 4 were cached at version 7 and requested, and the answer is version 8 with map
  // 4 only: map 4 was replaced above, and map 3 goes from 7 to 8 here.
  for (auto map : requestedMaps) {
    if (auto* entry = cached.Find(map)) isChanged |= std::exchange(entry->ConfigVersionId, version) != version;
  }
  cache.SaveConfigLatestVersion(version);
  return isChanged;
}

// Asks for the given map, the map of the player's latest level, and the one after the given map if
// it isn't cached and the position check agrees. For map 5 with the latest level on map 6, the
// result is 5 and 6, since next equals latest and isn't added twice.
LevelCostRequest ProgressLevelCostControllerImplementation::CreateLevelCostRequest(int mapIndex) const {
  constexpr int kLastMapToPreload = 44;
  auto& cached = _use.Caches.Progress->Config().ProgressLevelCosts;
  auto player = _use.Progress.Player->Get();
  auto crops = _use.Progress.Crops->Get();

  std::vector<std::int32_t> maps{mapIndex};
  int latest = GetMapIndexByCropIndex(GetLatestLevelIndex(*crops, *player).CropIndex);
  if (latest != mapIndex && latest != -1) maps.push_back(latest);
  int next = mapIndex + 1;
  if (next <= kLastMapToPreload && next != latest && !cached.Contains(next) &&
      IsPlayerOnPreloadNextMapPosition(*player, *crops, MapIndex(mapIndex))) {
    maps.push_back(next);
  }
  return {.ConfigHash = {.ProgressionCosts = HashesOf(cached, maps),
                         .Harvest = HashDto{_use.Caches.Harvest->Config().Harvest.BaseHash},
                         .ShopFactor = HashDto{_use.Caches.ShopFactor->Config().ShopFactor.BaseHash}},
          .Maps = maps,
          .IsProgressionCostsRequired = true,
          .IsShopFactorRequired = true,
          .IsHarvestConfigRequired = true};
}

void ProgressLevelCostControllerImplementation::SaveData(const LevelCostResponse& response,
                                                         const std::vector<std::int32_t>& requestedMaps) {
  // SaveConfig ignores empty configs, so an answer without a shop factor or harvest keeps the
  // cached ones.
  _use.Caches.ShopFactor->SaveConfig({response.ShopFactor});
  _use.Caches.Harvest->SaveConfig({response.Harvest});
  auto& cache = *_use.Caches.Progress;
  auto config = cache.Config();
  if (Merge(config.ProgressLevelCosts, response.ProgressLevelCosts, response.ConfigVersionId, requestedMaps, cache)) {
    cache.SaveConfig(std::move(config));
  }
}

LevelCostRequest GladeLevelCostControllerImplementation::CreateLevelCostRequest(int) const {
  auto& cached = _use.Caches.Glade->Config();
  // Covers the glade maps up to the latest: index 3 gives four elements, filled with 0 to 3.
  std::vector<std::int32_t> maps(size_t(GoldenGlade::GetLatestGladeMapIndex(_use.Progress.LatestLevel()) + 1));
  std::iota(maps.begin(), maps.end(), 0);
  return {.ConfigHash = {.GladeLevelCosts = HashesOf(cached.GladeLevelCosts, maps),
                         .GladeRowPrizes = HashesOf(cached.GladeRowPrizes, maps),
                         .ShopFactor = HashDto{_use.Caches.ShopFactor->Config().ShopFactor.BaseHash}},
          .Maps = maps,
          .IsShopFactorRequired = true,
          .IsGladeLevelCostsRequired = true,
          .IsGladeRowPrizesRequired = true};
}

void GladeLevelCostControllerImplementation::SaveData(const LevelCostResponse& response,
                                                      const std::vector<std::int32_t>& requestedMaps) {
  _use.Caches.ShopFactor->SaveConfig({response.ShopFactor});
  auto& cache = *_use.Caches.Glade;
  auto config = cache.Config();
  bool isChanged =
      Merge(config.GladeLevelCosts, response.GladeLevelCosts, response.ConfigVersionId, requestedMaps, cache);
  for (auto& [map, prizes] : response.GladeRowPrizes) {
    config.GladeRowPrizes[map] = {prizes.BaseHash, prizes.BaseConfig, map};
  }
  // Prizes get no version stamp, so their presence alone counts as a change; one save covers both
  // tables.
  if (isChanged || !response.GladeRowPrizes.empty()) cache.SaveConfig(std::move(config));
}

}  // namespace Features::Map::Data::LevelCost
