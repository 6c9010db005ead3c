/*
 * Shows the rewards of milestones and claims them for the popup's states. A request is built by
 * one of two factories and arrives as the payload; its source decides what claiming involves.
 * After the player's press the claim comes first, and the animations follow. An empty request goes
 * straight to the claim.
 */
#include "events/pass/popup/MilestonesRewardsPopupController.h"

#include "common/finance/RewardTexts.h"
#include "events/pass/views/MissionsDialogViews.h"

namespace Features::Missions {

using namespace Common;

MilestonesRewardsPopupRequest MilestonesRewardsPopupRequest::OfCompleted(const MilestoneList& completed,
                                                                         bool withPremium) {
  auto freemium = Combine(GetFreemiumRewards(completed));
  // The total is combined anew from both sides with premium and equals the free side without it.
  // Checking for an empty list first keeps back() valid.
  return {.FreemiumRewardsCombined = freemium,
          .PremiumRewardsCombined = withPremium ? Combine(GetPremiumRewards(completed)) : RewardList(),
          .TotalRewards = withPremium ? Combine(GetAllRewards(completed)) : freemium,
          .IsFinal = !completed.empty() && completed.back()->IsFinal};
}

MilestonesRewardsPopupRequest MilestonesRewardsPopupRequest::OfPremiumSide(const MilestoneList& milestones,
                                                                           MilestonesRewardsPopupRequestSource source) {
  auto premium = Combine(GetPremiumRewards(milestones));
  // The free side stays empty and IsFinal keeps its default, so premium requests get the total
  // from one side.
  return {.PremiumRewardsCombined = premium, .TotalRewards = premium, .RequestSource = source};
}

Task<> MilestonesRewardsPopupController::Running(CancellationToken token) {
  // No rewards still means work: a golden ticket without unclaimed rewards is activated here.
  if (Payload().TotalRewards.empty()) co_return ClaimRewardsAndFinishFlow();

  auto view = co_await OpenDialog<MilestonesRewardsPopupView>(
      Payload().IsFinal ? "MilestonesFinalRewardsPopup" : "MilestonesRewardsPopup", token);
  view->RewardsView().SetRewardFormatConverter(_use.Formats);
  co_await view->ShowRewardsUntilPressed(Payload().FreemiumRewardsCombined, Payload().PremiumRewardsCombined,
                                         Payload().TotalRewards, token);
  // Claimed before the animations, so closing the popup during them doesn't cost the player the
  // rewards.
  ClaimRewardsAndFinishFlow();
  co_await view->RewardsView().TakeRewards(token);
  AnimateRewardsParticles(*view);
  co_await view->Hide(token);
}

void MilestonesRewardsPopupController::ClaimRewardsAndFinishFlow() const {
  auto& trail = TrailUpdater();
  switch (Payload().RequestSource) {
    using enum MilestonesRewardsPopupRequestSource;
    case CommonRewards: trail.ClaimMilestonesRewardsAndFireBonusEvents(); break;
    case GoldenTrailActivation:
      // Activation precedes the premium claim, so the claim meets a trail that is already golden.
      trail.ActivateGoldenTrail();
      trail.ClaimMilestonesPremiumRewardsAndFireBonusEvents();
      break;
    case PremiumMilestoneTutorial:
      trail.ClaimMilestonesPremiumRewardsAndFireBonusEvents();
      trail.CompletePremiumMilestoneTutorial();
      break;
  }
  // Common to the three sources. The save is requested last, so that it follows the claim, the
  // viewed points and the finished recovery flow.
  trail.SaveViewedMissionPoints();
  _use.Recovery->FinishRewardsCollectionFlow();
  _use.Saves->RequestSave();
}

void MilestonesRewardsPopupController::AnimateRewardsParticles(const MilestonesRewardsPopupView& view) const {
  // The screen's meters are lifted beside the popup, not into it: the popup may close while they count.
  auto& canvas = *Popup().Owner().Parent();
  for (auto kind : {RewardSkuId::Credits, RewardSkuId::Gems, RewardSkuId::DecoCurrency}) {
    // The particles of a currency start at its own place in the rewards view. They aren't awaited,
    // so the popup starts hiding while they fly.
    auto* start = view.RewardsView().GetParticlesStartPositionBySkuId(ToSkuId(kind));
    _use.Particles->AnimateParticlesFade({Payload().TotalRewards, kind, start}, canvas).Forget();
  }
}

}  // namespace Features::Missions
