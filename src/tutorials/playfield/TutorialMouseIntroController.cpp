/*
 * Waits until a card from the middle of the board has been played, then points at the one card
 * that still covers a visible cheese. The groups are taken before the first wait and asked again
 * later, so they show the board as it is at each step. A win after the pointing sets the flag that
 * IsEnabledTutorial reads, and one impression event goes out.
 */
#include "tutorials/playfield/TutorialMouseIntroController.h"

#include "common/analytics/EventNames.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialMouseIntroController::IsEnabledTutorial() {
  return _step.Start->IsProgressLevel() && !_step.Tutorials->Get()->TutorialMouseShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasMouse;
}

void TutorialMouseIntroController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().Hand, Actions().ScreenButton, Actions().CloneButton);
}

Task<> TutorialMouseIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto playedFromMiddle = World().GetGroup(M::AllOf(M::PlayfieldCard, M::LocksCards, M::LockedByCards, M::PlayedCard));
  auto cheeses = World().GetGroup(M::AllOf(M::PlayfieldCard, M::CheeseView).NoneOf(M::HiddenCard));
  auto text = co_await GetTranslation(Localization::Tutorial::MouseIntroTutorialText);
  // Both LocksCards and LockedByCards are required, so a played card that has only one of them
  // does not start the lesson.
  if (!co_await WaitForMoment([&] { return !playedFromMiddle.IsEmpty(); }, token)) co_return;

  auto* cheese = cheeses.First();
  if (!cheese || !cheese->hasLockedByCards()) co_return;
  auto& covers = cheese->lockedByCards().EntitiesCreationIndex;
  // One prompt fits one cover. With two covers left the method ends here and the flag stays false,
  // so a later level with a mouse can still teach it.
  if (covers.size() != 1) co_return;
  co_await PointAt(*cheese, *GetEntityWithId(World(), covers.front()), text, token);

  if (!co_await WaitForWin(token)) co_return;
  _step.Tutorials->Get()->TutorialMouseShown = true;  // saved with the win
  _analytics->SendAuthorized(_events->CreateImpressionTutorial(ImpressionEventNames::MouseTutorialImpressionFeatureName,
                                                               ImpressionEventNames::MouseTutorialImpressionName));
}

Task<> TutorialMouseIntroController::PointAt(PlayFieldEntity& cheese, PlayFieldEntity& cover, std::string text,
                                             CancellationToken token) {
  // Centred on the cover, with the cheese highlighted as well, because the cover is the card to be
  // tapped.
  PlayfieldPrompt prompt(*this, NodeOf(cover));
  prompt.AddHighlighter({&NodeOf(cheese)});
  prompt.AddText(text);
  prompt.AddHand({190, -160}, 68, TutorialHandAnimationType::Fade);
  prompt.AddScreenButton();
  prompt.AddCloneButton(NodeOf(cover).Size());
  co_await prompt.RunFor(cover, token);
}

}  // namespace Common::Tutorial
