/*
 * Loads the JSON text of a map's levels and of two tutorials, and parses each into a new object.
 * ConfigLoaderController runs the three loads one after another as its children and finishes the
 * loading segment once the last has come back. A broken level file ends the whole load with an
 * exception, whereas a tutorial file that can't be parsed only leaves a null.
 */
#include "map/scene/loading/MapConfigControllers.h"

#include "base/Log.h"
#include "engine/content/AssetData.h"
#include "map/data/MapAssetKeys.h"

namespace Features::Map {

Task<> GetMapLevelConfigController::OnInitialize(int mapNumber, CancellationToken) {
  Resources().Attach(_assets);
  _mapNumber = mapNumber;
  return {};
}

Task<Ref<Data::MapLevelData>> GetMapLevelConfigController::RunningForResult(CancellationToken token) {
  auto file = co_await _assets->LoadAsync<Engine::FileData>(Data::GetMapConfigKey(_mapNumber - 1), token);
  co_return std::make_shared<Data::MapLevelData>(ParseJson<Data::MapConfigScriptableObject>(file->Text).MapLevelData);
}

template <class T>
Task<Ref<T>> TutorialConfigController<T>::RunningForResult(CancellationToken) {
  // The load stands outside the try, so a file that can't be loaded throws to the caller; only a
  // failed parse becomes null.
  auto file = co_await _assets->LoadAsync<Engine::FileData>(_key);
  try {
    co_return std::make_shared<T>(ParseJson<T>(file->Text));
  } catch (const std::exception& failure) {
    this->Logger().Error("Error importing " + std::string(_key) + "\n" + failure.what());
    co_return nullptr;
  }
}
template class TutorialConfigController<Data::TutorialLevelData>;
template class TutorialConfigController<Data::TutorialWinStreakLevelData>;

Task<MapConfigContainer> ConfigLoaderController::RunningForResult(CancellationToken token) {
  auto stopped = GetCancellationToken(token);
  MapConfigContainer configs;
  configs.Levels = co_await Children().RunToDisposeForResult(_use.Levels, Payload() + 1, {.Token = token});
  // The tutorial loads below are given no token, so a cancel is looked for here between the steps.
  stopped.ThrowIfCancelled();
  configs.Tutorials = co_await Children().RunToDisposeForResult(_use.Tutorials);
  stopped.ThrowIfCancelled();
  configs.WinStreakTutorials = co_await Children().RunToDisposeForResult(_use.WinStreakTutorials);
  _use.Progress->FinishSegment(Common::LoadingSegment::LoadingMapConfigs);
  co_return configs;
}

}  // namespace Features::Map
