#pragma once

#include "base/Container.h"
#include "events/pass/api/IMissions.h"
#include "framework/controllers/KeepsPayload.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Missions {

class MissionsProgressView;

/// Shows, beside the badge that it is given, the progress that the player hasn't seen yet. The progress counts as seen
/// once the bars have left again.
class MissionsProgressController : public KeepsPayload<Controller<Engine::Link<Engine::Node>>>,
                                   public Common::OpensViews {
 public:
  MissionsProgressController(Ref<IMissionsDataProvider> missions, Ref<IMissionsDataUpdater> updater,
                             Lazy<Map::Views::MapCanvas> canvas)
      : _missions(std::move(missions)), _updater(std::move(updater)), _canvas(std::move(canvas)) {}

 protected:
  virtual Engine::Link<Engine::Node> GetParent() { return _canvas->MissionsProgressContainer; }
  virtual Task<> ShowProgress(MissionsProgressView& view, const MissionList& missions, CancellationToken token);

 private:
  Task<> Running(CancellationToken token) override;

  Ref<IMissionsDataProvider> _missions;
  Ref<IMissionsDataUpdater> _updater;
  Lazy<Map::Views::MapCanvas> _canvas;
};

/// One bar beside the other, on whatever screen is up.
class MissionsHorizontalProgressController : public MissionsProgressController {
 public:
  MissionsHorizontalProgressController(Ref<IMissionsDataProvider> missions, Ref<IMissionsDataUpdater> updater,
                                       Lazy<Map::Views::MapCanvas> canvas,
                                       Ref<Common::IBackgroundCanvasViewModel> screen)
      : MissionsProgressController(std::move(missions), std::move(updater), std::move(canvas)),
        _screen(std::move(screen)) {}

 protected:
  Engine::Link<Engine::Node> GetParent() override { return _screen->BackgroundCanvasTransform(); }
  Task<> ShowProgress(MissionsProgressView& view, const MissionList& missions, CancellationToken token) override;

 private:
  Ref<Common::IBackgroundCanvasViewModel> _screen;
};

}  // namespace Features::Missions
