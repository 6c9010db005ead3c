#pragma once
#include "farm/season/api/IFarmService.h"
#include "farm/season/hud/FarmTaskIndicator.h"
#include "farm/season/states/FarmCompleteTaskInChapterState.h"

namespace Features::Farm {

/// Leads camera and indicator to the task that can be built next, for one state.
class NextTaskPointer : public Object {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmService> Farm;
    Ref<IFarmChaptersViewModel> Chapters;
    Ref<FarmCameraViewModel> Camera;
    Ref<FarmTaskIndicatorViewModel> Indicator;
    Factory<FarmCompleteTaskInChapterState> CompleteTask;
  };
  /// Reads the stored season.
  explicit NextTaskPointer(Needs needs);

  /// There is such a task, and the season runs.
  bool HasTask() const { return _task && _use.Farm->FarmStatus() == FarmStatus::Active; }
  /// Ends when the camera has arrived. Without a task nothing happens.
  Task<> Show(CancellationToken token);
  /// Hides the indicator and holds the camera.
  void Hide();
  /// The state that builds the task.
  StackEntry Build() const;

 private:
  Needs _use;
  int _seasonId = 0, _chapterId = 0, _tasksCount = 0;
  std::optional<Common::FarmTaskData> _task;
};

}  // namespace Features::Farm
