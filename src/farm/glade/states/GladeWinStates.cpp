/*
 * Plays and pays what a won level brings: stars for the slot, credits for a completed row, then
 * the golden chest. The row and chest states only decide in OnInitialize whether a prize is due,
 * and either step back or lead on to the popup that pays. Each popup marks the prize as awarded,
 * pays it, and reports it, in that order. The flags in the crops record decide what is due, so
 * they also prevent a second payment.
 */
#include "farm/glade/states/GladeWinStates.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/finance/RewardTexts.h"
#include "farm/glade/rules/GladePrizes.h"

namespace Features::GoldenGlade {

using Common::CropGladeIndex;
using Common::RewardSkuId;

/// The prize's flag is set before, so that one write of the record holds both.
static void Pay(const GladePrizeNeeds& use, Ref<Common::IReward> prize) {
  use.Finance->Process(std::move(prize), Common::SkuChangeSource::GoldenGladeRowCompleted, false);
  // Requested after the payment, so that the save covers flag and prize together.
  use.Save->RequestSave();
}

Task<StackInstruction> GladeLevelCompleteState::RunningForResult(CancellationToken token) {
  // A level won again skips the animation and goes straight back.
  if (DidPlayerWinLevelForTheFirstTime(*_scene.Progress.Crops->Get(), Payload())) {
    co_await _scene.Pyramid().Challenge(Payload().Index).PlayChallengeFinishedAnimation(token);
  }
  co_return GoBack();
}

// ---- a row

Task<> GladeRowCompleteState::OnInitialize(CropGladeIndex won, CancellationToken) {
  auto crops = _progress.Crops->Get();
  int row = _progress.CurrentRow(won.CropIndex);
  // In row 0 no row has been completed yet, so its flag is set without a prize.
  if (row == 0) SetGladeRowAwarded(*crops, won.CropIndex, 0);
  if (!WillGladeRowBeAwarded(*crops, won.CropIndex)) {
    GoToPreviousState();
    return {};
  }
  // With current row 2, the row just completed is row 1. If the won level lies in row 0, it was a
  // replay, and the level of the prize still due replaces it.
  if (GetRowIndexForGladeIndex(won) != row - 1)
    won = *GetLevelOfDuePrize(*crops, won.CropIndex);  // left from an earlier win
  Complete(GoTo(_popup).Forward().WithPayload(won));
  return {};
}

Task<> GladeRowCompletePopupState::OnOpen(CancellationToken token) {
  _prizes = GetGladeRewardData(_use.Modes->GetGladeRowPrizes(Payload()));
  // The amount is capped at the largest 32-bit value: 3,000,000,000 credits become 2,147,483,647.
  auto credits = std::min<std::int64_t>(_prizes.Credits, std::numeric_limits<std::int32_t>::max());
  _credits = std::make_shared<Common::RewardWithAmount>(RewardSkuId::Credits, credits);
  co_await OpenWindow("GoldenGladeRowCompletePopup", _use.Scene.Canvas->OwnerLink(), token);
  co_await View().SetCreditsRewardAmount(GetRewardCountString(RewardSkuId::Credits, credits));
  OnTap(View().OkButtonPressed(), &GladeRowCompletePopupState::OnClose);
}

Task<> GladeRowCompletePopupState::OnShow(CancellationToken token) {
  auto& progress = _use.Scene.Progress;
  // The flag belongs to the row that was reached and not to the one completed: finishing row 0
  // makes the current row 1 and sets flag 1.
  SetGladeRowAwarded(*progress.Crops->Get(), Payload().CropIndex, progress.CurrentRow(Payload().CropIndex));
  Pay(_use, _credits);
  Children()
      .Run(_use.BonusEvent, {_prizes, Payload(), GladeBonusEventController::GladeRowCompletedRewardType})
      .Forget();
  return WindowState::OnShow(std::move(token));
}

Task<> GladeRowCompletePopupState::OnClose() {
  // Only the coins fly here; the credits were already paid in OnShow.
  _use.Particles
      ->AnimateParticles({{_credits}, RewardSkuId::Credits, View().CoinParticleTransform},
                         _use.Scene.Canvas->OwnerLink())
      .Forget();
  Complete(ToUnlock());
  return {};
}

Task<StackInstruction> GladeRowUnlockAnimationState::RunningForResult(CancellationToken token) {
  int crop = Payload().CropIndex, row = _scene.Progress.CurrentRow(crop);
  // Below row 1 nothing has been completed, and in a finished pyramid there is no further row to
  // unlock.
  if (row < 1 || AreCropGladeFinished(*_scene.Progress.Crops->Get(), crop)) co_return GoBack();
  auto& pyramid = _scene.Pyramid();
  auto reached = GetGladeRow(crop, row), completed = GetGladeRow(crop, row - 1);
  // Goes by wins and not by IsEnabled, as a reached level may be enabled before its lock has
  // visibly fallen.
  auto isLocked = [&](int level) {
    return GetPlayerGladeLevelProperty(*_scene.Progress.Crops->Get(), {crop, level})->NumWon == 0;
  };
  bool isTop = row == MaxRowsInPyramid - 1;

  std::vector<Task<>> locks, changes;
  double delay = DefaultLockAnimationDelay;
  // The step is added before use, so the locks start at 0.5, 0.8 and 1.1. A level already won is
  // skipped and adds no delay. The top row has no locks to drop here.
  for (int level = reached.First; level <= reached.Last && !isTop; ++level) {
    if (isLocked(level))
      locks.push_back(
          pyramid.Challenge(level).PlayRemoveLockAnimationWithDelay(delay += LockAnimationDelayStep, token));
  }
  // All locks must have fallen before the slots turn active.
  co_await WhenAll(std::move(locks));

  // On the top row the chest's arrow moves along with the other changes.
  if (isTop) changes.push_back(pyramid.PlayMoveChestArrowAnimation(token));
  for (int level = reached.First; level <= reached.Last; ++level) {
    if (isLocked(level)) changes.push_back(pyramid.Challenge(level).PlayFromLockToActiveAnimation(token));
  }
  changes.push_back(pyramid.PlaySwitchRowAnimation(row, token));
  for (int level = completed.First; level <= completed.Last; ++level)
    changes.push_back(pyramid.Challenge(level).PlayHideSelectedRowAnimation(token));
  co_await WhenAll(std::move(changes));
  co_return GoBack();
}

// ---- the chest

Task<> CheckGladesPyramidCompletionState::OnInitialize(CropGladeIndex won, CancellationToken) {
  if (!WillGoldenChestBeAwarded(*_progress.Crops->Get(), won.CropIndex)) {
    GoToPreviousState();
    return {};
  }
  // The chest's prize hangs on the last level, whichever was won: with 10 levels the payload gets
  // index 9.
  Complete(GoTo(_chest).Forward().WithPayload({won.CropIndex, GetNumberOfLevelsInGlade(won.CropIndex) - 1}));
  return {};
}

Task<> GladePyramidCompleteAnimationState::OnOpen(CancellationToken token) {
  auto prizes = _use.Modes->GetGladeRowPrizes(Payload());
  _prizes = GetGladeRewardData(prizes);
  _rewards = Combine(GetGladeRewardList(prizes));
  co_await OpenWindow("GladePyramidCompletedPopup", _use.Scene.Canvas->OwnerLink(), token);
  View().RewardsView->SetRewardFormatConverter(_formats);
  // Stays off until OnShow has paid and shown the rewards, so that Collect can't run earlier.
  View().RewardsView->SetInteractable(false);
  OnTap(View().RewardsView->TakeRewardsButtonClicked, &GladePyramidCompleteAnimationState::Collect);
}

Task<> GladePyramidCompleteAnimationState::OnShow(CancellationToken token) {
  _use.Scene.Pyramid().PlayOpenChestAnimation();
  // Nothing is flagged or paid during this wait, so a visit that ends here leaves the chest due.
  co_await DelayFrames(OpenChestRewardFrameDelay, token);
  SetGoldenChestAwarded(*_use.Scene.Progress.Crops->Get(), Payload().CropIndex);
  Pay(_use, std::make_shared<Common::RewardListContainer>(_rewards));
  Children()
      .Run(_use.BonusEvent, {_prizes, Payload(), GladeBonusEventController::GladePyramidCompletedRewardType})
      .Forget();
  co_await WhenAll(TaskList(View().RewardsView->Show(_rewards, token), View().Show()));
  View().RewardsView->SetInteractable(true);
}

Task<> GladePyramidCompleteAnimationState::Collect() {
  auto token = GetCancellationToken();
  auto rewards = View().RewardsView;
  // Keeps a second tap from collecting again while the animations run.
  rewards->SetInteractable(false);
  _use.Particles
      ->AnimateParticles(
          {_rewards, RewardSkuId::Credits, rewards->GetParticlesStartPositionBySkuId(Common::SkuId::Credits)},
          _use.Scene.Canvas->OwnerLink())
      .Forget();
  co_await DelayFrames(PyramidRewardPopupHideFrameDelay, token);
  // The popup must be gone before the background is hidden and the completed glade is shown.
  co_await WhenAll(TaskList(rewards->TakeRewards(token), View().Hide()));
  co_await _use.Scene.Pyramid().HidePyramidRewardBackground(token);
  _use.Scene.Pyramid().PlayShowGladeCompleteAnimation();
  GoToPreviousState();
}

}  // namespace Features::GoldenGlade
