/*
 * Runs the loaders of level costs as children of a controller and turns their failures into an
 * empty result. A caller that can't do without the costs then uses ThrowUpdateLevelCostException
 * to get an exception again.
 */
#include "map/level-start/api/LevelCostLoaders.h"

#include "base/Log.h"
#include "map/level-start/api/LevelCostUtils.h"

namespace Features::Map::Data::LevelCost {

template <class T>
static Task<Ref<T>> OrNone(Task<Ref<T>> loading) {
  try {
    // Awaited inside the try, so that what the loader throws while it runs is caught here.
    // Cancellation passes in silence; other failures are logged.
    co_return co_await std::move(loading);
  } catch (const OperationCanceled&) {
  } catch (const std::exception& failure) {
    GetLogger("LevelCost")->Debug(failure.what());
  }
  co_return nullptr;
}

Task<Ref<ProgressLevelCostData>> UpdateProgressLevelCost(ControllerChildren& children,
                                                         Factory<GetProgressLevelCostDataController> factory,
                                                         int mapIndex, CancellationToken token) {
  return OrNone(children.RunToDisposeForResult(factory, mapIndex, {.Token = std::move(token)}));
}

Task<Ref<GladeLevelCostData>> UpdateGladeLevelCost(ControllerChildren& children,
                                                   Factory<GetGladeLevelCostDataController> factory, int gladeMapIndex,
                                                   CancellationToken token) {
  return OrNone(children.RunToDisposeForResult(factory, gladeMapIndex, {.Token = std::move(token)}));
}

void ThrowUpdateLevelCostException(const CancellationToken& token) {
  // Comes first because an empty result doesn't tell whether the loader failed or was cancelled;
  // the token does.
  token.ThrowIfCancelled();
  throw LevelCostException("Error with level cost from download state");
}

}  // namespace Features::Map::Data::LevelCost
