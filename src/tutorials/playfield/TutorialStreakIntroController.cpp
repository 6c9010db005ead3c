#include "tutorials/playfield/TutorialStreakIntroController.h"

#include "tutorials/core/TutorialTerms.h"
#include "tutorials/playfield/StreakMeterPrompt.h"

namespace Common::Tutorial {

bool TutorialStreakIntroController::IsEnabledTutorial() {
  return !_step.Session->WasShown<TutorialStreakIntroController>() &&
         CurrentLevel() == TutorialLevelIndex::FirstStreakIntroLevel && !_step.Deal->UsesAlternativeLevel;
}

void TutorialStreakIntroController::CreateTutorialActions() {
  Prewarm(Actions().Glow, Actions().Text, Actions().StaticArrow, Actions().ScreenButton);
}

Task<> TutorialStreakIntroController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForTrayCardPlaced(token);
  auto text = co_await GetTranslation(Localization::Tutorial::StreakIntroTutorialText);
  StreakMeterPrompt prompt(*this, _step.Canvas->StreakMeter(), text);
  co_await prompt.Run(token);
  _step.Session->SetShown<TutorialStreakIntroController>();
}

}  // namespace Common::Tutorial
