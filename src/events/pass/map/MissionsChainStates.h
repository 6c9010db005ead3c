/*
 * Declares four states of one shape: dependencies come in through the constructor, initialization
 * does nothing, and RunningForResult returns the instruction that ends the state. The two that can
 * open the popup share one bundle of needs, while the other two hold just what they read. Two
 * implement doors declared in the api headers, so other code can go to them without knowing these
 * classes.
 */
#pragma once

#include "common/flags/ISegmentationProvider.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/api/IMilestones.h"
#include "events/pass/api/MissionsPopupState.h"

// The states of the farmer pass on the way onto the map.

namespace Features::Missions {

// What a state needs to decide whether the popup is due and to go there. The states take it by
// value and move it into their own field.
struct PassChainNeeds {
  Ref<IFarmerPassFacade> Pass;
  Ref<IMissionsDataProvider> Missions;
  Ref<IMilestonesDataProvider> Trail;
  Factory<MissionsPopupState> Popup;
};

class MissionsAutoOpenPopupStateImplementation : public MissionsAutoOpenPopupState {
 public:
  MissionsAutoOpenPopupStateImplementation(PassChainNeeds needs, Ref<MissionsAnalyticsService> analytics)
      : _use(std::move(needs)), _analytics(std::move(analytics)) {}

 private:
  // Nothing is prepared here: the data is read when the state runs, so the decision rests on the
  // values of that moment.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  PassChainNeeds _use;
  Ref<MissionsAnalyticsService> _analytics;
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

// Awaits the handler before it goes back, so the state lasts as long as the display does.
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
