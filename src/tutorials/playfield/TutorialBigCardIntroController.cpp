/*
 * Explains the first unplayed big card of a progress level whose deal has such cards.
 * IsEnabledTutorial reads the stored flag; OnRunningTutorial shows the prompt unless the session
 * has it marked as shown, and then waits for a win to store that flag.
 */
#include "tutorials/playfield/TutorialBigCardIntroController.h"

#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialBigCardIntroController::IsEnabledTutorial() {
  return _step.Start->IsProgressLevel() && !_step.Tutorials->Get()->TutorialBigCardShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasBigCards;
}

/// Also a win after the explanation was given in an earlier try stores the flag, or the lesson's deal would stay.
Task<> TutorialBigCardIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto bigCards = World().GetGroup(M::AllOf(M::BigCard, M::CardView).NoneOf(M::PlayedCard));
  auto text = co_await GetTranslation(Localization::Tutorial::BigCardTutorialText);
  co_await WaitForIntroEnd(token);
  if (!_step.Session->WasShown<TutorialBigCardIntroController>()) {
    // Leaving here also skips StoreWhenWon, so the lesson stays enabled even if this try is won.
    if (bigCards.IsEmpty()) co_return;
    PlayfieldPrompt prompt(*this, NodeOf(*bigCards.First()));
    prompt.AddExplanation(text);
    co_await prompt.Run(token);
    // Marked only once the prompt is over.
    _step.Session->SetShown<TutorialBigCardIntroController>();
  }
  co_await StoreWhenWon(&ITutorialDataPart::TutorialBigCardShown, token);
}

}  // namespace Common::Tutorial
