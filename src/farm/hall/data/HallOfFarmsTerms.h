#pragma once
#include "presentation/localization/Term.h"

namespace Features::HallOfFarms::HallOfFarmsTerms {
using Common::Localization::Term;
inline constexpr Term SeasonCompleted{"SeasonCompleted",
                                      "HallOfFarms"};  ///< {0}: " x3", or nothing after the first time
inline constexpr Term NoFarms_Title{"NoFarms/Title", "HallOfFarms"};
inline constexpr Term NoFarms_Text{"NoFarms/Text", "HallOfFarms"};
}  // namespace Features::HallOfFarms::HallOfFarmsTerms
