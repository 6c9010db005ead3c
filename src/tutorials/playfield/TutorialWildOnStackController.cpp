#include "tutorials/playfield/TutorialWildOnStackController.h"

#include "base/NextOf.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "presentation/localization/Terms.h"

namespace Common::Tutorial {

bool TutorialWildOnStackController::IsEnabledTutorial() { return _step.Deal->HasCornerWildCard; }

void TutorialWildOnStackController::CreateTutorialActions() {
  Prewarm(Actions().Glow, Actions().ScreenButton, Actions().Text, Actions().ThreeArrows);
}

Task<> TutorialWildOnStackController::OnRunningTutorial(CancellationToken token) {
  constexpr Engine::vec2 kText(0, 280), kArrows(0, 400);
  auto text = co_await GetTranslation(Localization::Tutorial::WildOnStackTutorialText);
  while (!World().isRequestFinish()) {
    co_await NextOf(_step.Canvas->StackClickArea().OnClick, token);
    auto* tray = World().trayCardEntity();
    if (!tray || !tray->isWildCard()) continue;

    PlayfieldPrompt prompt(*this, _step.Canvas->TrayTransform());
    prompt.AddGlow(kText, {6, 1.5f});
    prompt.AddGlow(kArrows, {3.5f, 3});
    prompt.AddScreenButton();
    prompt.AddText(kText, {.Text = text,
                           .TextAlignmentOptions = Engine::TextAlign::Center | Engine::TextAlign::Middle,
                           .PivotPreset = PivotPreset::TopCenter});
    prompt.AddThreeArrows(kArrows);
    co_await prompt.Run(token);
  }
}

}  // namespace Common::Tutorial
