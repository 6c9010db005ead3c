/*
 * Explains the frog in two prompts: first at the lily it sits on, then at a free lily once no more
 * than one is left. OnRunningTutorial waits for both moments on live groups and hands the card to
 * the step methods, which build and run the prompts. The flag is stored only after a win.
 */
#include "tutorials/playfield/TutorialFrogIntroController.h"

#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialFrogIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialFrogShown &&
         Features::Playfield::Data::Extensions::GetLevelFeatures(*_step.Deal).HasFrog;
}

void TutorialFrogIntroController::CreateTutorialActions() {
  // Covers the actions of both steps; the first uses neither the hand nor the clone button.
  Prewarm(Actions().ScreenButton, Actions().Highlighter, Actions().Text, Actions().Hand, Actions().CloneButton);
}

static constexpr float kFrogAppearanceDelay = 0.5f;  // of the first prompt, and of the texts and the hand

Task<> TutorialFrogIntroController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto seat = World().GetGroup(M::AllOf(M::Lily, M::FrogSittingOnCard));
  auto freeLilies = World().GetGroup(M::AllOf(M::Lily, M::Opened).NoneOf(M::FrogSittingOnCard));
  auto firstText = co_await GetTranslation(Localization::Tutorial::FrogIntroFirstText);
  auto secondText = co_await GetTranslation(Localization::Tutorial::FrogIntroSecondText);

  co_await WaitForIntroEnd(token);
  co_await Delay(kFrogAppearanceDelay, token);
  // When the moment does not come, the lesson ends without a prompt and without storing the flag.
  if (!co_await WaitForMoment([&] { return !seat.IsEmpty(); }, token)) co_return;
  co_await RunFrogIntroFirstStep(*seat.First(), firstText, token);

  // With two free lilies the wait goes on, with one the second prompt follows. With none there is
  // nothing to point at, and the prompt is skipped.
  bool isPlaying = co_await WaitForMoment([&] { return freeLilies.Count() <= 1; }, token);
  if (isPlaying && !freeLilies.IsEmpty()) co_await RunFrogsIntroSecondStep(*freeLilies.First(), secondText, token);
  // Also reached when the second prompt was skipped, so a win still completes the lesson.
  co_await StoreWhenWon(&ITutorialDataPart::TutorialFrogShown, token);
}

Task<> TutorialFrogIntroController::RunFrogIntroFirstStep(PlayFieldEntity& seat, std::string text,
                                                          CancellationToken token) {
  PlayfieldPrompt prompt(*this, NodeOf(seat));
  prompt.AddHighlighter();
  prompt.AddText(text, kFrogAppearanceDelay);
  prompt.AddScreenButton();
  co_await prompt.Run(token);
}

Task<> TutorialFrogIntroController::RunFrogsIntroSecondStep(PlayFieldEntity& lily, std::string text,
                                                            CancellationToken token) {
  PlayfieldPrompt prompt(*this, NodeOf(lily));
  prompt.AddHighlighter();
  prompt.AddText(text, kFrogAppearanceDelay);
  // Has the same delay of 0.5 as the text, so that both come together.
  prompt.AddHand({180, -120}, 50, TutorialHandAnimationType::Tap, kFrogAppearanceDelay);
  prompt.AddScreenButton();
  prompt.AddCloneButton(NodeOf(lily).Size());
  co_await prompt.RunFor(lily, token);
}

}  // namespace Common::Tutorial
