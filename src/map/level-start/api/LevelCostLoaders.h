#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"
#include "map/level-start/api/LevelCostRecords.h"

namespace Features::Map::Data::LevelCost {

// The loaders take the index of a map. A cached map is answered at once and refreshed in the background; any other
// waits for the server. The result is none when the costs can't be had.
class GetProgressLevelCostDataController : public ControllerWithResult<int, Ref<ProgressLevelCostData>> {};
class GetGladeLevelCostDataController : public ControllerWithResult<int, Ref<GladeLevelCostData>> {};

// Run a loader to its end. None also when the loader fails or is cancelled.
Task<Ref<ProgressLevelCostData>> UpdateProgressLevelCost(ControllerChildren& children,
                                                         Factory<GetProgressLevelCostDataController> factory,
                                                         int mapIndex, CancellationToken token);
Task<Ref<GladeLevelCostData>> UpdateGladeLevelCost(ControllerChildren& children,
                                                   Factory<GetGladeLevelCostDataController> factory, int gladeMapIndex,
                                                   CancellationToken token);
/// For callers that can't go on without costs: OperationCanceled when the token is cancelled, else LevelCostException.
[[noreturn]] void ThrowUpdateLevelCostException(const CancellationToken& token);

// These two send the loaders' requests to the server. They are started after the login and stay running.
class ProgressLevelCostController : public Controller<> {};
class GladeLevelCostController : public Controller<> {};

struct LevelCostSeed {
  int MapIndex = 0;
  std::string AssetName;
};
/// Gives a map its costs from a packaged asset while the server's aren't there yet.
class SetUpProgressLevelCostDataController : public Controller<LevelCostSeed> {};

}  // namespace Features::Map::Data::LevelCost
