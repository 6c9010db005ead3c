/*
 * Watches the board for as long as the level runs and starts a delayed prompt at the stack each
 * time drawing is the only move left. Each pass of the loop owns one prompt and cancels it when
 * the board changes.
 */
#include "tutorials/playfield/TutorialStackIntroController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialStackIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && CurrentLevel() == TutorialLevelIndex::FirstStackIntroLevel;
}

void TutorialStackIntroController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().Hand, Actions().StaticArrow, Actions().CloneButton);
}

Task<> TutorialStackIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto fitting = World().GetGroup(M::AvailableToPlay);
  auto played = World().GetGroup(M::PlayedCard);
  auto stack = World().GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard));
  // With an empty stack the mask would only cover the offer to end the level.
  auto mustDraw = [&] { return fitting.IsEmpty() && !stack.IsEmpty() && !World().isRequestFinish(); };
  co_await WaitForTrayCardPlaced(token);
  for (;;) {
    co_await WaitUntil([&] { return mustDraw() && IsAlone(); }, token);
    int count = played.Count();
    CancellationSource pass;
    // Not awaited, so that the loop can go on watching. The linked token ends the prompt with this
    // pass or with the whole lesson.
    RunStackIntroTutorial(GetLinkedToken(pass.Token(), token)).Forget();
    // The count is needed besides mustDraw: if a drawn card fits nothing either, mustDraw stays
    // true, but played goes from 7 to 8, and the 3.5 seconds start anew.
    co_await WaitUntil([&] { return played.Count() != count || !mustDraw(); }, token);
    pass.Cancel();
  }
}

Task<> TutorialStackIntroController::RunStackIntroTutorial(CancellationToken token) {
  constexpr float kInitDelay = 3.5f;
  co_await Delay(kInitDelay, token);
  auto text = co_await GetTranslation(Localization::Tutorial::StackIntroTutorialText);
  // Asked again, as the answer may have changed during the delay.
  if (!IsAlone()) co_return;
  auto& area = _step.Canvas->StackClickArea().Owner();

  PlayfieldPrompt prompt(*this, area);
  prompt.AddSound();
  prompt.AddHighlighter();
  prompt.AddText(text);
  prompt.AddHand({-area.Size().x / 2 - 70, -100}, -50);
  prompt.AddArrow();
  prompt.AddCloneButton(area.Size());
  co_await prompt.Initialize(token);
  if (co_await prompt.Present(token) == PlayfieldPrompt::Tap::Clone) World().isRequiredNextStackCard(true);
}

}  // namespace Common::Tutorial
