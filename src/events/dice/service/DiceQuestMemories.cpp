#include "events/dice/service/DiceQuestMemories.h"

namespace Features::DiceQuest {

bool DiceQuestTutorialService::IsLobbyBadgeTutorialRequired() const {
  return !_use.Tutorials->Get()->TutorialDiceQuestLobbyShown;
}

void DiceQuestTutorialService::MarkLobbyBadgeTutorialShown() {
  Common::Update(*_use.Tutorials, [](auto& tutorials) { tutorials.TutorialDiceQuestLobbyShown = true; });
  _use.Save->RequestSave();
}

Ref<IDisposable> DiceQuestTutorialService::SetupBoardTutorialState() {
  _isBoardTutorialRequired = _isHowToPlayPopupRequired = !DicePlayerOf(*_use.Player).BoardTutorialFinished;
  return std::make_shared<Disposable>([self = Self(this)] { self->_isBoardTutorialRequired = false; });
}

void DiceQuestTutorialService::MarkBoardTutorialShown() {
  _isBoardTutorialRequired = false;
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.BoardTutorialFinished = true; });
  _use.Save->RequestSave();
}

void DiceQuestInAppService::ProcessTaskTriggers() {
  using enum Offers::InAppsTrigger;
  static constexpr Offers::InAppsTrigger kTriggers[] = {DiceQuestCompletedTask1, DiceQuestCompletedTask2,
                                                        DiceQuestCompletedTask3, DiceQuestCompletedTask4};
  int completed = _data->UserProgress().TaskId;
  _taskTrigger.reset();
  if (completed >= 1 && completed <= 4) _taskTrigger = {kTriggers[completed - 1]};
}

std::optional<Offers::InAppsTriggerData> DiceQuestInAppService::GetInAppsTriggerData() const {
  using enum Offers::InAppsTrigger;
  auto progress = _data->UserProgress();
  if (_taskTrigger) return _taskTrigger;
  if (progress.TaskId == 0) return Offers::InAppsTriggerData{DiceQuestDidntFinishAnyTaskYet};
  if (progress.DiceBalance > DiceAmountForTrigger) return Offers::InAppsTriggerData{DiceQuestHaveMoreThan3Dice};
  return std::nullopt;
}

}  // namespace Features::DiceQuest
