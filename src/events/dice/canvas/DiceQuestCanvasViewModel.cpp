/*
 * Copies the event, the task and the player's progress into the panels of the canvas given to
 * SetView. A new task refreshes all of them, a new lap just the lap text. Every update reads the
 * data afresh and needs a canvas to be set.
 */
#include "events/dice/canvas/DiceQuestCanvasViewModel.h"

namespace Features::DiceQuest {

Ref<IDisposable> DiceQuestCanvasViewModel::SetView(DiceQuestCanvasView& canvas) {
  _canvas = canvas;
  ProcessNewTask();
  return std::make_shared<Disposable>([self = Self(this), &canvas] {
    // If another canvas has been set in the meantime, disposing the older handle must not remove
    // it, hence the comparison.
    if (self->_canvas.Get() == &canvas) self->_canvas = nullptr;
  });
}

void DiceQuestCanvasViewModel::ProcessNewTask() {
  auto event = _data->EventConfig();
  auto task = _data->TaskConfig();
  bool isJackpotGame = event && event->IsJackPotGame();
  auto type = _data->TaskType();
  auto& panel = *_canvas->TaskPanel;
  _canvas->JackpotPanel->Owner().SetActive(isJackpotGame);
  panel.Owner().SetActive(type != DiceQuestTaskType::JackpotTask);
  panel.UpdateTaskPanel(_data->UserProgress().TaskId, type == DiceQuestTaskType::BonusTask,
                        task ? _prizes->Convert(task->Rewards) : Common::RewardList());
  if (isJackpotGame) UpdateJackpotPanel(true);
  ProcessNewLap();
}

void DiceQuestCanvasViewModel::ProcessNewLap() {
  auto task = _data->TaskConfig();
  // With 3 laps to run and LapId 1, 2 are left. Without a task, or beyond its target, the text
  // gets 0.
  int left = (task ? task->Targets.LapCount : 0) - _data->UserProgress().LapId;
  _canvas->TaskPanel->SetLapsText(std::max(left, 0)).Forget();
}

void DiceQuestCanvasViewModel::UpdateJackpotPanel(bool shouldUpdateJPKeys) {
  auto event = _data->EventConfig();
  auto task = _data->TaskConfig();
  auto progress = _data->UserProgress();
  if (!event || !task) return;
  auto& panel = *_canvas->JackpotPanel;
  panel.UpdateJackpotRewardState(event->HasDecoReward(), event->HasCreditsReward(), progress.JpBalance);
  // With false the rewards and the credits are refreshed, while the keys and the panel's
  // brightness stay as they are.
  if (shouldUpdateJPKeys) {
    panel.SetGrand(IsFinalTask(_data->TaskType()), task->Targets.JpKeysCount, progress.JpKeysBalance);
  }
}

}  // namespace Features::DiceQuest
