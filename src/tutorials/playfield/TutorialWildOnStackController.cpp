/*
 * Listens for clicks on the stack and shows a prompt each time one comes while a wild card lies on
 * the tray. No flag is kept, so the hint returns with every such click until the level is
 * finishing.
 */
#include "tutorials/playfield/TutorialWildOnStackController.h"

#include "base/NextOf.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialWildOnStackController::IsEnabledTutorial() { return _step.Deal->HasCornerWildCard; }

void TutorialWildOnStackController::CreateTutorialActions() {
  Prewarm(Actions().ScreenButton, Actions().Text, Actions().ThreeArrows);
}

Task<> TutorialWildOnStackController::OnRunningTutorial(CancellationToken token) {
  constexpr Engine::vec2 kArrows(0, 400);
  auto text = co_await GetTranslation(Localization::Tutorial::WildOnStackTutorialText);
  while (!World().isRequestFinish()) {
    co_await NextOf(_step.Canvas->StackClickArea().OnClick, token);
    auto* tray = World().trayCardEntity();
    // An empty tray or an ordinary card just leads back to the wait for the next click.
    if (!tray || !tray->isWildCard()) continue;

    PlayfieldPrompt prompt(*this, _step.Canvas->TrayTransform());
    prompt.AddScreenButton();
    prompt.AddText(text);
    prompt.AddThreeArrows(kArrows);
    co_await prompt.Run(token);
  }
}

}  // namespace Common::Tutorial
