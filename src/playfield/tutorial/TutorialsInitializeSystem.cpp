#include "playfield/tutorial/TutorialsInitializeSystem.h"

#include "base/WhenAll.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "framework/controllers/RunController.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "tutorials/core/TutorialCanvas.h"

namespace Features::Playfield::Tutorial::Systems {

Task<> TutorialsInitializeSystem::OnInitialize(CancellationToken token) {
  SetupTutorialCanvas();
  std::vector<Task<>> initializing;
  for (auto& entry : _use.Steps) initializing.push_back(InitializeTutorialController(entry, token));
  return WhenAll(std::move(initializing));
}

void TutorialsInitializeSystem::SetupTutorialCanvas() {
  float match = _use.Canvas->Owner().Get<Engine::CanvasScaler>()->MatchWidthOrHeight();
  _use.Overlay->SetScaleMatchWidthOrHeight(match).Forget();
  // The menu and the question whether to leave must be usable whatever a lesson shows.
  _belowWindows = _use.Overlay->LieBelow(*Engine::Canvas::Around(_use.Windows->BackgroundCanvasTransform()));
  Resources().Attach(_belowWindows);
}

Task<> TutorialsInitializeSystem::InitializeTutorialController(JoinedEntry<PlayfieldTutorials> entry,
                                                               CancellationToken token) {
  Ref<PlayfieldTutorials::Entry> step;
  try {
    step = Children().Create(entry);
    co_await step->Initialize(_use.PlayField, token);
  } catch (...) {
    token.ThrowIfCancelled();
    Logger().Error("Going on without the lesson " + std::string(entry.Name()), std::current_exception());
    if (step) step->Dispose();
  }
}

Task<> TutorialsInitializeSystem::Running(CancellationToken) {
  auto steps = Children().Controllers();
  for (auto& step : steps) TryExecute(step).Forget();
  return {};
}

bool TutorialsInitializeSystem::HandleEvent(const ControllerEvent& event) {
  if (event.As<FinishPlayfieldEvent>()) _belowWindows->Dispose();         // lessons from now on explain the last window
  if (event.As<PlayfieldLeavingEvent>()) Children().Stop(true).Forget();  // the loader needs time to run
  return EcsSystemController::HandleEvent(event);
}

}  // namespace Features::Playfield::Tutorial::Systems
