/*
 * Takes a waiting golden ticket from congratulation to claimed premium rewards. The first state
 * shows the dialog and leads to the second, which opens the locks and runs the rewards popup,
 * where the ticket is really activated. Both end at the resting list.
 */
#include "events/pass/popup/GoldenTicketStates.h"

#include "events/pass/popup/RestingStates.h"
#include "events/pass/views/MissionsDialogViews.h"
#include "events/pass/views/MissionsViewData.h"

namespace Features::Missions {

Task<StackInstruction> GoldenTicketActivationState::RunningForResult(CancellationToken token) {
  if (!Trail().NeedToActivateGoldenTrail()) co_return GoTo(_list).WithoutPayload();
  auto view = co_await OpenDialog<CongratsGoldenTicketPopupView>("CongratsGoldenTicketPopup", token);
  co_await view->ShowUntilPressed(token);
  Analytics().SendImpressionClickEvent(ImpressionNames::CollectGoldenTicketClick);
  co_await view->Hide(token);
  co_return GoTo(_unlock).WithoutPayload();
}

Task<StackInstruction> MissionsPopupMilestonesUnlockState::RunningForResult(CancellationToken token) {
  // Read before the rewards popup runs, because that claims these rewards. The same list later
  // picks the milestones to animate.
  auto recentlyOpen = Trail().GetRegularMilestonesWithUnclaimedPremiumRewards();
  if (!RewardsTab().IsTabActive()) co_await Popup().SwitchToRewardsTab(Trail().GetViewedMilestoneIndex(), token);
  co_await WhenAll(TaskList(Popup().GoldenTicket().PlayToActiveTicket(token), Popup().PlayRibbonShowAnimation(token)));
  co_await ShowUnlockAnimations(token);

  // The source matters even when the list is empty: the controller then shows no popup but still
  // activates the ticket.
  auto request = MilestonesRewardsPopupRequest::OfPremiumSide(
      recentlyOpen, MilestonesRewardsPopupRequestSource::GoldenTrailActivation);
  co_await Children().Run(_rewardsPopup, request, {.Token = token});
  token.ThrowIfCancelled();
  if (!recentlyOpen.empty()) PlaySound(kMilestoneCompletedAudio, token).Forget();
  co_await AnimateEach(recentlyOpen, [&](auto& milestone) {
    return RewardsTab().GetMilestoneViewByIndex(milestone->Index)->PlayEndCompleteAnimationPremium(token);
  });
  co_return GoTo(_list).WithoutPayload();
}

/// One after the other from the first premium reward that isn't paid, and the door's last.
Task<> MissionsPopupMilestonesUnlockState::ShowUnlockAnimations(const CancellationToken& token) const {
  int count = Trail().RegularMilestonesCount();
  auto viewed = Trail().GetPremiumRegularViewedMilestone();
  // With 10 regular milestones and the viewed one at index 3, milestones 3 to 9 get the positions
  // 0 to 6, and the door gets 10. Without a viewed milestone, first equals the count, the loop is
  // skipped and the door's lock opens alone.
  int first = viewed ? viewed->Index : count;
  auto opening = TaskList(RewardsTab().MysteryDoorView->OpenLock(count, token));
  for (int index = first; index < count; ++index)
    opening.push_back(RewardsTab().GetMilestoneViewByIndex(index)->OpenLock(index - first, token));
  return WhenAll(std::move(opening));
}

}  // namespace Features::Missions
