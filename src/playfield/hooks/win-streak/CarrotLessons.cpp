/*
 * Runs two one-time win streak lessons, each a prompt that points at a node of the playfield. The
 * shared base decides whether a lesson may start and drives the prompt, while each derived class
 * supplies the flag, the text, the condition on the deal and the node. A lesson that finds no node
 * ends without setting its flag, so it stays eligible.
 */
#include "playfield/hooks/win-streak/CarrotLessons.h"

#include "map/win-streak/api/WinStreakTerms.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

namespace Common::Tutorial {

bool WinStreakLevelLesson::IsEnabledTutorial() {
  return !((*_step.Tutorials->Get()->TutorialFlags).*_lesson.IsShown) && _status->IsEventStarted() &&
         _step.Deal->HasWinStreak && HasSomethingToShow() && !_step.Deal->UsesAlternativeLevel;
}

Task<> WinStreakLevelLesson::OnRunningTutorial(CancellationToken token) {
  // Both waits come before the checks below, because the level may be ending or the anchor may be
  // gone by the time they are over.
  co_await WaitForTrayCardPlaced(token);
  auto text = co_await GetTranslation(_lesson.Text);
  if (World().isRequestFinish() || !Anchor()) co_return;
  PlayfieldPrompt prompt(*this, *Anchor(), PlayfieldPrompt::Scale::AsMeters);
  prompt.AddExplanation(text);
  co_await prompt.Initialize(token);
  // Stored after Initialize and before Present: a prompt that fails to initialize leaves the flag
  // unset, while one that is interrupted on screen is not shown again.
  Update(*_step.Tutorials, [this](auto& tutorials) { (*tutorials.TutorialFlags).*_lesson.IsShown = true; });
  co_await prompt.Present(token);
  co_await prompt.Kill();
}

TutorialWinStreakMeterController::TutorialWinStreakMeterController(
    Ref<Features::WinStreak::IWinStreakStatusProvider> status)
    : WinStreakLevelLesson(std::move(status),
                           {.IsShown = &TutorialFlags::TutorialWinStreakMeterShown,
                            .Text = Localization::WinStreak::WinStreakTutorials_PlayfieldMeter_Text}) {}

bool TutorialWinStreakMeterController::HasSomethingToShow() const { return _step.Deal->StreakCarrotsAmount > 0; }

Engine::Link<Engine::Node> TutorialWinStreakMeterController::Anchor() const {
  return _step.Canvas->StreakMeter().Panel();
}

TutorialWinStreakCarrotCardController::TutorialWinStreakCarrotCardController(
    Ref<Features::WinStreak::IWinStreakStatusProvider> status)
    : WinStreakLevelLesson(std::move(status), {.IsShown = &TutorialFlags::TutorialWinStreakCarrotCardShown,
                                               .Text = Localization::WinStreak::WinStreakTutorials_CarrotCard_Text}) {}

bool TutorialWinStreakCarrotCardController::HasSomethingToShow() const { return _step.Deal->WinStreakProgress == 1; }

Engine::Link<Engine::Node> TutorialWinStreakCarrotCardController::Anchor() const {
  using M = PlayFieldMatcher;
  // First gives null when no carrot card has a view yet, which becomes an empty link.
  auto* card = World().GetGroup(M::AllOf(M::CarrotCard, M::CardView)).First();
  return card ? Engine::Link(NodeOf(*card)) : nullptr;
}

}  // namespace Common::Tutorial
