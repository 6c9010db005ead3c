/*
 * Shows a bubble of help over the missions popup, one at a time. Taps on the meter and the
 * milestones become requests that carry a template, a target, a side and a function to fill the
 * bubble. Show runs each request in a child controller, which opens, fills, places and hides it. A
 * tap elsewhere, a drag or a scroll cancels it early.
 */
#include "events/pass/popup/MissionsPopupTooltipsController.h"

#include "base/RaisedFlag.h"
#include "common/localization/Localization.h"
#include "events/pass/MissionsTerms.h"

namespace Features::Missions {

namespace TooltipTexts = Common::Localization::Missions;

Task<> MilestoneTooltipController::Running(CancellationToken token) {
  auto view = co_await OpenDialog<TooltipView>(Payload().TemplateKey, token);
  // Filled before it is placed, so that the position is set with the content already in.
  co_await Payload().Fill(view->Owner());
  view->ConfigurePosition(*Payload().Target, Payload().PositionType);
  co_await view->ShowAndHideAfterDelayAsync(token);
}

// ---- which bubble

Task<> MissionsPopupTooltipsController::OnInitialize(CancellationToken) {
  using Own = MissionsPopupTooltipsController;
  auto& trail = RewardsTab();
  Listen(Popup().Meter().Clicked(),
         [this] { ShowText(TooltipTexts::Popup_MissionsTooltip, false, Popup().Meter().Owner()); });
  // Scrolling moves the target away from under its bubble, so it cancels the bubble just as a tap
  // on the popup does.
  for (auto* event : {&Popup().PopupClicked, &trail.ScrollDragInit, &trail.ScrollStarted})
    Listen(*event, &Own::CancelTooltip);
  // Listens to the views that exist now, so the trail must be set up first; the popup state does
  // that before it starts this controller.
  for (auto& view : trail.MilestoneRegularViews) {
    Listen(view->IndexClicked, &Own::OnMilestoneIndexClick);
    Listen(view->RewardClicked, &Own::OnMilestoneRewardClick);
  }
  Listen(trail.MysteryDoorView->RewardClicked, &Own::OnMilestoneRewardClick);
  return {};
}

void MissionsPopupTooltipsController::OnMilestoneIndexClick(int index, Target target) {
  // A milestone already passed has no points left to tell of: with current index 4, a tap on 3
  // does nothing and a tap on 4 shows the rest.
  if (index < Trail().GetCurrentMilestoneIndex()) return;
  auto fill = [remaining = Trail().GetRemainingMissionPointsToMilestone(index)](Target bubble) {
    return bubble->Get<MilestoneIndexTooltipView>()->PrepareMessageSync(remaining);
  };
  Show({"MilestoneIndexTooltip", target,
        Trail().IsPremiumValid() ? TooltipPositionType::Bottom : TooltipPositionType::Top, fill})
      .Forget();
}

void MissionsPopupTooltipsController::OnMilestoneRewardClick(int index, MilestoneRewardType side, Target target) {
  bool isPremium = side == MilestoneRewardType::Premium;
  auto milestone = Trail().GetMilestone(0, index);
  // An index that finds no milestone is taken for the door as well, and the viewed milestone then
  // tells how far the player is.
  if (!milestone || !milestone->IsRegular)
    return ShowMysteryDoorTooltip(milestone ? milestone : Trail().GetViewedMilestone(0), isPremium, target);

  // A single reward is on the slot already.
  auto& rewards = isPremium ? milestone->PremiumRewardsList : milestone->FreemiumRewardsList;
  if (isPremium && !Trail().IsGoldenTrailActive()) {
    // Without the golden trail, a premium reward that is not locked gets no bubble. A locked one
    // shows its list if it holds several rewards, and otherwise just the hint to get the ticket.
    if (!milestone->IsPremiumRewardLocked) return;
    rewards.size() > 1 ? ShowRewards(rewards, true, target)
                       : ShowText(TooltipTexts::Tooltip_GetGoldenTicket, true, target);
  } else if (rewards.size() > 1 && index >= Trail().GetCurrentMilestoneIndex()) {
    // Reached for the free side, and for the premium side once the golden trail is active. With
    // current index 4, two rewards on milestone 5 are listed, while those on milestone 3 are not.
    ShowRewards(rewards, false, target);
  }
}

void MissionsPopupTooltipsController::ShowMysteryDoorTooltip(const Milestone& milestone, bool isPremium,
                                                             Target target) {
  using namespace TooltipTexts;
  if (!milestone) return;
  // The missing ticket goes first, however far the player has come.
  if (isPremium && milestone->IsPremiumRewardLocked) return ShowText(Tooltip_GetGoldenTicketMysteryDoor, true, target);
  auto ahead = isPremium ? Tooltip_ReachMysteryDoorExclusiveBonus : Tooltip_ReachMysteryDoorFreemium;
  auto reached = isPremium ? Tooltip_MoreEnergyUnlockBonus : Tooltip_MoreEnergyUnlockFreemium;
  // A regular milestone here is the viewed one that stood in for the door, so the door is still
  // ahead. If it is not regular, the door has been reached and the text speaks of energy instead.
  ShowText(milestone->IsRegular ? ahead : reached, false, target);
}

// ---- showing one

void MissionsPopupTooltipsController::ShowText(Common::Localization::Term text, bool hasTicket, Target target) {
  // The closure is passed by value as its own object parameter, so the coroutine keeps a copy of
  // the captures in its frame. Through an ordinary this they would be lost if the closure went
  // away during the wait for the translation.
  auto fill = [text, hasTicket](this auto, Target bubble) -> Task<> {
    auto words = co_await Common::GetTranslation(text);
    bubble->template Get<FarmerPassCommonTooltipView>()->Prepare(words, hasTicket);
  };
  Show({"FarmerPassCommonTooltip", target, TooltipPositionType::Top, fill}).Forget();
}

void MissionsPopupTooltipsController::ShowRewards(Common::RewardList rewards, bool hasTicket, Target target) {
  // The bubble is filled after this method has returned, so the closure owns the list and does not
  // refer to the parameter.
  auto fill = [rewards = std::move(rewards), hasTicket, formats = _formats](Target bubble) {
    return bubble->Get<MilestoneRewardTooltipView>()->Populate(rewards, hasTicket, formats);
  };
  Show({"MilestoneRewardTooltip", target, hasTicket ? TooltipPositionType::Horizontal : TooltipPositionType::Top, fill})
      .Forget();
}

Task<> MissionsPopupTooltipsController::Show(MilestoneTooltipRequest request) {
  // A request that meets an open bubble closes it and is dropped: tapping A and then B hides A,
  // and another tap on B is needed to show B.
  if (_showingTooltip) co_return CancelTooltip();
  RaisedFlag showing(_showingTooltip);
  // Each bubble gets a new source, since a cancelled one stays cancelled. Cancelling it ends the
  // bubble and leaves the controller running.
  _tooltipTokenSource = CancellationSource();
  co_await Children().RunToDispose(_tooltip, std::move(request),
                                   {.Token = GetCancellationToken(_tooltipTokenSource.Token())});
}

}  // namespace Features::Missions
