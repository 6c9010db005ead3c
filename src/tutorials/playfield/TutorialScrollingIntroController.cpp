/*
 * Shows one explanation at an open, unplayed board card once the tray card lies in its place. The
 * session mark is set only after the prompt has run, so a board without an open card at that
 * moment leaves the lesson enabled for the next start of the level.
 */
#include "tutorials/playfield/TutorialScrollingIntroController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialScrollingIntroController::IsEnabledTutorial() {
  return !_step.Session->WasShown<TutorialScrollingIntroController>() &&
         IsUnwonFirstLevel(&Features::Map::Data::TutorialLevelData::FirstScrollingLevel);
}

Task<> TutorialScrollingIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto open = World().GetGroup(M::AllOf(M::PlayfieldCard, M::CardView, M::Opened).NoneOf(M::PlayedCard));
  auto text = co_await GetTranslation(Localization::Tutorial::ScrollingIntroTutorialText);
  co_await WaitForTrayCardPlaced(token);
  if (open.IsEmpty()) co_return;

  PlayfieldPrompt prompt(*this, NodeOf(*open.First()));
  prompt.AddExplanation(text);
  co_await prompt.Run(token);
  _step.Session->SetShown<TutorialScrollingIntroController>();
}

}  // namespace Common::Tutorial
