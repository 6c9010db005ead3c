#pragma once
#include "common/player/repositories/SaveNotifier.h"
#include "map/harvest/api/Harvest.h"
#include "map/hub/MarkerStates.h"
#include "map/hub/ProgressPopupViews.h"
#include "presentation/flows/Background.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/WindowState.h"

namespace Features::Map {
class MapAssetStatusState;
class MapLoadedResourcesValidator;
}  // namespace Features::Map

namespace Features::Hub {

/// A crop is finished, and its popup is the next thing to show.
bool IsCropUnlockPopupDue(const Common::ICropDataPart& crops, const Common::IUnmappedPlayerDataPart& player);

/// When the latest level is the first of the next map: says that the map is complete, sets the record's
/// WaitingForHarvestClockOnNewMap, and ends when the player has closed the popup.
class MapCompletedController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayerRepository> Player;
    Ref<MapPlaces> Places;
    Ref<Map::MapLoadedResourcesValidator> Resources;
    Factory<Common::BackgroundController> Background;
  };
  explicit MapCompletedController(Needs needs) : _use(std::move(needs)) {}
  void Close() { _closed.TrySetResult(); }

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
  CompletionSource<> _closed;
};

/// Celebrates a crop that has just been finished, and makes the harvest ready with it. When the crop was the last of
/// its map, the game moves on to the next map first, where this state runs again and hands the harvest over.
class UnlockCropState : public Common::WindowState<UnlockCropPopupView, Common::RequestCropUnlockStateEvent> {
 public:
  struct Needs {
    Ref<PlayerRepository> Player;
    Ref<CropRepository> Crops;
    Ref<Map::Views::MapCanvas> Canvas;
    Named<Engine::Camera, Common::CameraId::Map> Camera;
    Ref<Harvest::IHarvestTimerController> HarvestTimer;
    Ref<Common::IRequestSaveNotifier> Save;
    Factory<Map::MapPlayerJumpIndicatorController> Jump;
    Factory<MapCompletedController> MapCompleted;
    Factory<Map::MapAssetStatusState> AssetStatus;
  };
  explicit UnlockCropState(Needs needs) : _use(std::move(needs)) {}
  void OnBackKeyPressed() override;

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

 private:
  /// True when the game moves on to the next map.
  Task<bool> PlayFinalPartOfCropAnimation();
  Task<> JumpTo(Engine::vec2 place);
  Task<> CheckIfCropShouldBeUnlocked();
  Task<> MoveHarvestIconToButton();
  Common::MapIndex ShownMap() const { return Common::MapIndex(_use.Player->Get()->MapIndex); }
  bool IsWaitingForNewMap() const { return _use.Player->Get()->WaitingForHarvestClockOnNewMap; }

  Needs _use;
  int _lastCompletedCrop = -1;
  Ref<MapCompletedController> _mapCompleted;  // while it runs
};

}  // namespace Features::Hub
