/*
 * Creates the joined steps on entry, then runs those that are due, one after another, until one
 * reports that it led to a request. Events and the harvest button complete the state's answer,
 * which ends the loop as well. Requests not known here go to the joined answer parts.
 */
#include "tutorials/map/MapTutorialState.h"

#include "engine/ui/CanvasScaler.h"
#include "tutorials/core/RunLesson.h"

namespace Common::Tutorial {

Task<> MapTutorialState::OnInitialize(Ref<MapContext> mapContext, CancellationToken) {
  _mapContext = std::move(mapContext);
  // With lessons off the list stays empty, so RunningForResult goes straight back.
  if (!_use.Lessons->IsOn) co_return;
  for (auto& step : _use.Steps) _tutorialControllers.push_back(Children().Create(step));
  auto canvas = _use.Canvas->OwnerLink();
  co_await _use.Overlay->SetScaleMatchWidthOrHeight(canvas->Get<Engine::CanvasScaler>()->MatchWidthOrHeight());

  Listen(_use.Canvas->OnHarvestClick, [this, canvas] {
    if (!_use.HarvestTimer->IsHarvestReady()) return;
    Complete(GoTo(_use.HarvestPopup).WithPayload(RequestHarvestPopupStateEvent(canvas)));
  });
  _answers.Initialize(canvas);
}

Task<StackInstruction> MapTutorialState::RunningForResult(CancellationToken token) {
  bool hasLedToRequest = false;
  // The answer is tested too, since an event or a harvest click can complete it while a step runs.
  while (!hasLedToRequest && !Answer.IsDone()) {
    if (auto step = GetNextFirstEnabledTutorial()) {
      hasLedToRequest = co_await RunLesson(step, _mapContext, token);
    } else {
      // The loop relies on this to complete Answer; otherwise it would spin without suspending.
      GoToPreviousState();
    }
  }
  co_return co_await State::RunningForResult(token);
}

Ref<MapTutorialStep> MapTutorialState::GetNextFirstEnabledTutorial() {
  auto due = std::ranges::find_if(_tutorialControllers, [](auto& step) { return step->IsEnabledTutorial(); });
  if (due == _tutorialControllers.end()) return nullptr;
  auto step = *due;
  // Removed before it runs, so a step that returns false isn't tried again. Steps that aren't due
  // stay and are asked again next turn.
  _tutorialControllers.erase(due);
  return step;
}

bool MapTutorialState::HandleEvent(const ControllerEvent& event) {
  auto answer = AnswerTo(event);
  // An empty instruction means that the event isn't one of this state's own.
  if (!answer.HasValue()) return _answers.HandleEvent(event);
  Complete(std::move(answer));
  return true;
}

StackInstruction MapTutorialState::AnswerTo(const ControllerEvent& event) {
  if (auto* level = event.As<Features::LevelProposal::MainMapLevelProposalStateEvent>()) {
    return GoTo(_use.Proposal).WithPayload(level->Copy());
  }
  if (event.As<PlayerInventoryEvent>()) return GoTo(_use.Inventory).WithoutPayload();
  if (auto* popup = event.As<TutorialGenericPopupRequest>()) {
    return ManyStates()
        .GoTo(_use.HarvestCollect)
        .WithPayload(RequestHarvestStateEvent(true))
        .GoTo(_use.Popup)
        .WithPayload(*popup)
        .Done();
  }
  return {};
}

}  // namespace Common::Tutorial
