#include "farm/crop-master/map/UnlockFirstLevelOfNextCropOnMapEnterController.h"

#include "base/FrameLoop.h"
#include "common/player/queries/CropQueries.h"

namespace Features::CropMaster {

bool UnlockFirstLevelOfNextCropOnMapEnterController::IsLevelUpRequired() const {
  auto status = _use.Facade->Status();
  auto crops = _use.Crops->Get();
  if (status != FeatureStatus::Disabled) return status == FeatureStatus::MiniGamePlayed;
  return Common::AreCropLevelsFinished(*crops, Common::GetLatestLevelIndex(*crops, *_use.Player->Get()).CropIndex);
}

// On a new device the record can be there before the server's answers. The prizes of a finished crop would be lost if
// the feature were taken for switched off.
Task<bool> UnlockFirstLevelOfNextCropOnMapEnterController::IsSure(CancellationToken token) {
  constexpr double kLongestWait = 5;
  Deadline deadline(kLongestWait, Clock::Unscaled);
  auto isSure = [this] { return _use.Facade->Status() != FeatureStatus::Disabled || _use.Facade->IsStatusSure(); };
  co_await WaitUntil([&] { return isSure() || deadline.IsOver(); }, token);
  co_return isSure();  // else a later visit of the map decides
}

Task<> UnlockFirstLevelOfNextCropOnMapEnterController::Running(CancellationToken token) {
  _use.Facade->DropMiniGameOfOtherCrop();
  if (!IsLevelUpRequired() || !co_await IsSure(token) || !IsLevelUpRequired()) co_return;
  auto completed = Common::GetLatestCompletedCropLevelIndex(*_use.Crops->Get(), *_use.Player->Get());
  co_await Children().Run(_use.LevelUp, completed);
}

}  // namespace Features::CropMaster
