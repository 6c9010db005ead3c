/*
 * On entering the map, runs the level-up from the latest completed level when the next crop is
 * due.
 */
#include "farm/crop-master/map/UnlockNextCropController.h"

#include "common/player/queries/CropQueries.h"

namespace Features::CropMaster {

bool UnlockFirstLevelOfNextCropOnMapEnterController::IsLevelUpRequired() const {
  auto status = _use.Facade->Status();
  auto crops = _use.Crops->Get();
  // While the feature is on, only a played mini-game opens the next crop. With it off, finishing
  // the crop's levels is enough.
  if (status != FeatureStatus::Disabled) return status == FeatureStatus::MiniGamePlayed;
  return Common::AreCropLevelsFinished(*crops, Common::GetLatestLevelIndex(*crops, *_use.Player->Get()).CropIndex);
}

Task<> UnlockFirstLevelOfNextCropOnMapEnterController::Running(CancellationToken) {
  // Comes before the check, so that the check sees the facade without a game of another crop.
  _use.Facade->DropMiniGameOfOtherCrop();
  if (!IsLevelUpRequired()) co_return;
  auto completed = Common::GetLatestCompletedCropLevelIndex(*_use.Crops->Get(), *_use.Player->Get());
  co_await Children().Run(_use.LevelUp, completed);
}

}  // namespace Features::CropMaster
