/*
 * Explains the treat bar after the intro and the streak meter after the first completed streak.
 * The two prompts are built alike, but the second is taken apart into its stages so that it can
 * wait for the cards in between. The flag is stored after both, with the win, and
 * IsEnabledTutorial reads it.
 */
#include "tutorials/playfield/TutorialZavAndBonesIntroController.h"

#include "ecs/components/Boosters.h"
#include "ecs/components/LevelViews.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/animals/TreatViews.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialZavAndBonesIntroController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && !_step.Tutorials->Get()->TutorialZavAndBonesShown &&
         Features::Playfield::Data::Extensions::HasBones(*_step.Deal);
}

void TutorialZavAndBonesIntroController::CreateTutorialActions() {
  Prewarm(Actions().ScreenButton, Actions().Highlighter, Actions().Text, Actions().StaticArrow);
}

static constexpr float kBonesTextDelay = 0.3f;

/// A win without a streak stores the flag too, or the lesson's deal would stay.
Task<> TutorialZavAndBonesIntroController::OnRunningTutorial(CancellationToken token) {
  auto firstText = co_await GetTranslation(Localization::Tutorial::ZavAndBonesIntroFirstText);
  auto secondText = co_await GetTranslation(Localization::Tutorial::ZavAndBonesIntroSecondText);
  co_await WaitForIntroEnd(token);
  // RunFirstStep reads the bar without asking again, so it must exist here. Without it the lesson
  // ends and stores nothing.
  if (!World().hasSamsTreatBarView()) co_return;
  co_await RunFirstStep(firstText, token);

  // The component may not be there yet, so it is asked for before its value is read.
  auto isStreakComplete = [this] { return World().hasStreaksCount() && World().streaksCount().Value != 0; };
  if (co_await WaitForMoment(isStreakComplete, token)) co_await RunSecondStep(secondText, token);
  co_await StoreWhenWon(&ITutorialDataPart::TutorialZavAndBonesShown, token);
}

Task<> TutorialZavAndBonesIntroController::RunFirstStep(std::string text, CancellationToken token) {
  auto& bar = World().samsTreatBarView().View->Track();
  PlayfieldPrompt prompt(*this, bar);
  prompt.AddHighlighter();
  prompt.AddText(text, kBonesTextDelay);
  prompt.AddArrow();
  prompt.AddScreenButton();
  co_await prompt.Run(token);
}

/// The prompt holds the player's touches while the cards come to rest.
Task<> TutorialZavAndBonesIntroController::RunSecondStep(std::string text, CancellationToken token) {
  constexpr float kExecuteDelay = 1;
  PlayfieldPrompt prompt(*this, _step.Canvas->StreakMeter().Panel(), PlayfieldPrompt::Scale::AsMeters);
  prompt.AddHighlighter();
  prompt.AddText(text, kBonesTextDelay);
  prompt.AddArrow();
  prompt.AddScreenButton();
  co_await prompt.Initialize(token);
  auto moving = World().GetGroup(PlayFieldMatcher::CardAnimationType);
  // A finishing level also ends the wait, or cards that keep moving at the end would hold the
  // prompt back.
  co_await WaitUntil([&] { return moving.IsEmpty() || World().isRequestFinish(); }, token);
  co_await Delay(kExecuteDelay, token);
  // Asked again, since the level may have begun to finish during the wait or the one second after
  // it.
  if (!World().isRequestFinish()) co_await prompt.Present(token);
  // Runs on both paths, because the prompt was initialized even when it is never presented.
  co_await prompt.Kill();
}

}  // namespace Common::Tutorial
