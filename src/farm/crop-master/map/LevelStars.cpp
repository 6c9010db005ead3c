/*
 * Works out what the last level added to the crate by going back from the present total, so no
 * earlier crate has to be stored.
 */
#include "farm/crop-master/map/LevelStars.h"

#include "common/player/queries/CropQueries.h"

namespace Features::CropMaster {

CrateChange GetCrateChange(const CropMasterFacade& facade, const Common::ICropDataPart& crops,
                           const Common::RootMapStatePayload& payload) {
  using enum FeatureStatus;
  auto status = facade.Status();
  bool doStarsCount = status == CropInProgress || status == AllLevelsFinished || status == CropCompletion;
  // An old count of -1 means there is nothing to compare with.
  if (!doStarsCount || payload.OldStarsCount == -1) return {};
  auto progression = facade.ProgressionData();
  if (int(Common::GetCropType(progression.LatestLevel)) != payload.OldCropLevelIndex.CropIndex) return {};
  auto played = Common::TryGetPlayerLevelProperty(crops, payload.OldCropLevelIndex);
  int earned = played ? int(played->NumStars) - payload.OldStarsCount : 0;
  // A replay that brings no more stars than before changes nothing.
  if (earned <= 0) return {};

  // The total already holds the new stars: with 25 in all and 3 earned, the crate for 22 is looked
  // up. Looks are compared, so two types that look the same count as no change.
  auto previous =
      GetVisualCrateType(progression.ProgressionConfig.GetCrateByStars(progression.TotalEarnedStars - earned));
  bool isOther = previous != GetVisualCrateType(progression.Crate);
  return {earned, isOther ? std::optional(previous) : std::nullopt};
}

}  // namespace Features::CropMaster
