/*
 * Holds the visible frame of a level. The work lies in OnInitialize, which ends once the canvases
 * stand and the windows for both endings are loaded; Running has nothing to add, and OnStop takes
 * the credits meter out of the transactions.
 */
#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/finance/meters/TransactionAnimationController.h"
#include "framework/controllers/ObjectHolder.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/finance/CreditsMeterController.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {

/// The three canvases of a level, its camera and its credits meter. While it lives, the canvases can be asked for.
class LevelSceneController : public Controller<LevelRequest> {
 public:
  // These keys are what SpawnViews asks the asset provider for, so a renamed prefab needs its key
  // changed too.
  static constexpr auto PlayfieldCanvasKey = "PlayfieldCanvas";
  static constexpr auto PlayfieldBackgroundCanvasKey = "PlayfieldBackgroundCanvas";
  static constexpr auto PlayfieldCameraBackgroundCanvasKey = "PlayfieldCameraBackgroundCanvas";

  struct Needs {
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Ref<Common::TransactionAnimationController> Transactions;
    Factory<Common::CreditsMeterController> CreditsMeterController;
    // This holder and the next make the canvases available to other controllers, which get them
    // from here instead of from this class.
    Ref<ObjectHolderAcrossControllersChildren<Views::PlayfieldCanvas>> CanvasHolder;
    Ref<ObjectHolderAcrossControllersChildren<Views::PlayfieldCameraBackgroundCanvas>> CameraBackgroundHolder;
  };
  explicit LevelSceneController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(LevelRequest request, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;

 private:
  // Defined in the .cpp, so it can be used there but not from other files.
  template <class T>
  Ref<T> Spawn(const Common::ViewTemplate<T>& view);
  Task<> SpawnViews(CancellationToken token);
  Task<> LoadEndWindows(Common::GameLevelType level, CancellationToken token);
  void DisableUnusedViews(const Data::LevelPropertyBase& stored);

  Needs _use;
  // Set in SpawnViews, after all three prefabs are loaded; null before that.
  Ref<Views::PlayfieldCanvas> _canvas;
};

}  // namespace Features::Playfield
