/*
 * Spells out, for each way a level can end, the states that follow, as one StackInstruction. For
 * picks the list by the finish type and, for the default type, by IsWon; it never returns
 * Abandoned, so a caller that wants that list must ask for it directly. The endings lead to the
 * win or the lose state, which gets the whole finish event, while the fade gets just IsWon.
 */
#include "playfield/flow/CorePlayfieldState.h"
#include "playfield/flow/LoseFinishPlayfieldState.h"
#include "playfield/flow/WinFinishPlayfieldState.h"

namespace Features::Playfield {

using Common::ExplodePlayfieldStartEvent;
using Common::FinishType;
using Common::GenericPopupRequest;
using Common::GetTranslation;
using Common::PiggyLevelEndAnimationStartEvent;
using Common::PlayfieldFadeStartEvent;
using Common::WaitAllAnimationStartEvent;
using Common::WinAnimationPlayfieldStartEvent;
using Common::WinStreakLevelEndAnimationStartEvent;

// The second argument of GetTranslation in this file, given beside a key such as BombPopup/Title.
static constexpr auto kTexts = "Playfield";

StackInstruction LevelEndSteps::For(const FinishPlayfieldEvent& finish) const {
  switch (finish.TypeFinish) {
    case FinishType::Bomb: return LostByBomb(finish);
    case FinishType::CodeBreaker: return LostByCodeBreaker(finish);
    case FinishType::Default: break;
  }
  return finish.IsWon ? Won(finish) : Lost(finish);
}

// Has no explosion, and it is the one list with the after-game animation.
StackInstruction LevelEndSteps::Won(const FinishPlayfieldEvent& finish) const {
  return StateMachineTools::ManyStates()
      .GoTo(_animations)
      .WithPayload(WaitAllAnimationStartEvent())
      .GoTo(_afterGame)
      .WithPayload(WinAnimationPlayfieldStartEvent())
      .GoTo(_piggy)
      .WithPayload(PiggyLevelEndAnimationStartEvent())
      .GoTo(_winStreak)
      .WithPayload(WinStreakLevelEndAnimationStartEvent())
      .GoTo(_fade)
      .WithPayload(PlayfieldFadeStartEvent(finish.IsWon))
      .GoTo(_win)
      .WithPayload(finish)
      .Done();
}

// A plain loss explodes the playfield and skips the win streak.
StackInstruction LevelEndSteps::Lost(const FinishPlayfieldEvent& finish) const {
  return StateMachineTools::ManyStates()
      .GoTo(_explosion)
      .WithPayload(ExplodePlayfieldStartEvent())
      .GoTo(_piggy)
      .WithPayload(PiggyLevelEndAnimationStartEvent())
      .GoTo(_fade)
      .WithPayload(PlayfieldFadeStartEvent(finish.IsWon))
      .GoTo(_lose)
      .WithPayload(finish)
      .Done();
}

// Differs from Lost by one step: the win streak animation between piggy and fade.
StackInstruction LevelEndSteps::Abandoned(const FinishPlayfieldEvent& finish) const {
  return StateMachineTools::ManyStates()
      .GoTo(_explosion)
      .WithPayload(ExplodePlayfieldStartEvent())
      .GoTo(_piggy)
      .WithPayload(PiggyLevelEndAnimationStartEvent())
      .GoTo(_winStreak)
      .WithPayload(WinStreakLevelEndAnimationStartEvent())
      .GoTo(_fade)
      .WithPayload(PlayfieldFadeStartEvent(finish.IsWon))
      .GoTo(_lose)
      .WithPayload(finish)
      .Done();
}

// Leaves out piggy and win streak, and puts the popup between the fade and the lose state.
StackInstruction LevelEndSteps::LostByBomb(const FinishPlayfieldEvent& finish) const {
  return StateMachineTools::ManyStates()
      .GoTo(_explosion)
      .WithPayload(ExplodePlayfieldStartEvent())
      .GoTo(_fade)
      .WithPayload(PlayfieldFadeStartEvent(finish.IsWon))
      .GoTo(_popup)
      .WithPayload(GenericPopupRequest::GetBombEndPopupRequest(_background->BackgroundCanvasTransform(),
                                                               GetTranslation("BombPopup/Title", kTexts),
                                                               GetTranslation("BombPopup/Description", kTexts)))
      .GoTo(_lose)
      .WithPayload(finish)
      .Done();
}

// Comes in two parts. The first waits for the animations and shows the popup. The second, with
// explosion, fade and lose state, travels inside the popup's request and isn't in the first list,
// so a step added to the wrong part would come before the player has answered.
StackInstruction LevelEndSteps::LostByCodeBreaker(const FinishPlayfieldEvent& finish) const {
  // Built first because the popup's request takes it as an argument.
  auto onClickEndGame = StateMachineTools::ManyStates()
                            .GoTo(_explosion)
                            .WithPayload(ExplodePlayfieldStartEvent())
                            .GoTo(_fade)
                            .WithPayload(PlayfieldFadeStartEvent(finish.IsWon))
                            .GoTo(_lose)
                            .WithPayload(finish)
                            .Done();
  return StateMachineTools::ManyStates()
      .GoTo(_animations)
      .WithPayload(WaitAllAnimationStartEvent())
      .GoTo(_codeBreakerPopup)
      .WithPayload(Common::CodeBreakerEndGenericPopupRequest::GetCodeBreakerEndPopupRequest(
          _background->BackgroundCanvasTransform(), GetTranslation("CodeBreakerPopup/Title", kTexts),
          GetTranslation("CodeBreakerPopup/Description", kTexts), onClickEndGame))
      .Done();
}

}  // namespace Features::Playfield
