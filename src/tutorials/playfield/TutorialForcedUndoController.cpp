/*
 * Catches the player drawing from the stack while a card would have fitted, and prompts for an
 * undo. OnRunningTutorial alternates between WaitForMissedMove, which notices the press, and
 * ForceUndo, which tells whether the prompt's undo button was tapped. ForceUndo reads the missed
 * tray card from the world itself, so nothing may be awaited between the two calls.
 */
#include "tutorials/playfield/TutorialForcedUndoController.h"

#include "base/NextOf.h"
#include "ecs/components/Boosters.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "presentation/windows/info/InfoViews.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialForcedUndoController::IsEnabledTutorial() {
  return !_step.Tutorials->Get()->TutorialForcedUndoUsed && LatestLevel() <= TutorialLevelIndex::LastForcedUndoLevel &&
         _step.Deal->Stack.size() > 1 && _step.Deal->HasUndo;
}

void TutorialForcedUndoController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().Hand, Actions().StaticArrow, Actions().CloneButton);
}

Task<> TutorialForcedUndoController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForTrayCardPlaced(token);
  // Storing the flag makes IsEnabledTutorial false and so ends the loop. Up to
  // LastForcedUndoAlwaysShowLevel, unless the level is an alternative one, it is not stored and
  // the lesson can come again within the level.
  while (IsEnabledTutorial() && !World().isRequestFinish()) {
    co_await WaitForMissedMove(token);
    if (!co_await ForceUndo(token)) continue;
    if (CurrentLevel() > TutorialLevelIndex::LastForcedUndoAlwaysShowLevel || _step.Deal->UsesAlternativeLevel) {
      Store(&ITutorialDataPart::TutorialForcedUndoUsed);
    }
  }
}

/// Ends inside the press on the stack, before the world draws.
Task<> TutorialForcedUndoController::WaitForMissedMove(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto fitting = World().GetGroup(M::AvailableToPlay);
  auto laidOut = World().GetGroup(M::AllOf(M::StackLayout, M::TimelineProcess));
  for (;;) {
    co_await NextOf(_step.Canvas->StackClickArea().OnClick, token);
    auto* tray = World().trayCardEntity();
    if (tray && !tray->isWildCard() && !fitting.IsEmpty() && laidOut.IsEmpty()) co_return;
  }
}

Task<bool> TutorialForcedUndoController::ForceUndo(CancellationToken token) {
  constexpr float kInitDelay = 0.35f;
  // Taken before the first await, while the tray card is still the one the draw will cover.
  Ecs::EntityRef<PlayFieldEntity> missed(*World().trayCardEntity());
  auto& undo = _step.Canvas->UndoPriceView();
  auto text = co_await GetTranslation(Localization::Tutorial::ForcedUndoTutorialText);

  PlayfieldPrompt prompt(*this, undo.Owner());
  prompt.AddSound();
  prompt.AddHighlighter();
  prompt.AddText(text);
  prompt.AddHand({160, -95}, 55);
  prompt.AddArrow();
  prompt.AddCloneButton({200, 200}, undo.Button());
  co_await prompt.Initialize(token);
  co_await Delay(kInitDelay, token);
  if (missed->isTrayCard()) co_return false;  // the press drew nothing: an undo would take back a good move
  // Comes after the check above, so that a press that drew nothing grants no free undo.
  TryAddFreeUndo();
  co_return co_await prompt.Present(token) == PlayfieldPrompt::Tap::Clone;
}

void TutorialForcedUndoController::TryAddFreeUndo() {
  auto wallet = _wallet->Get();
  int bought = World().hasUsedUndoCount() ? World().usedUndoCount().Value : 0;
  // Helps only a player who cannot pay: at a cost of 150, 100 credits and no free undo make it
  // free, while 150 credits do not.
  if (wallet->FreeUndo <= 0 && wallet->Credits < GetUndoCost(_levelCostByMode, bought)) {
    World().isFreeUndoByTutorial(true);
  }
}

}  // namespace Common::Tutorial
