#pragma once
#include "farm/season/scene/FarmAreaViewModels.h"
#include "presentation/farm/world/FarmAreaControllers.h"

namespace Features::Farm {

/// Shows the season's world as the progress has it. Its initialization ends when the areas in view are whole. Later
/// changes come from the states, through the view models.
class FarmMapController : public Controller<Ref<const SeasonProgress>>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<FarmChaptersViewModel> Chapters;
    Ref<FarmDecoViewModel> Decorations;
    Ref<FarmCameraViewModel> CameraModel;
    Ref<IFarmAlerts> Alerts;
    Factory<FarmCameraController> Camera;
    Factory<FarmAreaSpawnViewController> Spawn;
    Factory<FarmAreaFrustumCullingController> Culling;
  };
  explicit FarmMapController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Ref<const SeasonProgress> progress, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> InitChapter(Engine::Link<FarmChapterAreaView> area, CancellationToken token);
  Task<> InitDecorations(Engine::Link<FarmDecoAreaView> area, CancellationToken token);

  Needs _use;
  Ref<const SeasonProgress> _progressData;
};

}  // namespace Features::Farm
