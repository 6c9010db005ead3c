/*
 * Teaches colour cards in three prompts: at a colour card, at a classic card to follow it, and at
 * a colour card again when two cards are left. OnRunningTutorial holds live groups of cards and
 * decides when a stage is due, while PointAt builds the prompt around the first card of the group
 * it gets. The flag is stored only on a win.
 */
#include "tutorials/playfield/TutorialColorCardIntroController.h"

#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialColorCardIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialColorCardShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasColorCards;
}

void TutorialColorCardIntroController::CreateTutorialActions() {
  // Covers what PointAt uses over all its stages; an action added there belongs here too.
  Prewarm(Actions().Text, Actions().Highlighter, Actions().StaticArrow, Actions().Hand, Actions().CloneButton,
          Actions().Glow, Actions().ScreenButton);
}

Task<> TutorialColorCardIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  namespace Texts = Localization::Tutorial;
  auto colorCards =
      World().GetGroup(M::AllOf(M::ColorCard, M::PlayfieldCard, M::Opened).NoneOf(M::HiddenCard, M::PlayedCard));
  auto classicCards =
      World().GetGroup(M::AllOf(M::ClassicCard, M::PlayfieldCard, M::Opened).NoneOf(M::HiddenCard, M::PlayedCard));
  // Does not ask for Opened, unlike the two groups above: it counts what is left to play, not what
  // can be pointed at.
  auto board = World().GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard));

  co_await WaitForIntroEnd(token);
  if (!co_await PointAt(colorCards, Stage::PlayColorCard, Texts::ColorCardTutorialStepOneText, token)) co_return;
  co_await PointAt(classicCards, Stage::FollowWithClassicCard, Texts::ColorCardTutorialStepTwoText, token);
  // The count may skip two. If it drops from 3 to 1, the wait still ends and the third prompt is
  // left out.
  co_await WaitUntil([&] { return board.Count() <= 2; }, token);
  if (board.Count() == 2) {
    co_await PointAt(colorCards, Stage::FinishWithColorCard, Texts::ColorCardTutorialStepThreeText, token);
  }
  co_await StoreWhenWon(&ITutorialDataPart::TutorialColorCardShown, token);
}

Task<bool> TutorialColorCardIntroController::PointAt(PlayFieldGroup cards, Stage stage, LocalizationConstantData term,
                                                     CancellationToken token) {
  auto text = co_await GetTranslation(std::move(term));
  // Checked after the translation has arrived, because the group may have changed during that
  // wait.
  if (cards.IsEmpty()) co_return false;
  Ecs::EntityRef<PlayFieldEntity> card(*cards.First());

  PlayfieldPrompt prompt(*this, NodeOf(*card));
  if (stage == Stage::FollowWithClassicCard) {
    prompt.AddGlow();
    prompt.AddScreenButton();
  } else {
    prompt.AddHighlighter();
  }
  prompt.AddText(text);
  prompt.AddArrow();
  if (stage == Stage::PlayColorCard) prompt.AddHand({-160, -200}, -45, TutorialHandAnimationType::Fade);
  prompt.AddCloneButton(NodeOf(*card).Size());
  co_await prompt.RunFor(*card, token);
  co_return true;
}

}  // namespace Common::Tutorial
