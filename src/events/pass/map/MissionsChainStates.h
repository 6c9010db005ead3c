#pragma once

#include "common/flags/ISegmentationProvider.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/api/IMilestones.h"
#include "events/pass/api/MissionsPopupState.h"
#include "events/pass/tutorials/MissionsAutoShowTutorialState.h"
#include "map/hub/api/VisitTouches.h"

// The states of the farmer pass on the way onto the map.

namespace Features::Missions {

struct PassChainNeeds {
  Ref<IFarmerPassFacade> Pass;
  Ref<IFarmerPassConfigHandler> Config;
  Ref<IMissionsDataProvider> Missions;
  Ref<IMilestonesDataProvider> Trail;
  Ref<MissionsPopupService> Opening;
  Factory<MissionsPopupState> Popup;
};

/// What the pass pays may come at a later visit of the map, unless the pass is about to end and would take it along.
bool ShouldRewardsWait(const PassChainNeeds& use, Hub::VisitTouches& touches);

/// Leads to the pass's lesson first: the idle map, where that begins otherwise, may not come for many levels.
class MissionsAutoOpenPopupStateImplementation : public MissionsAutoOpenPopupState {
 public:
  struct Needs {
    PassChainNeeds Common;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<Hub::VisitTouches> Touches;
    Ref<MissionsTutorialStatusProvider> Status;
    Factory<MissionsAutoShowTutorialState> Lesson;
  };
  explicit MissionsAutoOpenPopupStateImplementation(Needs needs) : _use(needs.Common), _own(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  PassChainNeeds _use;
  Needs _own;
};

/// Goes on with a collection of rewards in which the game was closed.
class MissionsRewardsCollectionRecoveryState : public State<> {
 public:
  MissionsRewardsCollectionRecoveryState(PassChainNeeds needs, Ref<MissionsRecoveryHandler> recovery)
      : _use(std::move(needs)), _recovery(std::move(recovery)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  PassChainNeeds _use;
  Ref<MissionsRecoveryHandler> _recovery;
};

/// Has the badge ring when missions are completed.
class MissionsNotificationState : public State<> {
 public:
  explicit MissionsNotificationState(Ref<IMissionsDataProvider> missions) : _missions(std::move(missions)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Ref<IMissionsDataProvider> _missions;
};

class MissionsProgressStateImplementation : public MissionsProgressState {
 public:
  MissionsProgressStateImplementation(Ref<IMissionsDataProvider> missions, Ref<Common::ISegmentationProvider> flags,
                                      Ref<MissionsShowProgressHandler> showProgress)
      : _missions(std::move(missions)), _flags(std::move(flags)), _showProgress(std::move(showProgress)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Ref<IMissionsDataProvider> _missions;
  Ref<Common::ISegmentationProvider> _flags;
  Ref<MissionsShowProgressHandler> _showProgress;
};

}  // namespace Features::Missions
