/*
 * Names the feature's localized texts as compile-time constants, so that code refers to a text by
 * identifier and a misspelt one fails to compile. Each constant pairs a key with the same second
 * string, "CropMaster". The strings themselves are not checked by the compiler, so a key has to be
 * changed together with the texts it stands for.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::CropMaster {

// The part before the slash groups the texts of one popup or screen. The identifier is the key
// with the slash written as an underscore, so InfoPopup/ToNextCrate becomes InfoPopup_ToNextCrate.
inline constexpr Term InfoPopup_ToNextCrate{"InfoPopup/ToNextCrate", "CropMaster"};
inline constexpr Term InfoPopup_BestCrate{"InfoPopup/BestCrate", "CropMaster"};
// Keys without a slash belong to no group, and their identifier equals the key.
inline constexpr Term BtnLetsGo{"BtnLetsGo", "CropMaster"};
inline constexpr Term CompletedPopup_BtnTextLeft{"CompletedPopup/BtnTextLeft", "CropMaster"};
inline constexpr Term CompletedPopup_BtnTextRight{"CompletedPopup/BtnTextRight", "CropMaster"};
inline constexpr Term CompletedPopup_Replay{"CompletedPopup/Replay", "CropMaster"};
inline constexpr Term CrateUnlockedTitle{"CrateUnlockedTitle", "CropMaster"};
inline constexpr Term CrateUpgradedTitle{"CrateUpgradedTitle", "CropMaster"};
inline constexpr Term CropCompletedTitle{"CropCompletedTitle", "CropMaster"};
// The three icon texts differ only in their final digit, which is part of the key and not an index
// computed anywhere here.
inline constexpr Term HowToPopup_InfoTextIcon1{"HowToPopup/InfoTextIcon1", "CropMaster"};
inline constexpr Term HowToPopup_InfoTextIcon2{"HowToPopup/InfoTextIcon2", "CropMaster"};
inline constexpr Term HowToPopup_InfoTextIcon3{"HowToPopup/InfoTextIcon3", "CropMaster"};
inline constexpr Term HowToPopup_MainText{"HowToPopup/MainText", "CropMaster"};
inline constexpr Term InfoPopup_InfoBtnText{"InfoPopup/InfoBtnText", "CropMaster"};
inline constexpr Term InfoPopup_MainText{"InfoPopup/MainText", "CropMaster"};
inline constexpr Term InfoPopup_Pick{"InfoPopup/Pick", "CropMaster"};
inline constexpr Term MiniGame_PicksLeft{"MiniGame/PicksLeft", "CropMaster"};
inline constexpr Term MiniGame_PickTutorial{"MiniGame/PickTutorial", "CropMaster"};
inline constexpr Term MiniGame_SignText{"MiniGame/SignText", "CropMaster"};
inline constexpr Term MiniGame_VideoAdsTutorial{"MiniGame/VideoAdsTutorial", "CropMaster"};
inline constexpr Term MiniGame_VideoBadge{"MiniGame/VideoBadge", "CropMaster"};
inline constexpr Term PreviewPopup_InfoText{"PreviewPopup/InfoText", "CropMaster"};
inline constexpr Term Tutorial_InfoText{"Tutorial/InfoText", "CropMaster"};
inline constexpr Term Tutorial_TitleText{"Tutorial/TitleText", "CropMaster"};
inline constexpr Term UnlockPopup_InfoText{"UnlockPopup/InfoText", "CropMaster"};
// Two variants of the upgrade text: this one and the one below, whose key ends in Completed.
inline constexpr Term UpgradePopup_InfoText{"UpgradePopup/InfoText", "CropMaster"};
inline constexpr Term UpgradePopup_InfoTextCompleted{"UpgradePopup/InfoTextCompleted", "CropMaster"};
}  // namespace Common::Localization::CropMaster
