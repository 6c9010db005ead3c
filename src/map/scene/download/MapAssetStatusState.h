#pragma once
#include "framework/states/State.h"
#include "map/scene/api/MapRequests.h"
#include "map/scene/api/RootMapState.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/loading/MapAssets.h"

namespace Common {
class GenericPopupStateWithBackground;
}

namespace Features::Map {
class MapAssetDownloadState;

/// The way to another map. When its assets and level costs are on the device the map's machine ends with that map; else
/// they are downloaded first, after a question when the player has tapped an arrow.
class MapAssetStatusState : public State<Common::RequestMapAssetStatusPayload> {
 public:
  struct Needs {
    Ref<MapLoadedResourcesValidator> Validator;
    Ref<Views::MapCanvas> Canvas;
    Factory<Common::RootMapState> Map;
    Factory<Common::GenericPopupStateWithBackground> Question;
    Factory<MapAssetDownloadState> Download;
  };
  explicit MapAssetStatusState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(Common::RequestMapAssetStatusPayload payload, CancellationToken token) override;

 private:
  StackEntry EnterMap(const Common::RequestMapAssetStatusPayload& payload) const;
  StackEntry Download(const Common::RequestMapAssetStatusPayload& payload) const;

  Needs _use;
};

}  // namespace Features::Map
