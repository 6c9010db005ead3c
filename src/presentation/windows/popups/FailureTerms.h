/*
 * Names the two texts for a damaged file; Damaged_Text receives the damaged bundle as its
 * argument.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Failures {
inline constexpr Term Damaged_Text{"Damaged/Text", "Failures"};
inline constexpr Term Damaged_Title{"Damaged/Title", "Failures"};
}  // namespace Common::Localization::Failures
