/*
 * Declares the event's localization terms for the info popup, the main popup and the rewards. Each
 * constant is named after its key with the slashes turned into underscores, so
 * MainPopup/Btn/LetsGo becomes MainPopup_Btn_LetsGo, and each passes "Narrative" as its second
 * argument.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Narrative {
inline constexpr Term InfoPopup_Icon1Info{"InfoPopup/Icon1Info", "Narrative"};
inline constexpr Term InfoPopup_Icon1Label{"InfoPopup/Icon1Label", "Narrative"};
inline constexpr Term InfoPopup_Icon2Info{"InfoPopup/Icon2Info", "Narrative"};
inline constexpr Term InfoPopup_Icon2Label{"InfoPopup/Icon2Label", "Narrative"};
inline constexpr Term InfoPopup_Icon3Info{"InfoPopup/Icon3Info", "Narrative"};
inline constexpr Term InfoPopup_Icon3Label{"InfoPopup/Icon3Label", "Narrative"};
inline constexpr Term InfoPopup_Title{"InfoPopup/Title", "Narrative"};
inline constexpr Term MainPopup_Btn_LetsGo{"MainPopup/Btn/LetsGo", "Narrative"};
inline constexpr Term MainPopup_RenCorner{"MainPopup/RenCorner", "Narrative"};
inline constexpr Term RewardItemDeco{"RewardItemDeco", "Narrative"};
inline constexpr Term RewardsPopup_Btn_Collect{"RewardsPopup/Btn/Collect", "Narrative"};
}  // namespace Common::Localization::Narrative
