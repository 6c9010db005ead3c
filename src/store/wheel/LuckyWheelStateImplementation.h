#pragma once
#include <optional>

#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/states/StackedControllerInfo.h"
#include "map/data/MapViewData.h"
#include "map/scene/download/AssetDownloadStates.h"
#include "map/scene/field/MapFieldView.h"
#include "map/scene/field/MapScrollControllers.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"
#include "presentation/audio/AudioManager.h"
#include "store/retention/api/GiftsSwitch.h"
#include "store/retention/api/RateUs.h"
#include "store/wheel/LuckyWheelMainController.h"
#include "store/wheel/SuperWheelRecordNeeds.h"
#include "store/wheel/api/LuckyWheelState.h"
#include "store/wheel/map/LuckyWheelStartAnimationController.h"

namespace Features::LuckyWheel {

/// The paid wheel's popup is asked for at most once in a run of the game.
struct SuperLuckyWheelDownload : Object {
  bool IsLoadingStarted = false;
};

/// Decides which wheels are due and stages them. The store opens it inside levels too, so it reaches for the map's
/// views only for the source Map.
class LuckyWheelStateImplementation : public LuckyWheelState {
 public:
  struct Needs {
    SuperWheelRecordNeeds Record;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<GiftsSwitch> Gifts;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::AudioManager> Audio;
    Ref<SuperLuckyWheelDownload> Download;
    Factory<Map::DefaultDownloadState> DownloadState;
    Factory<LuckyWheelMainController> Visit;
    Lazy<Map::Data::MapViewData> MapView;
    Lazy<Map::Views::MapFieldView> Field;
    Factory<Map::MapScrollToPositionController> Scroll;
    Factory<Map::MapPlayerMoveIndicatorController> MoveMarker;
    Factory<Map::MapPlayerJumpIndicatorController> JumpMarker;
    Factory<LuckyWheelStartAnimationController> StartAnimation;
  };
  explicit LuckyWheelStateImplementation(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override { DivingEvent(RateUs::BackKeyEvent()); }

 private:
  Task<> OnInitialize(RequestLuckyWheelStatePayload payload, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void OnDispose() override { RestoreSounds(); }

  /// What makes a new wheel due, and is charged for it; none when no wheel is due.
  std::optional<LuckyWheelRequestSource> GetDueSource() const;
  Task<bool> NeedsDownload(CancellationToken token);
  Task<> RunMapWheel(CancellationToken token);
  Task<> RunWheelWithDrumRoll(LuckyWheelRequestSource source, CancellationToken token);
  Task<> RunVisit(bool isRestore, LuckyWheelRequestSource source, CancellationToken token);
  void FadeMusicOut();
  void RestoreSounds();

  Needs _use;
  RequestLuckyWheelStatePayload _request;
  std::optional<CancellationSource> _musicFade;  // while the music is lowered
};

}  // namespace Features::LuckyWheel
