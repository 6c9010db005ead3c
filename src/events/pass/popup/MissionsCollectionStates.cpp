/*
 * Leads from completed missions to claimed ones through states of the popup's machine. The
 * progress state queues a bonus dialog if there is something for it, then the flight of points,
 * then the change of cells. The first two go back when they are done, which lets the next one run;
 * the last one claims and chooses what follows. Since the claim comes last, the states before it
 * work out the coming balance themselves.
 */
#include "events/pass/popup/MissionsCollectionStates.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/finance/RewardTexts.h"
#include "events/pass/popup/MilestonesRewardStates.h"
#include "events/pass/popup/RestingStates.h"
#include "events/pass/views/MissionsDialogViews.h"

namespace Features::Missions {

Task<StackInstruction> MissionsPopupProgressState::RunningForResult(CancellationToken token) {
  if (!Missions().HasCompletedMissions()) co_return GoTo(_use.Choice).WithoutPayload();
  if (RewardsTab().IsTabActive()) co_await Popup().SwitchToMissionsTab(token);  // the premium tutorial has left it up
  co_await Popup().MissionsTab().ShowProgress(token);

  auto states = ManyStates();
  // The dialog is queued just when there are such rewards, so it does not open empty.
  if (!Missions().GetCompletedMissionsCrmRewards().empty()) states.GoTo(_use.Bonus).WithoutPayload();
  co_return states.GoTo(_use.Points).WithoutPayload().GoTo(_use.Change).WithoutPayload().Done();
}

Task<StackInstruction> MissionsPopupBonusRewardsState::RunningForResult(CancellationToken token) {
  auto view = co_await OpenDialog<MissionsBonusRewardsPopupView>("MissionsBonusRewardsPopup", token);
  view->RewardsView().SetRewardFormatConverter(_formats);
  co_await view->RewardsView().Show(Common::Combine(Missions().GetCompletedMissionsCrmRewards()), token);
  co_await view->ShowUntilPressed(token);
  co_await view->RewardsView().TakeRewards(token);
  co_await view->Hide(token);
  co_return GoBack();
}

Task<StackInstruction> MissionsPopupMissionsPointsState::RunningForResult(CancellationToken token) {
  auto pass = _pass->Get();
  // The points are not claimed yet, so they are added here: a balance of 40 and missions worth 15
  // give 55. If 55 is what was viewed before, the meter has nowhere to move.
  int balance = pass->MissionPointsBalance + Missions().GetMissionPointsForCompletedMissions();
  if (balance == pass->MissionPointsViewedFreemium) co_return GoBack();

  TrailUpdater().GenerateMysteryDoorsByBalance(balance);
  auto flying = Popup().MissionsTab().TriggerMissionPointsParticles(Popup().Meter().ParticleTarget(), token);
  co_await WhenAll(TaskList(WithFillSound(std::move(flying), token), ShowMilestonesProgress(balance, token)));
  co_return GoBack();
}

Task<> MissionsPopupMissionsPointsState::ShowMilestonesProgress(int currentBalance, CancellationToken token) {
  constexpr double kProgressInitialDelay = 0.7;
  co_await Delay(kProgressInitialDelay, token);
  // Counted from the viewed milestone: viewed index 3 and a balance that reaches index 5 give 2,
  // so the milestones at offsets 1 and 2 are completed in turn. With 0 the loop is skipped and the
  // meter just moves within its milestone.
  int passed = Trail().GetMilestoneIndexByMissionPoints(currentBalance) - Trail().GetViewedMilestoneIndex();
  for (int next = 1; next <= passed; ++next)
    co_await Popup().Meter().CompleteProgress(Trail().GetViewedMilestone(next), token);
  if (auto current = Trail().GetMilestone(currentBalance, 0))
    co_await Popup().Meter().ShowProgress(current->CurrentProgressValue, token);
}

Task<StackInstruction> MissionsPopupChangeCompletedMissionsState::RunningForResult(CancellationToken token) {
  // After the missions' time is up the cells stay as they are, but the claim below still takes
  // place.
  if (Missions().GetTimeToEnd() > 0) co_await Popup().MissionsTab().ChangeCompletedMissions(token);
  _use.Pass->ClaimMissionsRewardsAndSaveProgress();
  // Asked after the claim, which is what brings the points in. If milestones wait, the recovery
  // flow stays open for the rewards state; otherwise the collection ends here.
  if (Trail().HasCompletedMilestones()) co_return GoTo(_use.Rewards).WithoutPayload();
  _use.Recovery->FinishRewardsCollectionFlow();
  co_return GoTo(_use.Choice).WithoutPayload();
}

}  // namespace Features::Missions
