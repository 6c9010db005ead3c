/*
 * Explains the puzzle on its first showing: it lights the picture, then points at the missions
 * button. The state goes back in either case, so without a first impression it is merely passed
 * through. Nothing is stored here; the puzzle counts as known only after a lesson further on.
 */
#include "events/narrative/lessons/NarrativePopupTutorial.h"

#include "tutorials/core/RunLesson.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Narrative {

using namespace Common;

Task<> NarrativeTutorialPopupFirstImpressionController::OnRunningTutorial(CancellationToken token) {
  constexpr float kTitleFadeTime = 1, kFrame = 60, kStartMagnitude = 2.5f;
  auto& picture = Payload()->FeatureContainerTransform();
  // A picture of 600 by 400 gets a hole of 660 by 460, which shrinks from 1650 by 1150.
  auto hole = picture.Size() + kFrame;
  co_await Explain(picture, {.StartSize = hole * kStartMagnitude, .EndSize = hole},
                   Localization::Tutorial::NarrativePuzzleFirstImpressionText, token,
                   [this] { Payload()->FadeTitle(false, kTitleFadeTime).Forget(); });  // the words take its place
  Payload()->FadeTitle(true, kTitleFadeTime).Forget();

  co_await PointAt(Payload()->MissionButtonTransform(), {},
                   Localization::Tutorial::NarrativePuzzleButtonFirstImpressionText, token);
}

Task<StackInstruction> NarrativeTutorialsState::RunningForResult(CancellationToken token) {
  if (Payload()->IsFirstImpression())
    co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_lesson, Payload()->Popup, {.Token = token}),
                                             token);
  co_return GoBack();
}

}  // namespace Features::Narrative
