/*
 * Shows one text on the playfield from the end of the deal until the board is cleared. No flag is
 * stored: the latest level decides, so the text comes back in each try until the player is past
 * the first level.
 */
#include "tutorials/playfield/TutorialLevel1Controller.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialLevel1Controller::IsEnabledTutorial() {
  return LatestLevel() <= MainMapLevelNumber::First && !_step.Deal->UsesAlternativeLevel;
}

void TutorialLevel1Controller::CreateTutorialActions() { Prewarm(Actions().PlayfieldTextWithGlow); }

Task<> TutorialLevel1Controller::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto undealt = World().GetGroup(M::AllOf(M::PlayfieldCard, M::RequireCardUnfoldAnimation));
  auto board = World().GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard));
  // Keeps the text away while playfield cards still have their unfold animation ahead of them.
  co_await WaitUntil([&] { return undealt.IsEmpty(); }, token);
  auto text = co_await GetTranslation(Localization::Tutorial::Level1TutorialText);

  TutorialPrompt prompt(*this);
  prompt.Add(Actions().PlayfieldTextWithGlow, {.TargetTransform = _step.Canvas->PlayfieldTransform(),
                                               .TargetPosition = {0, -250},
                                               .RectSize = {160, 5.3f},
                                               .Text = text});
  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  // The prompt is a local of this coroutine, so this wait is what keeps it alive while there are
  // cards to play.
  co_await WaitUntil([&] { return board.IsEmpty(); }, token);
}

}  // namespace Common::Tutorial
