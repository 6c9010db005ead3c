/*
 * Unlocks at most one price mode in a run of this popup part. DueMode picks the mode, Running
 * plays the unlock animation, and Unlock then stores the tutorial flags and grants the bonus. The
 * reward animation and the explaining popup come last.
 */
#include "map/level-start/popup/ModeUnlockPart.h"

#include "common/player/records/TutorialRecords.h"
#include "map/level-start/popup/views/LevelProposalModeView.h"

namespace Features::LevelProposal {

using namespace Common;

// The first due mode in the order of kGamePriceModes wins. Without a mode request no mode is due,
// whatever the facade says.
std::optional<GamePriceMode> ModeUnlockPart::DueMode(const ILevelProposalPopup& popup) const {
  for (auto mode : Modes::kGamePriceModes) {
    if (popup.Content().ModeRequest && _use.Modes->CanShowTutorial(mode)) return mode;
  }
  return std::nullopt;
}

Task<> ModeUnlockPart::Running(CancellationToken token) {
  constexpr double kPauseBeforeUnlock = 0.3;  // seconds
  auto mode = DueMode(*_popup);
  if (!mode) co_return;
  // A cast to a reference throws if the popup has another form of view; DueMode has already
  // required a mode request.
  Link view = dynamic_cast<LevelProposalModeView&>(_popup->View());
  co_await view->PlayUnlockAnimation(*mode, kPauseBeforeUnlock, token);
  // The flags and the bonus are stored before the reward animation and the info popup, so they
  // don't depend on either of those ending.
  Unlock(*mode);
  co_await view->PlayRewardAnimation();
  auto transition = *mode == GamePriceMode::Mode2 ? ModesInfoState::OneToTwoTutorialTransition
                                                  : ModesInfoState::TwoToThreeTutorialTransition;
  co_await Children().RunToDispose(_use.Info, {_popup->Request().PopupParent, transition}, {.Token = token});
}

void ModeUnlockPart::Unlock(GamePriceMode mode) {
  bool isSecond = mode == GamePriceMode::Mode2;
  Update(*_use.Tutorials, [&](ITutorialDataPart& tutorials) {
    auto& flags = tutorials.TutorialFlags;
    // Both writes below need an object, so a player without flags gets a new set first.
    if (!flags) flags = std::make_shared<TutorialFlags>();
    (isSecond ? flags->TutorialMode2InfoComplete : flags->TutorialMode3InfoComplete) = true;
    (isSecond ? flags->TutorialFreeRoundsMode2Complete : flags->TutorialFreeRoundsMode3Complete) = true;
  });
  auto bonus = _use.Modes->GetRewardsForMode(mode);
  _use.Finance->Process(std::make_shared<RewardContainer>(bonus.RewardsData), SkuChangeSource::Tutorial);
  _use.Saves->RequestSave();
  Children()
      .RunToDispose(_use.BonusEvent, {isSecond ? "mode2_free_rounds" : "mode3_free_rounds", bonus.RewardListData})
      .Forget();
  BubbleEvent(RewardControllerEvent());
}

}  // namespace Features::LevelProposal
