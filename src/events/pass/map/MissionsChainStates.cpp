#include "events/pass/map/MissionsChainStates.h"

#include "events/pass/api/FarmerPassFlags.h"

namespace Features::Missions {

static constexpr auto kRewards = "rewards of the pass";

bool ShouldRewardsWait(const PassChainNeeds& use, Hub::VisitTouches& touches) {
  constexpr double kDay = 86'400;
  return use.Config->GetTimeToEnd() > kDay && touches.ShouldWait(kRewards);
}

Task<StackInstruction> MissionsAutoOpenPopupStateImplementation::RunningForResult(CancellationToken) {
  using enum MissionsPopupRequestSource;
  if (!_use.Pass->IsMyTrailReady() || _use.Opening->HasFailed) co_return GoBack();
  auto lesson = _own.Status->TutorialType();
  if (lesson == FarmerPassTutorialType::Freemium) co_return GoTo(_own.Lesson).IgnoreInHistory().WithPayload(lesson);
  bool hasCompletedMissions = _use.Missions->HasCompletedMissions();
  bool willComplete = hasCompletedMissions && _use.Trail->WillMilestonesBeCompletedByMissionPointsAddition(
                                                  _use.Missions->GetMissionPointsForCompletedMissions());
  // What the idle map let wait: whoever plays on never comes there, and would get no new missions.
  bool hasWaited = hasCompletedMissions && _use.Missions->ShouldCollectUncollectedMissionsRewards() &&
                   _own.Touches->IsWaiting(kRewards);
  if (willComplete || hasWaited || _use.Trail->HasCompletedMilestones()) {
    if (ShouldRewardsWait(_use, *_own.Touches)) co_return GoBack();
    if (willComplete) _own.Analytics->SendCollectingUncollectedMilestonesEvent();
    co_return GoTo(_use.Popup).WithPayload(Recovery);
  }
  if (_use.Trail->NeedToActivateGoldenTrail()) co_return GoTo(_use.Popup).WithPayload(AfterPurchase);
  co_return GoBack();
}

Task<StackInstruction> MissionsRewardsCollectionRecoveryState::RunningForResult(CancellationToken) {
  bool isDue = !_use.Opening->HasFailed && _recovery->IsRewardsCollectionInProgress() &&
               (_use.Missions->HasCompletedMissions() || _use.Trail->HasCompletedMilestones());
  if (!isDue) co_return GoBack();
  co_return GoTo(_use.Popup).WithPayload(MissionsPopupRequestSource::Recovery);
}

Task<StackInstruction> MissionsNotificationState::RunningForResult(CancellationToken) {
  if (_missions->HasCompletedMissions()) BubbleEvent(StateMirrorEvent(*this, MissionsShowNotificationEvent()));
  co_return GoBack();
}

Task<StackInstruction> MissionsProgressStateImplementation::RunningForResult(CancellationToken) {
  if (_flags->IsActiveFeature(Common::FeaturesID::FarmerPass) && !_missions->GetMissionsWithProgressToShow().empty() &&
      _missions->GetTimeToEnd() > 0) {
    _showProgress->Execute({}).Forget();  // the marker need not wait for the bars
  }
  co_return GoBack();
}

}  // namespace Features::Missions
