/*
 * Has the player tap an open reflection card at the moment the first stack card goes to the tray.
 * One wait finds that moment in the unfolding of the level, then a prompt with two moving holes
 * shows the card and the tray. The flag is stored only with a win, and IsEnabledTutorial reads it
 * to keep the lesson away afterwards.
 */
#include "tutorials/playfield/TutorialReflectionCardIntroController.h"

#include "ecs/components/LevelViews.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialReflectionCardIntroController::IsEnabledTutorial() {
  return _step.Start->IsProgressLevel() && !_step.Tutorials->Get()->TutorialReflectionShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasReflectionCard;
}

void TutorialReflectionCardIntroController::CreateTutorialActions() {
  Prewarm(Actions().Text, Actions().Hand, Actions().StaticArrow, Actions().GPURenderer, Actions().GPUHighlighter,
          Actions().CloneButton);
}

Task<> TutorialReflectionCardIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  using Features::Playfield::Data::PlayFieldUnfoldState;
  auto mirrors = World().GetGroup(M::AllOf(M::ReflectionCard, M::Opened));
  auto text = co_await GetTranslation(Localization::Tutorial::ReflectionCardTutorialText);
  // That step of the intro may come and go between two frames.
  auto isFirstCardDrawn = [&] {
    // With no unfold state present, a queue that is still there means more steps are to come, so
    // the wait goes on. When both are gone the intro is over and the wait ends; without this, a
    // missed tray step would never be made up for.
    if (!World().hasPlayFieldUnfold()) return !World().hasUnfoldStatesQueue();
    return World().playFieldUnfold().CurrentUnfoldState == PlayFieldUnfoldState::FirstStackCardToTray;
  };
  co_await WaitUntil(isFirstCardDrawn, token);
  // Asked only after the wait, since cards may open during the intro. Leaving here stores nothing.
  if (mirrors.IsEmpty()) co_return;
  co_await LetPlayerTap(*mirrors.First(), text, token);
  co_await StoreWhenWon(&ITutorialDataPart::TutorialReflectionShown, token);
}

Task<> TutorialReflectionCardIntroController::LetPlayerTap(PlayFieldEntity& mirror, std::string text,
                                                           CancellationToken token) {
  PlayfieldPrompt prompt(*this, NodeOf(mirror));
  constexpr Engine::vec2 kHole(260, 360);  // around a card
  auto onCard = prompt.Project();
  auto& tray = _step.Canvas->TrayTransform();
  prompt.AddText(text);
  prompt.AddHand({-160, -150}, -55, TutorialHandAnimationType::Fade, 0, 0.9f);
  prompt.AddArrow();
  prompt.Add(Actions().GPURenderer, {_step.Overlay->HighlighterLocation(), 0.75f});
  // Spawn and target are the same point, so this hole closes in place, from 800 by 1100 down to
  // 260 by 360.
  prompt.Add(Actions().GPUHighlighter,
             {.TargetPosition = onCard, .StartRectSize = {800, 1100}, .EndRectSize = kHole, .SpawnPosition = onCard});
  // This hole keeps its size and travels instead, from an offset of (800, -400) to the tray
  // itself.
  prompt.Add(Actions().GPUHighlighter, {.TargetPosition = prompt.Project(tray, {}),
                                        .StartRectSize = kHole,
                                        .EndRectSize = kHole,
                                        .SpawnPosition = prompt.Project(tray, {800, -400})});
  prompt.AddCloneButton(NodeOf(mirror).Size());
  co_await prompt.RunFor(mirror, token);
}

}  // namespace Common::Tutorial
