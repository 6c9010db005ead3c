/*
 * Counts the board cards played on one level and, at the fourth, shows a prompt at the corner wild
 * card. Nothing is stored, so the level number and deal alone decide whether it is enabled.
 */
#include "tutorials/playfield/TutorialWildIntroController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"
#include "presentation/windows/info/InfoViews.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialWildIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && CurrentLevel() == TutorialLevelIndex::FirstWildIntroLevel;
}

void TutorialWildIntroController::CreateTutorialActions() {
  Prewarm(Actions().Highlighter, Actions().Text, Actions().Hand, Actions().StaticArrow, Actions().CloneButton);
}

Task<> TutorialWildIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  constexpr int kPlayedPlayfieldCardsForTrigger = 4;
  constexpr float kInitDelay = 0.5f;
  auto played = World().GetGroup(M::AllOf(M::PlayedCard, M::PlayfieldCard));
  auto wilds = World().GetGroup(M::AllOf(M::CornerWildCard, M::CardView).NoneOf(M::PlayedCard));
  // Cards from the stack do not count. The test is for at least four, so a jump from three to five
  // is not missed.
  co_await WaitUntil([&] { return played.Count() >= kPlayedPlayfieldCardsForTrigger; }, token);
  auto text = co_await GetTranslation(Localization::Tutorial::WildIntroTutorialText);
  // The wait may have been long: the wild card may be played by now, or the level about to end.
  if (wilds.IsEmpty() || World().isRequestFinish()) co_return;
  auto& card = NodeOf(*wilds.First());

  PlayfieldPrompt prompt(*this, card);
  prompt.AddSound();
  prompt.AddHighlighter();
  prompt.AddText(text);
  prompt.AddHand({-160, -70}, -60);
  prompt.AddArrow();
  prompt.AddCloneButton(card.Size(), _step.Canvas->ExtraWildCardPriceView().Button());
  co_await prompt.Initialize(token);
  // The prompt is initialized before this pause, so only the showing is left to do after it.
  co_await Delay(kInitDelay, token);
  co_await prompt.Present(token);
}

}  // namespace Common::Tutorial
