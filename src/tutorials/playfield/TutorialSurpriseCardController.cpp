/*
 * Points at the surprise card with the greatest tree depth after the intro, together with the
 * cards that lock it, and then waits for the win. The stored flag is set only on that win, so a
 * level that is not won leaves the lesson enabled. Two analytics events frame the lesson.
 */
#include "tutorials/playfield/TutorialSurpriseCardController.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "common/texts/UpperCaseGuid.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialSurpriseCardController::IsEnabledTutorial() {
  return _step.Start->IsProgressLevel() && !_step.Tutorials->Get()->TutorialSurpriseCardShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasSurpriseCards;
}

void TutorialSurpriseCardController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().Hand, Actions().ScreenButton);
}

Task<> TutorialSurpriseCardController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  using namespace ImpressionEventNames;
  // Made once for each run of the lesson and added to both events, so that the showing and the win
  // can be matched.
  auto tutorialId = NewUpperCaseGuid();
  auto send = [&](EventStream::Event event) {
    _analytics->SendAuthorized(AddImpressionAdditionalData(std::move(event), TutorialEventFields::EventId, tutorialId));
  };
  auto text = co_await GetTranslation(Localization::Tutorial::SurpriseCardTutorialText);
  co_await WaitForIntroEnd(token);

  send(_events->CreateImpression(SurpriseFeatureName, SurpriseTutorialShownImpressionName));
  PlayFieldEntity* topmost = nullptr;
  for (auto& card : World().GetGroup(M::AllOf(M::SurpriseCard, M::PlayfieldCard))) {
    // The comparison is strict, so the first of several equal cards is kept: depths of 2, 5 and 5
    // choose the first 5.
    if (!topmost || card.treeDepth().Value > topmost->treeDepth().Value) topmost = &card;
  }
  // Still null when the board has no surprise card; the flag then stays as it was.
  if (!topmost) co_return;
  co_await PointAt(*topmost, text, token);

  if (!co_await WaitForWin(token)) co_return;
  _step.Tutorials->Get()->TutorialSurpriseCardShown = true;  // saved with the win
  send(_events->CreateImpressionClick(SurpriseFeatureName, SurpriseTutorialCompletedImpressionName));
}

Task<> TutorialSurpriseCardController::PointAt(PlayFieldEntity& card, std::string text, CancellationToken token) {
  PlayfieldPrompt prompt(*this, NodeOf(card));
  std::vector<Engine::Node*> covers;  // the player has to take them away
  // A card that nothing locks may lack this component, so it is asked for first. The list then
  // stays empty and only the card itself is the centre of the prompt.
  if (card.hasLockedByCards()) {
    for (auto index : card.lockedByCards().EntitiesCreationIndex) {
      covers.push_back(&NodeOf(*GetEntityWithId(World(), index)));
    }
  }
  prompt.AddHighlighter(covers);
  prompt.AddText(text);
  prompt.AddHand({140, 125}, 55);
  prompt.AddScreenButton();
  co_await prompt.Run(token);
}

}  // namespace Common::Tutorial
