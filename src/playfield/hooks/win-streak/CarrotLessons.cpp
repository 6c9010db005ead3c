#include "playfield/hooks/win-streak/CarrotLessons.h"

#include "playfield/data/LevelProperty.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

namespace Common::Tutorial {

bool WinStreakLevelLesson::IsEnabledTutorial() {
  return !((*_step.Tutorials->Get()->TutorialFlags).*_lesson.IsShown) && _status->IsEventStarted() &&
         _step.Deal->HasWinStreak && HasSomethingToShow() && !_step.Deal->UsesAlternativeLevel;
}

void WinStreakLevelLesson::CreateTutorialActions() {
  Prewarm(Actions().Glow, Actions().StaticArrow, Actions().Text, Actions().ScreenButton);
}

Task<> WinStreakLevelLesson::OnRunningTutorial(CancellationToken token) {
  co_await WaitForTrayCardPlaced(token);
  auto text = co_await GetTranslation(_lesson.Text);
  if (!Anchor()) co_return;
  PlayfieldPrompt prompt(*this, *Anchor(), PlayfieldPrompt::Scale::AsMeters);
  prompt.AddGlow(_lesson.GlowOffset, _lesson.GlowScale);
  prompt.Add(Actions().StaticArrow, {.TargetTransform = _step.Overlay->ForegroundLocation(),
                                     .TargetPosition = prompt.Project(_lesson.ArrowOffset),
                                     .TargetRotation = {0, 0, _lesson.ArrowAngle},
                                     .ArrowScale = {-1, 1, 1}});
  prompt.AddText(_lesson.TextOffset, {.Text = text, .FontSize = 45, .LineSpacing = -2});
  prompt.AddScreenButton();
  co_await prompt.Initialize(token);
  Update(*_step.Tutorials, [this](auto& tutorials) { (*tutorials.TutorialFlags).*_lesson.IsShown = true; });
  co_await prompt.Present(token);
  co_await prompt.Kill();
}

TutorialWinStreakMeterController::TutorialWinStreakMeterController(
    Ref<Features::WinStreak::IWinStreakStatusProvider> status)
    : WinStreakLevelLesson(std::move(status), {.IsShown = &TutorialFlags::TutorialWinStreakMeterShown,
                                               .Text = Localization::WinStreak::WinStreakTutorials_PlayfieldMeter_Text,
                                               .TextOffset = {-440, -215},
                                               .GlowOffset = {-440, -215},
                                               .GlowScale = {4, 1.5f},
                                               .ArrowOffset = {-41, -125},
                                               .ArrowAngle = 87}) {}

bool TutorialWinStreakMeterController::HasSomethingToShow() const { return _step.Deal->StreakCarrotsAmount > 0; }

Engine::Link<Engine::Node> TutorialWinStreakMeterController::Anchor() const {
  return _step.Canvas->StreakMeter().RightEdgeMeterItemTransform();
}

TutorialWinStreakCarrotCardController::TutorialWinStreakCarrotCardController(
    Ref<Features::WinStreak::IWinStreakStatusProvider> status)
    : WinStreakLevelLesson(std::move(status), {.IsShown = &TutorialFlags::TutorialWinStreakCarrotCardShown,
                                               .Text = Localization::WinStreak::WinStreakTutorials_CarrotCard_Text,
                                               .TextOffset = {-700, 300},
                                               .GlowOffset = {-700, 300},
                                               .GlowScale = {5, 1.5f},
                                               .ArrowOffset = {-850, 75},
                                               .ArrowAngle = 0}) {}

bool TutorialWinStreakCarrotCardController::HasSomethingToShow() const { return _step.Deal->WinStreakProgress == 1; }

Engine::Link<Engine::Node> TutorialWinStreakCarrotCardController::Anchor() const {
  return _step.Canvas->TrayTransform();
}

}  // namespace Common::Tutorial
