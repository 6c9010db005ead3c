#pragma once
#include "common/player/records/FarmRecords.h"
#include "presentation/farm/world/FarmCameraViewModel.h"
#include "presentation/farm/world/FarmChapterAreaView.h"

// The seasonal farm's scene for the states of its machine. The view models last as long as the application, and have
// the scene only while the farm is shown. Its camera is the FarmCameraViewModel of the container.

namespace Features::Farm {

/// A chapter without an area is an ArgumentError.
class IFarmChaptersViewModel {
 public:
  virtual ~IFarmChaptersViewModel() = default;

  /// The task FarmAreaViewBase::kWholeArea aims at the whole chapter.
  virtual AimCameraRequest GetAimRequest(int chapterId, int taskId) const = 0;
  virtual AimCameraRequest GetCurrentChapterAimRequest() const = 0;
  /// Aims at the first such task, or at the whole chapter where there is none.
  virtual AimCameraRequest GetCurrentChapterTaskAimRequestByState(Common::FarmTaskState state) const = 0;
  virtual std::pair<Engine::vec3, IndicatorDirection> GetTaskIndicatorPositionAndDirectionType(int chapterId,
                                                                                               int taskId) const = 0;
  virtual Task<> AnimateStageComplete(int chapterId, int taskId, CancellationToken token) = 0;
  virtual Task<> AnimateItemSkinChange(int chapterId, int taskId, int skinId, CancellationToken token) = 0;
  /// Follows a choice: the item wears this skin and goes on with its stage.
  virtual void PlayIdleAnimation(int chapterId, int taskId, int skinId) = 0;
  /// Whether the task's item has the skins that the server offers. A mismatch is reported.
  virtual bool AreSkinsValid(int chapterId, const Common::FarmTaskData& task) = 0;
};

/// The decorations of season s have the ids 100 s + 1 and up.
class IFarmDecoViewModel {
 public:
  virtual ~IFarmDecoViewModel() = default;

  virtual bool AllAreasInstantiated() const = 0;
  virtual bool HasDecoItem(int decoId) const = 0;
  // A decoration that no area holds is an ArgumentError.
  virtual AimCameraRequest GetAimRequest(int decoId) const = 0;
  virtual Task<> AnimateStageComplete(int decoId, CancellationToken token) = 0;
};

}  // namespace Features::Farm
