#include "events/pass/tutorials/PopupTutorialStates.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/analytics/EventFields.h"
#include "common/localization/Localization.h"
#include "common/player/queries/TutorialQueries.h"
#include "events/pass/popup/MissionsCollectionStates.h"
#include "events/pass/popup/RestingStates.h"
#include "events/pass/tutorials/PassPromptLayouts.h"
#include "events/pass/views/MissionsDialogViews.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Missions {

using namespace Common;
namespace LessonTexts = Localization::Tutorial;

Task<> PopupTutorialState::PromptUntilTapped(Engine::Link<Engine::Node> target, Common::Tutorial::PromptLayout layout,
                                             Localization::Term text, CancellationToken token) {
  auto words = co_await GetTranslation(text);
  token.ThrowIfCancelled();
  Common::Tutorial::LaidOutPrompt prompt(*this, _lesson.Prompts, *target, layout, words);
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
  token.ThrowIfCancelled();
}

Task<> PopupTutorialState::CollectRewards(MilestonesRewardsPopupRequest request, CancellationToken token) {
  co_await Children().Run(_lesson.RewardsPopup, std::move(request), {.Token = token});
  token.ThrowIfCancelled();
}

void PopupTutorialState::SetFlag(bool TutorialFlags::* flag) const {
  Update(*_lesson.Tutorials, [flag](ITutorialDataPart& tutorials) { FlagsOf(tutorials).*flag = true; });
}

// ---- the free side

Task<StackInstruction> MissionsPopupFarmerPassTutorialState::RunningForResult(CancellationToken token) {
  co_await RewardsTab().MoveScrollFromEndToCurrentMilestone(Trail().GetViewedMilestoneIndex(), token);
  token.ThrowIfCancelled();
  if (int missing = Trail().GetRemainingMissionPointsToMilestone(0); missing > 0)
    co_await ProcessTutorialMissionPointsRewards(missing, token);
  if (Trail().HasCompletedMilestones()) co_await ProcessCompletedMilestones(token);

  co_await PromptUntilTapped(Popup().MissionsTabButton(), PassPrompts::MissionsTabButton(),
                             LessonTexts::FarmerPassCollectEnergyText, token);
  co_await Popup().SwitchToMissionsTab(token);
  auto& missions = Popup().MissionsTab();
  co_await PromptUntilTapped(missions.RewardsRow(), PassPrompts::MissionCells(int(missions.ActiveCells().size())),
                             LessonTexts::FarmerPassCompleteMissionsText, token);
  SetFlag(&TutorialFlags::TutorialFarmerPassPopupShown);
  co_return GoTo(_progress).WithoutPayload();
}

Task<> MissionsPopupFarmerPassTutorialState::ProcessTutorialMissionPointsRewards(int amount, CancellationToken token) {
  constexpr auto kTutorialMilestoneSourceUuid = "my_trail_tutorial";
  constexpr double kProgressShowInitialDelay = 0.5;
  auto view = co_await OpenDialog<MissionsEnergyPopupView>("MissionsEnergyPopup", token);
  view->SetMissionPointsAmount(amount);
  co_await view->ShowUntilPressed(token);
  co_await view->Hide(token);
  view->SpawnParticles(Popup().Meter().ParticleTarget(), token).Forget();
  co_await Delay(kProgressShowInitialDelay, token);

  _finance->Process(std::make_shared<RewardWithAmount>(RewardSkuId::MissionPoints, amount),
                    {SkuChangeSource::FarmerPassTutorial, kTutorialMilestoneSourceUuid});
  RewardListData reward;
  reward.SkuId = int(SkuId::MissionPoints);
  reward.SkuData.Amount = amount;
  Analytics().SendBonusEvent(BonusEventFields::BonusTypeTutorialMilestoneClaim, {reward}, kTutorialMilestoneSourceUuid);
  Analytics().SendImpressionClickEvent(ImpressionNames::TutorialCollectEnergyClick);
}

