#pragma once
#include "presentation/localization/Terms.h"

namespace Common::Localization::CropMaster {

inline constexpr Term InfoPopup_ToNextCrate{"InfoPopup/ToNextCrate", "CropMaster"};
inline constexpr Term InfoPopup_BestCrate{"InfoPopup/BestCrate", "CropMaster"};

}  // namespace Common::Localization::CropMaster
