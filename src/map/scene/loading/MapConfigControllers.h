/*
 * Declares the loaders of a map's configuration and the controller that gathers their results. The
 * two tutorial loaders share one template and differ only in the data type and the key they pass
 * to it. ConfigLoaderController makes its loaders through factories and puts what they return into
 * one container, in which either tutorial may be null.
 */
#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "common/startup/LoadingProgress.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/data/MapLevelDataExtension.h"

// Each load parses its file anew: the deals are written into while they are played.

namespace Features::Map {

/// Takes the map's number, which is its index + 1.
class GetMapLevelConfigController : public ControllerWithResult<int, Ref<Data::MapLevelData>> {
 public:
  explicit GetMapLevelConfigController(Ref<Common::IAssetProvider> assets) : _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(int mapNumber, CancellationToken token) override;
  Task<Ref<Data::MapLevelData>> RunningForResult(CancellationToken token) override;

 private:
  Ref<Common::IAssetProvider> _assets;
  // Set by OnInitialize and read by RunningForResult, which takes 1 off to get the index for the
  // key: number 3 loads the file of index 2.
  int _mapNumber = 0;
};

/// A file that can't be parsed is logged, and the result is none.
template <class T>
class TutorialConfigController : public ControllerWithResult<Ref<T>> {
 protected:
  // Protected, so that the template is used only through a subclass that supplies the key.
  TutorialConfigController(Ref<Common::IAssetProvider> assets, const char* key)
      : _assets(std::move(assets)), _key(key) {}
  Task<> OnInitialize(CancellationToken) override {
    this->Resources().Attach(_assets);
    return {};
  }
  Task<Ref<T>> RunningForResult(CancellationToken token) override;

 private:
  Ref<Common::IAssetProvider> _assets;
  // Only the pointer is kept, so the text must outlive the controller. The string literals passed
  // below do.
  const char* _key;
};
// The body of RunningForResult is in the .cpp file, which instantiates it for these two types.
// Another data type needs a line here and one there, or it won't link.
extern template class TutorialConfigController<Data::TutorialLevelData>;
extern template class TutorialConfigController<Data::TutorialWinStreakLevelData>;

struct GetTutorialLevelConfigController : TutorialConfigController<Data::TutorialLevelData> {
  explicit GetTutorialLevelConfigController(Ref<Common::IAssetProvider> assets)
      : TutorialConfigController(std::move(assets), "TutorialConfig") {}
};
struct GetWinStreakTutorialLevelConfigController : TutorialConfigController<Data::TutorialWinStreakLevelData> {
  explicit GetWinStreakTutorialLevelConfigController(Ref<Common::IAssetProvider> assets)
      : TutorialConfigController(std::move(assets), "WinStreakConfig") {}
};

using MapConfigContainer = Data::MapLevelsNeeds;

/// All three configurations of the map with this index.
class ConfigLoaderController : public KeepsPayload<ControllerWithResult<int, MapConfigContainer>> {
 public:
  struct Needs {
    Factory<GetMapLevelConfigController> Levels;
    Factory<GetTutorialLevelConfigController> Tutorials;
    Factory<GetWinStreakTutorialLevelConfigController> WinStreakTutorials;
    Ref<Common::ILoadingProgressService> Progress;
  };
  explicit ConfigLoaderController(Needs needs) : _use(std::move(needs)) {}

 protected:
  // The payload is the map's index, and the level loader wants its number, so index 0 is passed on
  // as 1.
  Task<MapConfigContainer> RunningForResult(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Features::Map
