#pragma once
#include "map/win-streak/api/WinStreak.h"
#include "playfield/flow/QuitControllers.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

namespace Features::Playfield::WinStreak {

/// Asks before the player gives up a level, and with it the carrots.
class WinStreakQuitController : public QuitControllerBase {
 public:
  struct Needs {
    QuitNeeds Base;
    Ref<Playfield::Views::PlayfieldCameraBackgroundCanvas> CameraCanvas;
    Ref<Features::WinStreak::IWinStreakProgressMonitor> Progress;
    Ref<Features::WinStreak::IWinStreakAnalytics> Analytics;
  };
  explicit WinStreakQuitController(Needs needs) : QuitControllerBase(needs.Base), _use(std::move(needs)) {}

 private:
  std::string AreYouSurePopupName() const override { return "WinStreakAreYouSureWithCarrotsPopup"; }
  Engine::Link<Engine::Node> PrefabParentTransform() const override { return _use.CameraCanvas->OwnerLink(); }
  Task<> OnSetupQuitPopupView(CancellationToken token) override;
  void OnAnswered(bool isAccepted) override { _use.Analytics->SendQuitLevelPopupClickImpressionEvent(isAccepted); }
  void OnFinishHideQuitPopupView() override { UseCameraBackground(false); }
  /// The common dark would lie above the popup.
  void UseCameraBackground(bool isUsed);

  Needs _use;
  Engine::Link<Engine::Node> _commonBackground, _cameraBackground;
};

/// Tells the streak which deal is played, and takes the carrots when the level is left without an end.
class WinStreakLevelListener : public Object, public ILevelListener {
 public:
  WinStreakLevelListener(Ref<Features::WinStreak::IWinStreakProgressMonitor> progress,
                         Ref<Features::WinStreak::IWinStreakTutorialLevelMonitor> tutorialLevels)
      : _progress(std::move(progress)), _tutorialLevels(std::move(tutorialLevels)) {}

  void OnLevelStarting(const RequestPlayfieldStatePayload& request) override;
  void OnLevelQuit() override;

 private:
  Ref<Features::WinStreak::IWinStreakProgressMonitor> _progress;
  Ref<Features::WinStreak::IWinStreakTutorialLevelMonitor> _tutorialLevels;
  bool _hasWinStreak = false;
};

}  // namespace Features::Playfield::WinStreak
