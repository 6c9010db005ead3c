/*
 * Runs the controllers that features add to the map's entry, and the refreshes of services.
 * RunMapEntry keeps the order of the joined entries and lets each row say how far it holds up the
 * rest.
 */
#include "map/scene/loading/MapEntrySteps.h"

#include "base/WhenAll.h"

namespace Features::Map {

Task<> RunMapEntry(ControllerBase& parent, Joined<MapEntry> joined, MapEntryPlace place, CancellationToken token) {
  std::vector<Task<>> tried;
  for (auto& entry : joined) {
    if (entry.Row().Place != place) continue;
    if (entry.Row().How == MapEntryRow::Start::Awaited) {  // it begins when all before it have ended
      // Takes the list and leaves it empty, so that no run is waited for twice. With Tried A,
      // Tried B, Awaited C and Tried D, C starts when A and B have ended, and D when C has.
      co_await WhenAll(std::exchange(tried, {}));
      parent.GetCancellationToken(token).ThrowIfCancelled();
    }
    auto run = parent.Children().Run(entry, {}, {.Token = token});
    switch (entry.Row().How) {
      // Nothing waits for a launched run, not even the end of this function.
      case MapEntryRow::Start::Launched: std::move(run).Forget(); break;
      case MapEntryRow::Start::Tried: tried.push_back(TryPart(std::move(run))); break;
      case MapEntryRow::Start::Awaited: co_await std::move(run); parent.GetCancellationToken(token).ThrowIfCancelled();
    }
  }
  co_await WhenAll(std::move(tried));
  parent.GetCancellationToken(token).ThrowIfCancelled();
}

Task<> UpdateEachOnEnterRootMapStateController::OnInitialize(CancellationToken token) {
  // The controllers are kept as members because Running has to execute the same ones that were
  // initialized here.
  for (auto& update : _updates) _controllers.push_back(Children().Create(update));
  std::vector<Task<>> all;
  for (auto& controller : _controllers) all.push_back(controller->Initialize({}, token));
  return WhenAll(std::move(all));
}

Task<> UpdateEachOnEnterRootMapStateController::Running(CancellationToken token) {
  std::vector<Task<>> all;
  for (auto& controller : _controllers) all.push_back(controller->Execute(token));
  return WhenAll(std::move(all));
}

}  // namespace Features::Map