Task<> MissionsPopupFarmerPassTutorialState::ProcessCompletedMilestones(CancellationToken token) {
  auto completed = Trail().GetCompletedMilestones();
  co_await WhenAll(TaskList(WithFillSound(RewardsTab().PlayStartCompleteAnimation(completed, token), token),
                            Popup().Meter().CompleteProgress(Trail().GetViewedMilestone(1), token)));
  co_await CollectRewards(MilestonesRewardsPopupRequest::OfCompleted(completed, Trail().IsGoldenTrailActive()), token);
  Analytics().SendImpressionClickEvent(ImpressionNames::TutorialCollectRewardClick);
  if (auto current = Trail().GetCurrentMilestone())
    Popup().Meter().Setup(*current);  // the player may have had more points
  co_await RewardsTab().PlayEndCompleteAnimation(completed, token);
}

// ---- the premium side

Task<StackInstruction> MissionsPopupFarmerPremiumPassTutorialState::RunningForResult(CancellationToken token) {
  co_await RewardsTab().MoveScrollFromEndToCurrentMilestone(Trail().GetViewedMilestoneIndex(), token);
  token.ThrowIfCancelled();
  Popup().GoldenTicket().PlayTutorialShowBar();
  co_await PromptUntilTapped(RewardsTab().Owner(), PassPrompts::PremiumSide(), LessonTexts::FarmerPassPremiumGetTicket,
                             token);
  SetFlag(&TutorialFlags::TutorialFarmerPassHighlightPremiumMilestonesAndGoldenTicketCompleted);
  Analytics().SendImpressionClickEvent(ImpressionNames::TutorialGoldenTrailCloseClick);
  co_return GoTo(_progress).WithoutPayload();
}

Task<StackInstruction> MissionsPopupPremiumMilestoneTutorialState::RunningForResult(CancellationToken token) {
  RewardsTab().SetScrollEnabled(false);  // the explained milestone stays in view
  co_await RewardsTab().MoveScrollToMilestone(kTutorialMilestoneIndex, token);
  token.ThrowIfCancelled();
  co_await GuideToReward(token);
  Analytics().SendImpressionEvent(ImpressionNames::TutorialGoldenTrailFirstMilestoneClick);
  co_await CollectRewards(
      MilestonesRewardsPopupRequest::OfPremiumSide({Trail().GetMilestone(0, kTutorialMilestoneIndex)},
                                                   MilestonesRewardsPopupRequestSource::PremiumMilestoneTutorial),
      token);
  Analytics().SendImpressionClickEvent(ImpressionNames::TutorialGoldenTrailClaimRewards);
  Popup().GoldenTicket().PlayTicketParticles();
  co_await RewardsTab().MoveScrollToMilestone(Trail().GetCurrentMilestoneIndex(), token);
  RewardsTab().SetScrollEnabled(true);
  co_return GoTo(_list).WithoutPayload();
}

Task<> MissionsPopupPremiumMilestoneTutorialState::GuideToReward(CancellationToken token) {
  auto words = co_await GetTranslation(LessonTexts::FarmerPassPremiumMilestoneTutorialText);
  token.ThrowIfCancelled();
  Engine::Link milestone = dynamic_cast<RegularTutorialPremiumMilestoneView&>(
      *RewardsTab().GetMilestoneViewByIndex(kTutorialMilestoneIndex));
  Common::Tutorial::LaidOutPrompt around(*this, _lesson.Prompts, milestone->Owner(), PassPrompts::FirstMilestone(),
                                         words);
  co_await around.Initialize(token);
  co_await around.Show(token);
  co_await milestone->OpenLock(0, token);

  Common::Tutorial::LaidOutPrompt reward(*this, _lesson.Prompts, milestone->PremiumSide(),
                                         PassPrompts::FirstPremiumReward());
  co_await reward.Initialize(token);
  co_await reward.ShowUntilTapped(token);
  co_await WhenAll(TaskList(around.Kill(), reward.Kill(), milestone->PlayRewardClickAnimation(token)));
}

}  // namespace Features::Missions
