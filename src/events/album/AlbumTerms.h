/*
 * Names the texts of the start modes popup as compile-time constants, so that callers use a Term
 * and not a raw key; all share the second argument "Collectibles".
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Collectibles {
inline constexpr Term StartModesPopup_Label{"StartModesPopup/Label", "Collectibles"};
inline constexpr Term StartModesPopup_Mode1_Info{"StartModesPopup/Mode1/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Mode2_Info{"StartModesPopup/Mode2/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Mode3_Info{"StartModesPopup/Mode3/Info", "Collectibles"};
inline constexpr Term StartModesPopup_Offline_Info{"StartModesPopup/Offline/Info", "Collectibles"};
}  // namespace Common::Localization::Collectibles
