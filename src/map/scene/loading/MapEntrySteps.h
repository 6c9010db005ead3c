#pragma once
#include "map/scene/api/MapEntry.h"

namespace Features::Map {

/// Waits for a child that the map can do without.
template <class TRun>
Task<> TryPart(TRun run) {
  try {
    co_await std::move(run);
  } catch (const std::exception&) {  // its controller has logged it
  }
}

/// Starts the controllers that other features have at this place of the map's entry, as children of the parent.
Task<> RunMapEntry(ControllerBase& parent, Joined<MapEntry> joined, MapEntryPlace place, CancellationToken token);

/// Runs all refreshes of services side by side.
class UpdateEachOnEnterRootMapStateController : public Controller<> {
 public:
  explicit UpdateEachOnEnterRootMapStateController(Joined<MapEntryUpdates> updates) : _updates(std::move(updates)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Joined<MapEntryUpdates> _updates;
  std::vector<Ref<SingleTimeActionBaseController>> _controllers;
};

}  // namespace Features::Map
