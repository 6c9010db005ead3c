#include "farm/season/states/NextTaskPointer.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "base/WhenAll.h"

namespace Features::Farm {

NextTaskPointer::NextTaskPointer(Needs needs) : _use(std::move(needs)) {
  auto progress = GetPlayedSeason(*_use.Stored);
  if (!progress) return;
  auto& chapter = *progress->CurrentChapter;
  _seasonId = progress->SeasonId;
  _chapterId = chapter.ChapterId;
  _tasksCount = int(chapter.Tasks.size());
  _task = FindTask(chapter, Common::FarmTaskState::Active);
  GetLogger<NextTaskPointer>()->Debug(fmt::format("Active Chapter - {}, Task - {}", _chapterId,
                                                  _task ? std::to_string(_task->TaskId) : "NoActiveTask"));
}

Task<> NextTaskPointer::Show(CancellationToken token) {
  if (!HasTask()) co_return;
  co_await WhenAll(
      TaskList(_use.Camera->Aim(_use.Chapters->GetAimRequest(_chapterId, _task->TaskId), token),
               _use.Indicator->ShowAboveChapterTask(_seasonId, _chapterId, _task->TaskId, _task->Price, token)));
}

void NextTaskPointer::Hide() {
  _use.Camera->Hold();
  _use.Indicator->Hide();
}

StackEntry NextTaskPointer::Build() const {
  int taskId = _task.value().TaskId;
  return StateMachineTools::GoTo(_use.CompleteTask)
      .IgnoreInHistory()
      .WithPayload({_chapterId, taskId, taskId == _tasksCount});
}

}  // namespace Features::Farm
