/*
 * Teaches a price mode in three phases: the lock opens and an info popup explains it, the player
 * is led to the plus button, then to the play button while free rounds are granted. One controller
 * serves both modes, with the differences held in a table of lessons. The view's buttons stay
 * locked between the phases, and progress is stored in the tutorial flags, which the popup's part
 * reads to decide what is due.
 */
#include "tutorials/map/level-start/ModeTutorials.h"

#include "base/WhenAll.h"
#include "common/player/queries/TutorialQueries.h"
#include "framework/controllers/RunController.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "tutorials/core/TutorialTerms.h"
#include "tutorials/map/level-start/TutorialPowerUpsConfig.h"

namespace Common::Tutorial {

using Features::LevelProposal::ModesInfoState;

// Order matters: callers take the first lesson that can show. Flags are given as pointers to
// members, so the same code can read and write those of either mode.
const ModeLesson kModeLessons[2] = {
    {GamePriceMode::Mode2, Localization::Tutorial::LevelStartMode2Play, ModesInfoState::OneToTwoTutorialTransition,
     SkuId::FreeRoundsMode2, "mode2_free_rounds", &TutorialFlags::TutorialMode2InfoComplete,
     &TutorialFlags::TutorialFreeRoundsMode2Complete, &TutorialFlags::TutorialMode2ResetComplete,
     RewardSkuId::FreeRoundsMode2},
    {GamePriceMode::Mode3, Localization::Tutorial::LevelStartMode3Play, ModesInfoState::TwoToThreeTutorialTransition,
     SkuId::FreeRoundsMode3, "mode3_free_rounds", &TutorialFlags::TutorialMode3InfoComplete,
     &TutorialFlags::TutorialFreeRoundsMode3Complete, &TutorialFlags::TutorialMode3ResetComplete,
     RewardSkuId::FreeRoundsMode3},
};

Task<> TutorialModeBaseController::OnInitializeTutorial(ArgsType, CancellationToken) {
  // Holds a link and tests it, as the selector may be gone by the time this runs.
  Resources().Attach([selector = Engine::Link(View().Selector())] {
    if (selector) selector->SetLockClicksState(false);
  });
  return {};
}

Task<bool> TutorialModeBaseController::OnRunningTutorial(CancellationToken token) {
  // The phases depend on their order: each Lead method unlocks the buttons once its prompts are
  // ready, the first locks them again after its tap, and the last leaves them unlocked.
  View().SetLockButtonsState(true);
  co_await UnlockAndExplain(token);
  co_await LeadToPlusButton(token);
  co_await LeadToPlayButton(token);
  // Set only after all three phases, so a cancelled lesson stays incomplete. The reward has a flag
  // of its own, and a repeat doesn't grant twice.
  SetFlag(_lesson.IsComplete);
  co_return true;
}

Task<> TutorialModeBaseController::UnlockAndExplain(CancellationToken token) {
  constexpr double kWaitingTimeBeforeLock = 0.5;
  Resources().Attach(View().RaiseLockTransform());
  auto background = Children().Create(_use.Background);
  co_await background->Initialize(View().Selector().CurrentLockTransform(), token);
  // Subscribed before the unlock animation starts, so the signal isn't missed. The callback can't
  // await, hence Forget.
  auto darkening =
      View().Selector().LockIsReadyToUnlock.Subscribe([background, token] { background->Execute(token).Forget(); });
  co_await View().PlayUnlockAnimation(_lesson.Mode, kWaitingTimeBeforeLock, token);

  // The popup gets a token linked to a fresh source of its own, so it can be closed without
  // cancelling the lesson.
  co_await Children().RunToDispose(_use.Info, {Payload().PopupParent, _lesson.ModesInfoState, false},
                                   {.Token = GetLinkedToken(token, _infoPopup.emplace().Token())});
  // Asks the outer token alone: closing just the popup lets the lesson go on, while cancelling the
  // lesson stops it here.
  token.ThrowIfCancelled();
  co_await Kill(background);
}

Task<> TutorialModeBaseController::LeadToPlusButton(CancellationToken token) {
  constexpr double kLongestModeAnimation = 3;  // none plays when the modes were switched off meanwhile
  auto& selector = View().Selector();
  auto& plusButton = selector.PlusButton();
  bool hasModeChanged = false;
  // Listens from before the tap, so even a very short animation is noticed. Declared after the
  // flag that it captures by reference, it is destroyed first.
  auto changes = selector.ModeAnimationIsFinished.Subscribe([&hasModeChanged] { hasModeChanged = true; });

  // Two prompts because they end at different times: the one on the plus button goes at the tap,
  // the mask stays until the mode's animation is over.
  TargetedPrompt mask(*this, _use.Prompts, selector.Owner(), Payload().Camera());
  mask.AddHighlighter({});
  TargetedPrompt plus(*this, _use.Prompts, plusButton.Owner(), Payload().Camera());
  plus.AddHand({{150, -50}, 60, 1, TutorialHandAnimationType::Show});
  plus.AddCloneButton(plusButton.Owner().Size(), plusButton);
  co_await WhenAll(TaskList(mask.Initialize(token), plus.Initialize(token)));

  View().SetLockButtonsState(false);
  co_await WhenAll(TaskList(mask.Show(token), plus.Show(token)));
  co_await plus.WaitForTap(token);
  co_await plus.Kill();
  // Prevents a second press while the mode is changing.
  View().SetLockButtonsState(true);
  Deadline patience(kLongestModeAnimation, Clock::Scaled);
  // Whichever comes first: a signal after one second ends the wait there, no signal ends it at
  // three.
  co_await WaitUntil([&] { return hasModeChanged || patience.IsOver(); }, token);
  co_await mask.Kill();
}

Task<> TutorialModeBaseController::LeadToPlayButton(CancellationToken token) {
  auto text = co_await GetTranslation(_lesson.PlayTutorialTextKey);
  auto& playButton = View().PlayButton();
  TargetedPrompt play(*this, _use.Prompts, playButton.Owner(), Payload().Camera());
  play.AddHighlighter({});
  play.AddArrow();
  play.AddText(text);
  play.Add(_use.RewardMoving, {_lesson.RewardType, _use.Prompts.Overlay->ForegroundLocation(),
                               Engine::vec3(play.Project({170, 90}), 0), "FreeRound", "FreeRoundFly"});
  play.AddCloneButton(playButton.Owner().Size(), playButton);
  co_await play.Initialize(token);

  View().SetLockButtonsState(false);
  // AddRewards is no coroutine, so the grant is complete when it returns its task, before WhenAll
  // waits for either animation.
  co_await WhenAll(TaskList(play.Show(token), AddRewards()));
  co_await play.WaitForTap(token);
  co_await play.Kill();
}

// Grants at most once but plays the animation in any case, so a repeated lesson looks the same
// without paying again. Missing flags count as not yet given.
Task<> TutorialModeBaseController::AddRewards() {
  auto flags = _use.Tutorials->Get()->TutorialFlags;
  if (!flags || !((*flags).*_lesson.IsRewardGiven)) {
    auto bonus = _use.Modes->GetRewardsForMode(_lesson.Mode);
    Children().RunToDispose(_use.BonusEvent, {_lesson.BonusType, bonus.RewardListData}).Forget();
    SetFlag(_lesson.IsRewardGiven);  // with the grant: a game that ends during the animation must not grant again
    _use.Finance->Process(std::make_shared<RewardContainer>(bonus.RewardsData), SkuChangeSource::Tutorial);
    // Requested after both the flag and the finance change, so that one save can hold the two
    // together.
    _use.Saves->RequestSave();
  }
  // Attached before the animation starts, so that a signal early in it still bubbles the reward
  // event.
  Listen(View().CostView().TextReadyToAppear,
         [this] { BubbleEvent(Features::LevelProposal::RewardControllerEvent()); });
  return View().PlayRewardAnimation();
}

void TutorialModeBaseController::SetFlag(bool TutorialFlags::* flag) const {
  Update(*_use.Tutorials, [flag](auto& tutorials) { FlagsOf(tutorials).*flag = true; });
}

}  // namespace Common::Tutorial
