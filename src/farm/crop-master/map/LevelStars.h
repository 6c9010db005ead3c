#pragma once
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "map/scene/api/RootMapStatePayload.h"

namespace Features::CropMaster {

/// What the level just played has changed. The map first shows the crate as it was before.
struct CrateChange {
  int EarnedStars = 0;
  /// The crate that was seen before; none when the stars didn't reach another one.
  std::optional<CrateType> PreviousCrate;
};

/// No stars for a level of another crop, or while the crop's stars don't count.
CrateChange GetCrateChange(const CropMasterFacade& facade, const Common::ICropDataPart& crops,
                           const Common::RootMapStatePayload& payload);

}  // namespace Features::CropMaster
