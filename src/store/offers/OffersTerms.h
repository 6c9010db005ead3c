#pragma once
#include "presentation/localization/Terms.h"

namespace Common::Localization::InApps {

inline constexpr Term RefusedPopup_Title{"RefusedPopup/Title", "InApps"};
inline constexpr Term RefusedPopup_Text{"RefusedPopup/Text", "InApps"};

}  // namespace Common::Localization::InApps
