#include "tutorials/playfield/TutorialLadderIntroController.h"

#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/obstacles/LadderViews.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialLadderIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialLadderShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasLadder;
}

/// Also a win after the explanation was given in an earlier try stores the flag, or the lesson's deal would stay.
Task<> TutorialLadderIntroController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::LadderIntroTutorialText);
  co_await WaitForTrayCardPlaced(token);
  if (!_step.Session->WasShown<TutorialLadderIntroController>()) {
    PlayfieldPrompt prompt(*this, _step.Canvas->LadderCounter().LadderCounter(), PlayfieldPrompt::Scale::AsMeters);
    prompt.AddExplanation(text);
    co_await prompt.Run(token);
    _step.Session->SetShown<TutorialLadderIntroController>();
  }
  co_await StoreWhenWon(&ITutorialDataPart::TutorialLadderShown, token);
}

}  // namespace Common::Tutorial
