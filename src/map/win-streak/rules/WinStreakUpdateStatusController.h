#pragma once
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "map/scene/api/MapEntry.h"
#include "map/win-streak/rules/WinStreakStatusProvider.h"

namespace Features::WinStreak {

/// Starts and stops the streak while the player is on the map, so never in the middle of a level.
class WinStreakUpdateStatusController : public Map::SingleTimeActionBaseController {
 public:
  struct Needs {
    Ref<WinStreakStatusProvider> Status;
    Ref<WinStreakFacade> Facade;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<IWinStreakTutorialLevelMonitor> TutorialLevels;
    Ref<WinStreakAssetsFacade> Assets;
  };
  explicit WinStreakUpdateStatusController(Needs needs) : _use(std::move(needs)) {}

 private:
  static constexpr double ExtraCheckTimeInSeconds = 1;

  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> TryToStart();
  Task<> StopAtEnd(CancellationToken token);

  Needs _use;
  bool _isWaitingForStart = false;
};

/// Downloads the popup in the background.
class WinStreakAssetsPreload : public Controller<> {
 public:
  explicit WinStreakAssetsPreload(Ref<WinStreakAssetsFacade> assets) : _assets(std::move(assets)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    if (_assets->ShouldPreloadAssets()) _assets->RequestStartPreloadAssets();
    return {};
  }

  Ref<WinStreakAssetsFacade> _assets;
};

}  // namespace Features::WinStreak
