/*
 * Shows one explanation at an open value changer once the tray card lies in its place. The session
 * mark is set only after the prompt has run, so if no changer is open at that moment, the lesson
 * ends unmarked and stays enabled for another try.
 */
#include "tutorials/playfield/TutorialValueChangerController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialValueChangerController::IsEnabledTutorial() {
  return !_step.Session->WasShown<TutorialValueChangerController>() &&
         IsUnwonFirstLevel(&Features::Map::Data::TutorialLevelData::FirstValueChangerLevel);
}

Task<> TutorialValueChangerController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto changers = World().GetGroup(M::AllOf(M::ValueChanger, M::CardView, M::Opened));
  auto text = co_await GetTranslation(Localization::Tutorial::ValueChangerTutorialText);
  co_await WaitForTrayCardPlaced(token);
  if (changers.IsEmpty()) co_return;

  PlayfieldPrompt prompt(*this, NodeOf(*changers.First()));
  prompt.AddExplanation(text);
  co_await prompt.Run(token);
  _step.Session->SetShown<TutorialValueChangerController>();
}

}  // namespace Common::Tutorial
