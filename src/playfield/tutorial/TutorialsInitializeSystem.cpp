#include "playfield/tutorial/TutorialsInitializeSystem.h"

#include "base/WhenAll.h"
#include "ecs/components/CardViews.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Slider.h"
#include "framework/controllers/RunController.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/meters/StarMeterView.h"
#include "presentation/windows/WindowStage.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/info/InfoViews.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialLabels.h"

namespace Features::Playfield::Tutorial::Systems {

Task<> TutorialsInitializeSystem::OnInitialize(CancellationToken token) {
  SetupTutorialCanvas();
  std::vector<Task<>> initializing;
  for (auto& entry : _use.Steps) initializing.push_back(InitializeTutorialController(entry, token));
  return WhenAll(std::move(initializing));
}

/// What the player plays with: open cards, tray, stack, wild cards and meters, and where there is room the closed cards
/// too.
static Common::Tutorial::TutorialLabels::Areas CardsInUse(Ref<PlayFieldContext> playField,
                                                          Ref<Views::PlayfieldCanvas> canvas) {
  using M = PlayFieldMatcher;
  auto open =
      playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened, M::CardView).NoneOf(M::PlayedCard, M::HiddenCard));
  auto closed = playField->GetGroup(M::AllOf(M::PlayfieldCard, M::CardView).NoneOf(M::PlayedCard, M::Opened));
  return [playField, canvas, open, closed] {
    std::vector<Common::Tutorial::InSight> areas;
    if (playField->isRequestFinish() && Common::WindowStage::Uppermost()) return areas;  // it lies above the cards
    auto add = [&](const Engine::Node& node, float weight = 1) {
      areas.push_back({Common::Tutorial::AreaOnScreen(node, canvas->Camera()), weight});
    };
    for (auto& card : open) add(card.cardView().View->RootZ());
    for (auto& card : closed) add(card.cardView().View->RootZ(), 0.02f);
    add(canvas->TrayTransform());
    auto* tray = playField->trayCardEntity();
    if (tray && tray->hasCardView() && !tray->hasCardAnimationType()) add(tray->cardView().View->Owner());
    add(canvas->StackClickArea().Owner());
    for (auto* booster : {&canvas->ExtraWildCardHolder().Owner(), &canvas->UndoPriceView().Owner()}) {
      if (booster->IsActiveInTree()) add(*booster, 0.5f);
    }
    add(canvas->StreakMeter().Panel(), 0.5f);
    add(canvas->StarMeter().Owner(), 0.5f);
    add(canvas->MenuButtonView(), 0.5f);
    for (auto* bar : canvas->Owner().AllBelow<Engine::Slider>()) {  // some open only for a moment
      auto& meter = *bar->Owner().Parent();
      if (!meter.Parent()->IsActiveInTree()) continue;
      for (auto& part : meter.Children()) {
        if (part->IsActive()) add(*part);
      }
    }
    return areas;
  };
}

void TutorialsInitializeSystem::SetupTutorialCanvas() {
  float match = _use.Canvas->Owner().Get<Engine::CanvasScaler>()->MatchWidthOrHeight();
  _use.Overlay->SetScaleMatchWidthOrHeight(match).Forget();
  // The menu and the question whether to leave must be usable whatever a lesson shows.
  _belowWindows = _use.Overlay->LieBelow(*Engine::Canvas::Around(_use.Windows->BackgroundCanvasTransform()));
  Resources().Attach(_belowWindows);
  Resources().Attach(_use.Overlay->Owner().Get<Common::Tutorial::TutorialLabels>()->KeepInSight(
      CardsInUse(_use.PlayField, _use.Canvas)));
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
