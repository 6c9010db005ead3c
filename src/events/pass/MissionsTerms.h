/*
 * Names the localized texts of the missions as compile-time constants, so that a mistyped name
 * fails to build instead of failing to find its text. Each constant's name is its key with the
 * slashes turned into underscores, and each has "Missions" as its second part.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Missions {
// The string is what identifies the text: renaming the constant changes nothing on screen, while
// changing "Badge/Ended" points to another entry.
inline constexpr Term Badge_Ended{"Badge/Ended", "Missions"};
inline constexpr Term BonusRewardsPopup_Title{"BonusRewardsPopup/Title", "Missions"};
inline constexpr Term CongratsPopup_Info{"CongratsPopup/Info", "Missions"};
inline constexpr Term CongratsPopup_Title{"CongratsPopup/Title", "Missions"};
inline constexpr Term InfoPopup_Collect{"InfoPopup/Collect", "Missions"};
inline constexpr Term InfoPopup_CollectEnergy{"InfoPopup/CollectEnergy", "Missions"};
inline constexpr Term InfoPopup_GoldenPath{"InfoPopup/GoldenPath", "Missions"};
inline constexpr Term InfoPopup_HowToPlay{"InfoPopup/HowToPlay", "Missions"};
inline constexpr Term InfoPopup_Play{"InfoPopup/Play", "Missions"};
inline constexpr Term InfoPopup_PlayLevels{"InfoPopup/PlayLevels", "Missions"};
inline constexpr Term InfoPopup_Unlock{"InfoPopup/Unlock", "Missions"};
inline constexpr Term InfoPopup_UnlockRewards{"InfoPopup/UnlockRewards", "Missions"};
inline constexpr Term MilestonesRewardPopup_Title{"MilestonesRewardPopup/Title", "Missions"};
inline constexpr Term Popup_Energy_Collect{"Popup/Energy/Collect", "Missions"};
inline constexpr Term Popup_Energy_Info{"Popup/Energy/Info", "Missions"};
inline constexpr Term Popup_Energy_Title{"Popup/Energy/Title", "Missions"};
inline constexpr Term Popup_GetBtn{"Popup/GetBtn", "Missions"};
// This key is also the beginning of the next one, so a search for it finds both.
inline constexpr Term Popup_GoldenTicket{"Popup/GoldenTicket", "Missions"};
inline constexpr Term Popup_GoldenTicketActive{"Popup/GoldenTicketActive", "Missions"};
// The tooltip has two separate entries, this one and SecondPartition; a change to one usually
// concerns the other.
inline constexpr Term Popup_MilestoneIndexTooltip_FirstPartition{"Popup/MilestoneIndexTooltip/FirstPartition",
                                                                 "Missions"};
inline constexpr Term Popup_MilestoneIndexTooltip_SecondPartition{"Popup/MilestoneIndexTooltip/SecondPartition",
                                                                  "Missions"};
inline constexpr Term Popup_MissionsTabBtnName{"Popup/MissionsTabBtnName", "Missions"};
// A key of its own and also the path above DidntReach and Reach, so a key with others below it can
// still hold a text.
inline constexpr Term Popup_MissionsTooltip{"Popup/MissionsTooltip", "Missions"};
inline constexpr Term Popup_MissionsTooltip_DidntReach{"Popup/MissionsTooltip/DidntReach", "Missions"};
inline constexpr Term Popup_MissionsTooltip_Reach{"Popup/MissionsTooltip/Reach", "Missions"};
// Written with "Mission" in the singular, unlike MissionsTabBtnName; a search for one spelling
// misses the other.
inline constexpr Term Popup_MissionTabTimer{"Popup/MissionTabTimer", "Missions"};
inline constexpr Term Popup_MysteryDoor_Continue{"Popup/MysteryDoor/Continue", "Missions"};
inline constexpr Term Popup_MysteryDoor_Info{"Popup/MysteryDoor/Info", "Missions"};
inline constexpr Term Popup_MysteryDoor_Title{"Popup/MysteryDoor/Title", "Missions"};
inline constexpr Term Popup_RewardsTabBtnName{"Popup/RewardsTabBtnName", "Missions"};
inline constexpr Term PremiumRewardsTab_MysteryDoors{"PremiumRewardsTab/MysteryDoors", "Missions"};
inline constexpr Term ProgressBar_Completed{"ProgressBar/Completed", "Missions"};
// Distinct from ProgressBar/Completed above: the two are separate entries and can hold different
// texts.
inline constexpr Term ProgressBar_State_Completed{"ProgressBar/State/Completed", "Missions"};
inline constexpr Term QuitPopup_TextContainer{"QuitPopup/TextContainer", "Missions"};
inline constexpr Term Tooltip_GetGoldenTicket{"Tooltip/GetGoldenTicket", "Missions"};
inline constexpr Term Tooltip_GetGoldenTicketMysteryDoor{"Tooltip/GetGoldenTicketMysteryDoor", "Missions"};
// Paired with the Freemium entry below. The mystery door pair after it says ExclusiveBonus where
// this one says Bonus, so a key can't be derived from one pair for the other.
inline constexpr Term Tooltip_MoreEnergyUnlockBonus{"Tooltip/MoreEnergyUnlockBonus", "Missions"};
inline constexpr Term Tooltip_MoreEnergyUnlockFreemium{"Tooltip/MoreEnergyUnlockFreemium", "Missions"};
inline constexpr Term Tooltip_ReachMysteryDoorExclusiveBonus{"Tooltip/ReachMysteryDoorExclusiveBonus", "Missions"};
inline constexpr Term Tooltip_ReachMysteryDoorFreemium{"Tooltip/ReachMysteryDoorFreemium", "Missions"};
}  // namespace Common::Localization::Missions
