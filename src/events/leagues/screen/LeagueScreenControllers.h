#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "events/leagues/screen/LeagueEvents.h"
#include "events/leagues/service/MasterLeaguesService.h"
#include "events/leagues/views/MasterLeagueCanvas.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"

// Small controllers that run as long as the screen, or the popup on it.

namespace Features::MasterLeagues {

/// Makes the canvas, which is then the one for popups, backgrounds and the credits meter. Ask the container for it.
class MasterLeaguesCanvasController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::CreditsMeterViewModel> CreditsMeter;
    Ref<ObjectHolderAcrossControllersChildren<MasterLeagueCanvas>> Holder;
  };
  explicit MasterLeaguesCanvasController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Needs _use;
};

/// Keeps the popup, the board's rows and the level-start popup ready while the screen is up.
class MasterLeaguesPrewarmController : public Controller<>, public Common::OpensViews {
 public:
  MasterLeaguesPrewarmController(Ref<MasterLeagueCanvas> canvas,
                                 Factory<LevelProposal::MasterLeagueLevelProposalPrewarmController> levelStart)
      : _canvas(std::move(canvas)), _levelStart(std::move(levelStart)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Ref<MasterLeagueCanvas> _canvas;
  Factory<LevelProposal::MasterLeagueLevelProposalPrewarmController> _levelStart;
};

/// Counts down to the end of the league whose tab was opened last.
class MasterLeaguesTimerController : public Controller<Engine::Link<MasterLeaguesTimerView>> {
 public:
  struct Needs {
    Ref<Common::ITickerProvider> Ticker;
    Ref<MasterLeaguesService> Leagues;
    Ref<Common::ITimeService> Time;
  };
  explicit MasterLeaguesTimerController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Engine::Link<MasterLeaguesTimerView> view, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  bool HandleEvent(const ControllerEvent& event) override;
  void ProcessTimer();

  Needs _use;
  Engine::Link<MasterLeaguesTimerView> _view;
  ContestTag _league = ContestTag::MastersLeague;
};

/// Shows the farmer pass's badge in the popup. Its missions open over the popup, but not before a won chest.
class MasterLeaguesMissionsBadgeHandler : public KeepsPayload<Controller<Engine::Link<MasterLeagueStateView>>> {
 public:
  struct Needs {
    Ref<MasterLeaguesService> Leagues;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Missions::MissionsShowPopupObserver> Missions;
    Ref<Common::IBadgesAligner> Aligner;
    Factory<Common::MasterLeagueBadgesController> Badges;
  };
  explicit MasterLeaguesMissionsBadgeHandler(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> Running(CancellationToken token) override;
  void OnMissionsPopupRequested();

  Needs _use;
};

}  // namespace Features::MasterLeagues
