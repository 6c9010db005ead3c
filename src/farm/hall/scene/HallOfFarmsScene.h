/*
 * Declares the controllers that show the hall of farms for one season and fetch what it still
 * lacks. Each receives the same HallOfFarmsSeasonInfo through OnInitialize.
 * HallOfFarmsUiController holds factories for the canvas and the main scene, which are controllers
 * of their own with a view model each and a shared kind of camera view model. These three have
 * nothing to do in Running, so their work belongs to starting and stopping. The downloading
 * controller has a real Running and works on the same kinds of view models as the other two.
 */
#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Container.h"
#include "farm/hall/views/HallOfFarmsViewModels.h"
#include "framework/states/StoredResources.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"

namespace Features::HallOfFarms {

/// Shows pages, arrows and small books.
class HallOfFarmsCanvasController : public Controller<HallOfFarmsSeasonInfo>,
                                    public Common::OpensViews,
                                    public KeepResourcesAttribute<ContextType::HallOfFarms> {
 public:
  HallOfFarmsCanvasController(Ref<Common::CameraSwitchViewModel> cameras, Ref<HallOfFarmsCanvasViewModel> canvas)
      : _cameras(std::move(cameras)), _canvasViewModel(std::move(canvas)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  // Of the controllers here, this one alone overrides the stop step as well.
  Task<> OnStop(bool isForced) override;

  Ref<Common::CameraSwitchViewModel> _cameras;
  Ref<HallOfFarmsCanvasViewModel> _canvasViewModel;
  Engine::Link<HallOfFarmsCanvas> _canvas;
};

/// Shows the table with the large book of the selected season.
class HallOfFarmsMainSceneController : public Controller<HallOfFarmsSeasonInfo>, public Common::OpensViews {
 public:
  HallOfFarmsMainSceneController(Ref<Common::CameraSwitchViewModel> cameras, Ref<HallOfFarmsMainSceneViewModel> scene)
      : _cameras(std::move(cameras)), _mainSceneViewModel(std::move(scene)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Ref<Common::CameraSwitchViewModel> _cameras;
  Ref<HallOfFarmsMainSceneViewModel> _mainSceneViewModel;
};

// Joins the two visible halves, the canvas and the main scene, and has no view model of its own.
class HallOfFarmsUiController : public Controller<HallOfFarmsSeasonInfo> {
 public:
  HallOfFarmsUiController(Factory<HallOfFarmsCanvasController> canvas, Factory<HallOfFarmsMainSceneController> scene)
      : _canvasController(std::move(canvas)), _mainSceneController(std::move(scene)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  // Factories rather than finished controllers, so building this object doesn't yet build the two
  // others.
  Factory<HallOfFarmsCanvasController> _canvasController;
  Factory<HallOfFarmsMainSceneController> _mainSceneController;
};

/// Fetches the other seasons' books and all pictures, while the player already leafs through the open book. A small
/// book can be chosen once its large one is there.
class HallOfFarmsDownloadSeasonResourcesController : public Controller<HallOfFarmsSeasonInfo>,
                                                     public Common::OpensViews {
 public:
  struct Needs {
    Ref<HallOfFarmsCanvasViewModel> Canvas;
    Ref<HallOfFarmsMainSceneViewModel> Scene;
    Ref<Common::IShadowPreloadAssetsController> Preloader;
    Ref<HallOfFarmsChapterSnapshots> Snapshots;
  };
  explicit HallOfFarmsDownloadSeasonResourcesController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) override;
  // Gets nothing but the token, so whatever it needs to know of the season must have been kept
  // from OnInitialize.
  Task<> Running(CancellationToken token) override;
  Task<> LoadSeason(int seasonId, CancellationToken token);
  Task<> PreloadAssetsByLabel(std::string label, CancellationToken token);
  Task<> LoadSnapshots(int seasonId, CancellationToken token);
  // A picture is named by season and chapter alone. The round of a replayed season plays no part,
  // unlike in the marks of HallOfFarmsService.
  Task<> LoadSnapshot(int seasonId, int chapterId, CancellationToken token);

  Needs _use;
  // Optional because the season comes with OnInitialize and not with the constructor; it is empty
  // until then.
  std::optional<HallOfFarmsSeasonInfo> _seasonInfo;
  Ref<ILogger> _logger = GetLogger<HallOfFarmsDownloadSeasonResourcesController>();
};

}  // namespace Features::HallOfFarms
