/*
 * Four short states look at the pass once when they run. Two go to the missions popup with the
 * source as payload, one bubbles an event, and one waits for a handler. Where nothing is due, they
 * simply go back.
 */
#include "events/pass/map/MissionsChainStates.h"

#include "events/pass/api/FarmerPassFlags.h"

namespace Features::Missions {

Task<StackInstruction> MissionsAutoOpenPopupStateImplementation::RunningForResult(CancellationToken) {
  using enum MissionsPopupRequestSource;
  if (!_use.Pass->IsMyTrailReady()) co_return GoBack();
  // These points aren't on the trail yet, so the question is whether adding them would complete a
  // milestone. This path is tested first because it alone sends the analytics event.
  if (_use.Missions->HasCompletedMissions() && _use.Trail->WillMilestonesBeCompletedByMissionPointsAddition(
                                                   _use.Missions->GetMissionPointsForCompletedMissions())) {
    _analytics->SendCollectingUncollectedMilestonesEvent();
    co_return GoTo(_use.Popup).WithPayload(Recovery);
  }
  if (_use.Trail->HasCompletedMilestones()) co_return GoTo(_use.Popup).WithPayload(Recovery);
  // A completed milestone goes first; a waiting ticket is reached when no milestone is due.
  if (_use.Trail->NeedToActivateGoldenTrail()) co_return GoTo(_use.Popup).WithPayload(AfterPurchase);
  co_return GoBack();
}

Task<StackInstruction> MissionsRewardsCollectionRecoveryState::RunningForResult(CancellationToken) {
  bool isDue = _recovery->IsRewardsCollectionInProgress() &&
               (_use.Missions->HasCompletedMissions() || _use.Trail->HasCompletedMilestones());
  if (!isDue) co_return GoBack();
  co_return GoTo(_use.Popup).WithPayload(MissionsPopupRequestSource::Recovery);
}

Task<StackInstruction> MissionsNotificationState::RunningForResult(CancellationToken) {
  if (_missions->HasCompletedMissions()) BubbleEvent(StateMirrorEvent(*this, MissionsShowNotificationEvent()));
  co_return GoBack();
}

Task<StackInstruction> MissionsProgressStateImplementation::RunningForResult(CancellationToken token) {
  // An inactive feature, an empty list or no time left skips the handler.
  if (_flags->IsActiveFeature(Common::FeaturesID::FarmerPass) && !_missions->GetMissionsWithProgressToShow().empty() &&
      _missions->GetTimeToEnd() > 0) {
    co_await _showProgress->Execute(std::move(token));
  }
  co_return GoBack();
}

}  // namespace Features::Missions
