/*
 * Shows one explanation at the panel of the streak meter once the tray card lies in its place. The
 * mark that keeps it from coming back is held by the session and set after the prompt has run;
 * nothing is written to the stored tutorial data here.
 */
#include "tutorials/playfield/TutorialStreakIntroController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialStreakIntroController::IsEnabledTutorial() {
  return !_step.Session->WasShown<TutorialStreakIntroController>() &&
         CurrentLevel() == TutorialLevelIndex::FirstStreakIntroLevel && !_step.Deal->UsesAlternativeLevel;
}

Task<> TutorialStreakIntroController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForTrayCardPlaced(token);
  auto text = co_await GetTranslation(Localization::Tutorial::StreakIntroTutorialText);
  PlayfieldPrompt prompt(*this, _step.Canvas->StreakMeter().Panel(), PlayfieldPrompt::Scale::AsMeters);
  prompt.AddExplanation(text);
  co_await prompt.Run(token);
  _step.Session->SetShown<TutorialStreakIntroController>();
}

}  // namespace Common::Tutorial
