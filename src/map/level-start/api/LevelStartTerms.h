/*
 * Pairs each text key with the name of its group, so that code refers to a text by a C++ name
 * instead of a loose string. The group, given second, equals the innermost namespace around the
 * term. Being `inline constexpr`, the terms are compile-time constants with one definition shared
 * by the files that include them. The compiler checks the C++ names but not the strings, so a
 * misspelled key still builds.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::LevelProposal {
inline constexpr Term Congratulations3Stars{"Congratulations3Stars", "LevelProposal"};
inline constexpr Term ConnectBtn{"ConnectBtn", "LevelProposal"};
inline constexpr Term FinishFieldProgress{"FinishFieldProgress", "LevelProposal"};
inline constexpr Term GeneralFieldProgress{"GeneralFieldProgress", "LevelProposal"};
inline constexpr Term GeneralFieldProgressPrefix{"GeneralFieldProgressPrefix", "LevelProposal"};
inline constexpr Term Level2Progress{"Level2Progress", "LevelProposal"};
inline constexpr Term Level3Progress{"Level3Progress", "LevelProposal"};
inline constexpr Term LevelCost{"LevelCost", "LevelProposal"};
inline constexpr Term LevelCostFree{"LevelCostFree", "LevelProposal"};
inline constexpr Term LevelNumber{"LevelNumber", "LevelProposal"};
inline constexpr Term OkBtn{"OkBtn", "LevelProposal"};
inline constexpr Term PlayForMoreStars{"PlayForMoreStars", "LevelProposal"};
}  // namespace Common::Localization::LevelProposal

namespace Common::Localization::PlayerInventory {
inline constexpr Term Boosters{"Boosters", "PlayerInventory"};
inline constexpr Term GoldenGlade{"GoldenGlade", "PlayerInventory"};
inline constexpr Term LevelsCount{"LevelsCount", "PlayerInventory"};
inline constexpr Term MaxLevelNumber{"MaxLevelNumber", "PlayerInventory"};
inline constexpr Term MaxOpenedCropNumber{"MaxOpenedCropNumber", "PlayerInventory"};
// A term of the `PlayerInventory` group, not to be confused with the `PowerUps` namespace below,
// which is a group of its own.
inline constexpr Term PowerUps{"PowerUps", "PlayerInventory"};
inline constexpr Term Rank{"Rank", "PlayerInventory"};
inline constexpr Term Vip{"Vip", "PlayerInventory"};
inline constexpr Term You{"You", "PlayerInventory"};
}  // namespace Common::Localization::PlayerInventory

namespace Common::Localization::PowerUps {
// Keys in this group can contain slashes, which a C++ name can't, so the name has an underscore in
// each slash's place: `InfoPowerUpsPopup/TitlePowerUps` becomes `InfoPowerUpsPopup_TitlePowerUps`.
inline constexpr Term InfoPowerUpsPopup_TitlePowerUps{"InfoPowerUpsPopup/TitlePowerUps", "PowerUps"};
inline constexpr Term Map_PowerUps_InfoPopup_TitlePowerUps{"Map/PowerUps/InfoPopup/TitlePowerUps", "PowerUps"};
inline constexpr Term PowerUpsSelect{"PowerUpsSelect", "PowerUps"};
inline constexpr Term PowerUpUnavailable_Text{"PowerUpUnavailable/Text", "PowerUps"};
inline constexpr Term PowerUpUnavailable_Title{"PowerUpUnavailable/Title", "PowerUps"};
inline constexpr Term PurchasePopup_Buy{"PurchasePopup/Buy", "PowerUps"};
inline constexpr Term PurchasePopup_Cost{"PurchasePopup/Cost", "PowerUps"};
// The slice, the wild drop and the windmill have two tutorial keys each, one under `LevelProposal`
// and one under `Mode`, so take care which one is meant.
inline constexpr Term Tutorials_LevelProposal_SliceCard{"Tutorials/LevelProposal/SliceCard", "PowerUps"};
inline constexpr Term Tutorials_LevelProposal_WildDrop{"Tutorials/LevelProposal/WildDrop", "PowerUps"};
inline constexpr Term Tutorials_LevelProposal_Windmill{"Tutorials/LevelProposal/Windmill", "PowerUps"};
// The three removers have a key only under `Mode`.
inline constexpr Term Tutorials_Mode_RemoveBombs{"Tutorials/Mode/RemoveBombs", "PowerUps"};
inline constexpr Term Tutorials_Mode_RemoveCodeBreaker{"Tutorials/Mode/RemoveCodeBreaker", "PowerUps"};
inline constexpr Term Tutorials_Mode_RemoveValueChanger{"Tutorials/Mode/RemoveValueChanger", "PowerUps"};
inline constexpr Term Tutorials_Mode_SliceCard{"Tutorials/Mode/SliceCard", "PowerUps"};
inline constexpr Term Tutorials_Mode_WildDrop{"Tutorials/Mode/WildDrop", "PowerUps"};
inline constexpr Term Tutorials_Mode_Windmill{"Tutorials/Mode/Windmill", "PowerUps"};
}  // namespace Common::Localization::PowerUps
