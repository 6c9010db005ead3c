/*
 * Builds the trail's views and plays the celebration of completed milestones on them. The setup
 * controller must have filled the rewards tab before the states animate it. The rewards state
 * fills the bars, lets the rewards popup claim, and then moves on to the tutorial, the door or the
 * resting list. The door's state can lead back to the rewards state, so the two may alternate
 * while completed milestones remain.
 */
#include "events/pass/popup/MilestonesRewardStates.h"

#include "events/pass/popup/RestingStates.h"
#include "events/pass/tutorials/PopupTutorialStates.h"
#include "events/pass/views/MissionsDialogViews.h"

namespace Features::Missions {

Task<StackInstruction> MissionsPopupMilestonesRewardsState::RunningForResult(CancellationToken token) {
  auto completed = Trail().GetCompletedMilestones();
  if (completed.empty()) co_return GoTo(_use.List).WithoutPayload();  // another device has claimed them meanwhile
  // Built from the list taken before claiming; the same list drives the animations before and
  // after the popup.
  auto request = MilestonesRewardsPopupRequest::OfCompleted(completed, Trail().IsGoldenTrailActive());
  if (!RewardsTab().IsTabActive()) co_await Popup().SwitchToRewardsTab(Trail().GetViewedMilestoneIndex(), token);

  auto filling = PlayProgressBarFillAnimation(completed, token);
  // The fill sound depends on the first completed milestone: if that isn't regular, the animation
  // runs without it.
  co_await (completed.front()->IsRegular ? WithFillSound(std::move(filling), token) : std::move(filling));
  co_await Children().Run(_use.RewardsPopup, request, {.Token = token});
  // The popup may have ended through cancellation, so this stops before the trail is animated any
  // further.
  token.ThrowIfCancelled();
  PlaySound(kMilestoneCompletedAudio, token).Forget();
  co_await RewardsTab().PlayEndCompleteAnimation(completed, token);

  // The tutorial goes first, which also skips the scroll to the current milestone.
  if (IsPremiumMilestoneTutorialDue()) co_return GoTo(_use.Tutorial).WithoutPayload();
  co_await RewardsTab().MoveScrollToMilestone(Trail().GetCurrentMilestoneIndex(), token);
  co_return request.IsFinal ? GoTo(_use.PostCompletion).WithoutPayload() : GoTo(_use.List).WithoutPayload();
}

Task<> MissionsPopupMilestonesRewardsState::PlayProgressBarFillAnimation(MilestoneList completed,
                                                                         CancellationToken token) {
  co_await RewardsTab().PlayStartCompleteAnimation(std::move(completed), token);
  auto current = Trail().GetCurrentMilestone();
  // The milestone after the completed ones may be missing or still at zero; neither has a bar to
  // fill, so the view stays null.
  auto* view =
      current && current->CurrentProgressValue > 0 ? RewardsTab().GetMilestoneViewByIndex(current->Index) : nullptr;
  if (view) co_await view->ShowProgress(float(current->CurrentProgressValue), token);
}

Task<StackInstruction> MilestonesPostCompletionState::RunningForResult(CancellationToken token) {
  auto view = co_await OpenDialog<MilestonePostCompletionPopupView>("MissionsMysteryDoorPopup", token);
  if (Trail().IsGoldenTrailActive()) view->SetGolden();
  co_await view->ShowUntilPressed(token);
  Analytics().SendImpressionClickEvent(ImpressionNames::DoorClick);
  co_await view->Hide(token);
  co_await RewardsTab().MysteryDoorView->Blossom(token);
  // Completed milestones may be waiting again by now, and they are celebrated before the list
  // comes to rest.
  co_return Trail().HasCompletedMilestones() ? GoTo(_rewards).WithoutPayload() : GoTo(_list).WithoutPayload();
}

Task<> MilestonesSetupController::OnInitialize(CancellationToken token) {
  // Read once, so that the loaded assets and the choice in the loop agree. The side completes the
  // asset names: without premium, the common view is "RegularCommonFreemiumMilestone".
  bool isPremium = Trail().IsPremiumValid(), hasTutorial = Trail().IsPremiumMilestoneTutorialRequired();
  std::string side = isPremium ? "PremiumMilestone" : "FreemiumMilestone";
  auto door = co_await Assets().LoadAsync<MysteryDoorMilestoneView>("MysteryDoor" + side, token);
  auto common = co_await Assets().LoadAsync<RegularMilestoneView>("RegularCommon" + side, token);
  auto last = co_await Assets().LoadAsync<RegularMilestoneView>("RegularFinal" + side, token);
  // Stands in for the tutorial view, so the extra asset is loaded only when the tutorial is
  // required.
  auto tutorial = common;
  if (hasTutorial) tutorial = co_await Assets().LoadAsync<RegularMilestoneView>("RegularTutorial" + side, token);

  auto& tab = RewardsTab();
  tab.MysteryDoorView = door.MakeUnder(tab.MilestonesParent());
  if (auto viewed = Trail().GetViewedMilestone(0)) tab.MysteryDoorView->Setup(*viewed);
  for (auto& milestone : Trail().GetRegularMilestones()) {
    // The order decides: a milestone at the tutorial index gets the tutorial view even if it is
    // also the final one.
    auto& kind = hasTutorial && milestone->Index == kTutorialMilestoneIndex ? tutorial
                 : milestone->IsFinal                                       ? last
                                                                            : common;
    auto& view = kind.MakeUnder(tab.MilestonesParent());
    view.Setup(*milestone);
    // Inserted at the front, so the list runs against the order of creation: milestones made as 0,
    // 1, 2 are held as 2, 1, 0.
    tab.MilestoneRegularViews.emplace(tab.MilestoneRegularViews.begin(), view);
  }
  // Opened last, so it is added to the parent after the door and the milestones.
  if (isPremium) co_await OpenView<Engine::Node>("StartMilestone", tab.MilestonesParent(), token);
}

}  // namespace Features::Missions
