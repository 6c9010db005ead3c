/*
 * Splits the exchange with the cost server into a common sequence and two variants. The base owns
 * the order of requests and their cancellation; a derived class only says what to ask for and
 * where the answer goes. The derived classes reach the caches and the sender through _use, while
 * the queue stays private to the base. TDoor is the base class under which a controller is bound
 * in the container.
 */
#pragma once
#include "map/level-start/api/LevelCostLoaders.h"
#include "map/level-start/costs/CostOptionProviders.h"
#include "map/level-start/costs/LevelCostRequestQueue.h"
#include "map/level-start/costs/LevelCostSender.h"
#include "map/level-start/costs/PlayerProgressNeeds.h"

namespace Features::Map::Data::LevelCost {

struct LevelCostControllerNeeds {
  PlayerProgressNeeds Progress;
  CostCacheNeeds Caches;
  Ref<LevelCostSender> Sender;
};

/// Sends the requests of one queue and merges the answers into the cache. A newer request ends the one under way.
template <class TDoor, LevelCostRequestHandlerType Type>
class BaseLevelCostController : public TDoor {
 public:
  // Type names the queue, so the progress and glade controllers take from separate ones.
  BaseLevelCostController(LevelCostControllerNeeds needs, Named<LevelCostRequestHandler, Type> queue)
      : _use(std::move(needs)), _queue(std::move(queue)) {}

 protected:
  virtual LevelCostRequest CreateLevelCostRequest(int mapIndex) const = 0;
  // Called only with an answer, before the request's OnHandled. requestedMaps are those of the
  // same request; one missing from the answer keeps its cached tables.
  virtual void SaveData(const LevelCostResponse& response, const std::vector<std::int32_t>& requestedMaps) = 0;

  LevelCostControllerNeeds _use;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  void HandleQueuedRequests();
  Task<> Process(QueuedLevelCostRequest queued);

  Ref<LevelCostRequestHandler> _queue;
  // Belongs to the latest request; Process swaps it for each new one.
  CancellationSource _underWay;
};

class ProgressLevelCostControllerImplementation
    : public BaseLevelCostController<ProgressLevelCostController, LevelCostRequestHandlerType::Progress> {
 public:
  using BaseLevelCostController::BaseLevelCostController;

 protected:
  LevelCostRequest CreateLevelCostRequest(int mapIndex) const override;
  void SaveData(const LevelCostResponse& response, const std::vector<std::int32_t>& requestedMaps) override;
};

class GladeLevelCostControllerImplementation
    : public BaseLevelCostController<GladeLevelCostController, LevelCostRequestHandlerType::Glade> {
 public:
  using BaseLevelCostController::BaseLevelCostController;

 protected:
  LevelCostRequest CreateLevelCostRequest(int mapIndex) const override;
  void SaveData(const LevelCostResponse& response, const std::vector<std::int32_t>& requestedMaps) override;
};

}  // namespace Features::Map::Data::LevelCost
