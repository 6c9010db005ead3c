/*
 * Shows a squirrel together with one nut after the intro and lets the player tap the nut. Both
 * cards come from groups without hidden cards, and the flag is stored once the level is won, which
 * switches the lesson off.
 */
#include "tutorials/playfield/TutorialSquirrelIntroController.h"

#include "ecs/components/Cards.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialSquirrelIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialSquirrelShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasSquirrel;
}

void TutorialSquirrelIntroController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().StaticArrow, Actions().ScreenButton, Actions().CloneButton);
}

Task<> TutorialSquirrelIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto squirrels = World().GetGroup(M::AllOf(M::Squirrel, M::PlayfieldCard).NoneOf(M::HiddenCard));
  auto nuts = World().GetGroup(M::AllOf(M::Nut, M::PlayfieldCard).NoneOf(M::HiddenCard));
  auto text = co_await GetTranslation(Localization::Tutorial::SquirrelCardTutorialText);
  co_await WaitForIntroEnd(token);
  // The prompt needs one card of each kind; if either is missing, nothing is shown or stored.
  if (squirrels.IsEmpty() || nuts.IsEmpty()) co_return;
  co_await PointAt(*squirrels.First(), *nuts.First(), text, token);
  co_await StoreWhenWon(&ITutorialDataPart::TutorialSquirrelShown, token);
}

Task<> TutorialSquirrelIntroController::PointAt(PlayFieldEntity& squirrel, PlayFieldEntity& nut, std::string text,
                                                CancellationToken token) {
  PlayfieldPrompt prompt(*this, NodeOf(squirrel));
  prompt.AddHighlighter({&NodeOf(nut)});
  prompt.AddText(text);
  prompt.AddArrow();
  prompt.AddScreenButton();
  // The prompt lies around the squirrel, so the button has to be moved over to the nut. A squirrel
  // at (100, 50) and a nut at (340, 50) give an offset of (240, 0).
  prompt.AddCloneButton(NodeOf(nut).Size(), {}, nut.cardPosition().Position - squirrel.cardPosition().Position);
  co_await prompt.RunFor(nut, token);
}

}  // namespace Common::Tutorial
