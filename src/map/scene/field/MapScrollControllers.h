#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/data/MapScrollSpline.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapFieldView.h"
#include "map/scene/field/MapViewHolder.h"
#include "presentation/graphics/CameraSwitch.h"

namespace Features::Map {

/// Switches the map's cameras on, and ties scroll view, camera and land together.
class MapViewDataPrefabController : public Controller<> {
 public:
  struct Needs {
    Ref<Views::MapCanvas> Canvas;
    Ref<Views::MapFieldView> Field;
    Ref<Views::MapViewHolder> MapObject;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit MapViewDataPrefabController(Needs needs) : _use(std::move(needs)) {}

  /// The map ends soon after its last stone, and never after its last background.
  static float GetScrollSize(float backgrounds, float lastStoneX);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

/// Lifts and lowers the view along the map's curve while the map is scrolled.
class MapScrollViewController : public Controller<> {
 public:
  MapScrollViewController(Ref<Common::IAssetProvider> assets, Ref<Views::MapCanvas> canvas,
                          Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> player)
      : _assets(std::move(assets)), _canvas(std::move(canvas)), _player(std::move(player)) {}

  /// The y of the scroll view's content. A canvas that shows the map's whole height needs no shift.
  static float GetSplineOffsetY(const Data::MapScrollSplineData& spline, float scrolled, float canvasHeight);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Ref<Common::IAssetProvider> _assets;
  Ref<Views::MapCanvas> _canvas;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> _player;
};

struct MapScrollTarget {
  static constexpr float DefaultScrollDuration = 1;
  Engine::vec2 Position{0};  ///< of the map
  float Duration = DefaultScrollDuration;
};

/// Brings a place of the map to the middle of the screen, and ends when it is there.
class MapScrollToPositionController : public KeepsPayload<Controller<MapScrollTarget>> {
 public:
  explicit MapScrollToPositionController(Ref<Views::MapCanvas> canvas) : _canvas(std::move(canvas)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Views::MapCanvas> _canvas;
};

}  // namespace Features::Map
