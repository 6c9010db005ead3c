#pragma once
#include <deque>

#include "base/Event.h"

namespace Features::Map::Data::LevelCost {

enum class LevelCostRequestHandlerType { Progress, Glade };

struct QueuedLevelCostRequest {
  int MapIndex = 0;  ///< a request for glade costs covers every glade map that the player can reach
  /// Called once: after the answer is in the cache, or when there is no answer.
  std::function<void()> OnHandled;
};

/// Stands between the loaders and the controller that sends; requests wait here until the login is over.
struct LevelCostRequestHandler : Object {
  std::deque<QueuedLevelCostRequest> QueuedRequests;
  Event<> OnHandleRequest;

  void UpdateLevelCost(QueuedLevelCostRequest request) {
    QueuedRequests.push_back(std::move(request));
    OnHandleRequest();
  }
};

}  // namespace Features::Map::Data::LevelCost
